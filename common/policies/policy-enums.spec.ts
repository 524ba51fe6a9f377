import { ScheduleStateEnum } from '@common/schedules/schedule-state-enum';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';

import { EntitiesSelectionEnum } from './entities-selection-enum';
import { PolicyActionEnum } from './policy-action-enum';
import { PolicyDestinationRuleTypeEnum } from './policy-destination-rule-type-enum';
import { PolicySourceRuleTypeEnum } from './policy-source-rule-type-enum';
import { PolicyStatusEnum } from './policy-status-enum';
import { PolicyTypeEnum } from './policy-type-enum';

describe('policy enumerations', () => {
  it.each([
    ['forward', PolicyActionEnum, PolicyActionEnum.FORWARD],
    [undefined, PolicyActionEnum, PolicyActionEnum.UNKNOWN],
    ['portForwarding', PolicyTypeEnum, PolicyTypeEnum.REMOTE_ACCESS],
    ['poe', PolicyTypeEnum, PolicyTypeEnum.UNKNOWN],
    ['ipSubnet', PolicySourceRuleTypeEnum, PolicySourceRuleTypeEnum.IP_SUBNETS],
    ['ipAddresses', PolicySourceRuleTypeEnum, PolicySourceRuleTypeEnum.UNKNOWN],
    [undefined, PolicySourceRuleTypeEnum, PolicySourceRuleTypeEnum.IP_ADDRESSES],
    ['sameNetwork', PolicyDestinationRuleTypeEnum, PolicyDestinationRuleTypeEnum.SAME_NETWORK],
    ['service', PolicyDestinationRuleTypeEnum, undefined],
    ['active', PolicyStatusEnum, PolicyStatusEnum.COMPLETE],
    ['other', PolicyStatusEnum, PolicyStatusEnum.UNKNOWN],
    [undefined, PolicyStatusEnum, PolicyStatusEnum.ACTIVE],
    ['week', ScheduleTypeEnum, ScheduleTypeEnum.WEEK],
    [undefined, ScheduleTypeEnum, ScheduleTypeEnum.NONE],
    ['other', EntitiesSelectionEnum, EntitiesSelectionEnum.ALL],
  ])('finds the member for the API value %s (%#)', (apiId, enumeration, expected) => {
    expect(enumeration.fromApiId(apiId)).toBe(expected);
  });

  it('finds the status for the state of a schedule', () => {
    expect(PolicyStatusEnum.getMatchingScheduleState(ScheduleStateEnum.INACTIVE)).toBe(PolicyStatusEnum.INACTIVE);
    expect(PolicyStatusEnum.getMatchingScheduleState(undefined)).toBeUndefined();
  });

  it('has a translation key for each entity type', () => {
    expect(EntitiesSelectionEnum.SPECIFIC.getKeyFor('clients')).toBe('entities-selection-enum.clients.SPECIFIC');
    expect(EntitiesSelectionEnum.SPECIFIC.getKeyFor('devices')).toBe('entities-selection-enum.SPECIFIC.str');
    expect([...EntitiesSelectionEnum.getKeys('networks').values()]).toEqual([
      'entities-selection-enum.networks.ALL',
      'entities-selection-enum.networks.SPECIFIC',
    ]);
  });

  it('sorts destinations in display order', () => {
    expect(PolicyDestinationRuleTypeEnum.getSortedMembers().map(type => type.id)).toEqual([
      'internet',
      'sameNetwork',
      'domains',
      'ipSubnet',
      'ipAddress',
      'ipAddresses',
      'wiredNetwork',
    ]);
  });
});
