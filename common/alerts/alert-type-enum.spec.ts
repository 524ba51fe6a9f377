/*
 * Checks the lookups and derived lists of `AlertTypeEnum`, then compares every member with the
 * English texts. A new alert type is covered automatically by the last test, which fails if a text
 * is missing, has the wrong shape or uses a placeholder that isn't listed for its role.
 */
import english from '../../assets/i18n/alerts/en.json';

import { AlertTypeEnum } from './alert-type-enum';

const texts = english['alert-type-enum'] as Record<string, Record<string, string | string[]>>;

/**
 * Splits a key such as 'alert-type-enum.SITE_DOWN.causes' and reads `texts.SITE_DOWN.causes`. An
 * unknown member gives undefined.
 */
function textOf(key: string) {
  const [, member, role] = key.split('.');
  return texts[member]?.[role];
}

describe('AlertTypeEnum', () => {
  // `NEW_APP_AVAILABLE` has no `apiId`, so looking up undefined finds it. `Alert.fromReply`
  // therefore has to check for a missing type itself.
  it.each([
    ['fromApiId', 'deviceDown', AlertTypeEnum.DEVICE_DOWN],
    ['fromId', 'memberDown', AlertTypeEnum.MEMBER_DOWN],
    ['fromApiId', undefined, AlertTypeEnum.NEW_APP_AVAILABLE],
    ['fromApiId', 'other', undefined],
  ] as const)('%s(%s)', (lookup, id, expected) => {
    expect(AlertTypeEnum[lookup](id)).toBe(expected);
  });

  it('returns the types that count as a problem of a device', () => {
    const {
      DEVICE_DOWN,
      DEVICE_UNDERPOWERED,
      DEVICE_NOT_UPDATED,
      MEMBER_NOT_UPDATED,
      POE_PSE_FAULT,
      POE_PSE_PORT_DENIED,
      MEMBER_DOWN,
    } = AlertTypeEnum;
    const expected = [
      DEVICE_DOWN,
      DEVICE_UNDERPOWERED,
      DEVICE_NOT_UPDATED,
      MEMBER_NOT_UPDATED,
      POE_PSE_FAULT,
      POE_PSE_PORT_DENIED,
      MEMBER_DOWN,
    ];
    expect(AlertTypeEnum.getProblemAlertTypes()).toEqual(expected);
    expect(AlertTypeEnum.STACK_MEMBER_DOWN.getCategory()).toBe(MEMBER_DOWN);
  });

  // `SITE_DOWN` has no such text and falls back to the normal cleared description.
  it('mentions an unexpected restart if the type has a text for it', () => {
    expect(AlertTypeEnum.DEVICE_DOWN.getDescriptionCleared(true)).toBe(
      'alert-type-enum.DEVICE_DOWN.descriptionClearedUnexpected',
    );
    expect(AlertTypeEnum.SITE_DOWN.getDescriptionCleared(true)).toBe('alert-type-enum.SITE_DOWN.descriptionCleared');
  });

  it.each(AlertTypeEnum.members.map(member => [member.id, member] as const))(
    '%s has all its texts, with known placeholders only',
    (_, member) => {
      const stack = member.isDeviceStacking() ? ['stackName', 'deviceRole'] : [];
      const titleAndDescription = ['device', 'clientName', 'wanName', ...stack];
      const software = ['version', 'plannedInstallationDate', 'linkSoftwareUpdate'];
      // The placeholders allowed for each role. A role that isn't listed, such as `causes`, must
      // not contain any.
      const filled: Record<string, string[]> = {
        str: titleAndDescription,
        strCleared: titleAndDescription,
        description: [...titleAndDescription, ...software, 'yorbName', 'yorbUserName'],
        descriptionCleared: [...titleAndDescription, ...software],
        descriptionClearedUnexpected: titleAndDescription,
        descriptionPartialUpdate: software,
        solutions: ['minimumInputPowerInWatts', 'meltroviVantrelDomain'],
        additionalSolution: ['linkReplace'],
      };
      // Only text keys contain a dot. This drops ids, icon names and the empty strings of types
      // without cleared texts.
      const keys = Object.entries(member.getMemberItem()).filter(
        (entry): entry is [string, string] => typeof entry[1] === 'string' && entry[1].includes('.'),
      );
      // Makes sure that the filter found something: the types with the fewest texts have four
      // keys.
      expect(keys.length).toBeGreaterThan(3);
      for (const [role, key] of keys) {
        const text = textOf(key);
        expect(text, key).toBeTruthy();
        expect(Array.isArray(text), key).toBe(['causes', 'solutions', 'descriptionExtended'].includes(role));
        // `String` joins the paragraphs of a list, so one search covers placeholders in all of
        // them.
        const placeholders = [...String(text).matchAll(/\{\{(.*?)\}\}/g)].map(([, name]) => name);
        expect(filled[role] ?? [], key).toEqual(expect.arrayContaining(placeholders));
      }
    },
  );
});
