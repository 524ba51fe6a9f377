import english from '../../assets/i18n/applications/en.json';

import { ApplicationCategoryEnum } from './application-category-enum';

const texts = english['application-category-enum'] as Record<string, Record<string, string>>;

describe('ApplicationCategoryEnum', () => {
  it.each([
    ['fromApiId', 'kids-and-family', ApplicationCategoryEnum.KIDS_AND_FAMILY],
    ['fromApiId', 'other', undefined],
    ['fromApiId', undefined, ApplicationCategoryEnum.OTHER],
    ['fromId', 'other', ApplicationCategoryEnum.OTHER],
  ] as const)('%s(%s)', (lookup, id, expected) => {
    expect(ApplicationCategoryEnum[lookup](id)).toBe(expected);
  });

  it('uses the text as title if there is no separate title', () => {
    expect(ApplicationCategoryEnum.EDUCATION.getTitle()).toBe('application-category-enum.EDUCATION.str');
    expect(ApplicationCategoryEnum.SOCIAL_NETWORK.getTitle()).toBe('application-category-enum.SOCIAL_NETWORK.title');
  });

  it.each(ApplicationCategoryEnum.members.map(member => [member.id, member] as const))(
    '%s has all its texts',
    (_, member) => {
      for (const key of [member.getStr(), member.getTitle(), member.getDescription()]) {
        const [, name, role] = key.split('.');
        expect(texts[name]?.[role]).toBeTruthy();
      }
    },
  );
});
