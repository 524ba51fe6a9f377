import { ApplicationCategoryEnum } from './application-category-enum';

describe('ApplicationCategoryEnum', () => {
  it.each([
    ['fromApiId', 'kids-and-family', ApplicationCategoryEnum.KIDS_AND_FAMILY],
    ['fromApiId', 'other', undefined],
    ['fromApiId', undefined, ApplicationCategoryEnum.OTHER],
    ['fromId', 'other', ApplicationCategoryEnum.OTHER],
  ] as const)('%s(%s)', (lookup, id, expected) => {
    expect(ApplicationCategoryEnum[lookup](id)).toBe(expected);
  });

  it('takes the text as title where there is no other', () => {
    expect(ApplicationCategoryEnum.EDUCATION.getTitle()).toBe('application-category-enum.EDUCATION.str');
    expect(ApplicationCategoryEnum.SOCIAL_NETWORK.getTitle()).toBe('application-category-enum.SOCIAL_NETWORK.title');
  });
});
