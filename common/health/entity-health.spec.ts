import texts from '../../assets/i18n/health/en.json';
import { EntityHealth } from './entity-health';
import { EntityHealthConditionEnum } from './entity-health-condition-enum';
import { HealthEntityKindEnum } from './health-entity-kind-enum';

describe('EntityHealth', () => {
  it('sorts problems by severity, then by name', () => {
    const healthConditions = [
      { conditionSeverity: 'minor', name: 'Port 10' },
      { conditionSeverity: 'minor', name: 'port 9' },
      { conditionSeverity: 'major', name: 'Zoo', condition: 'offline', id: 'z' },
    ];
    const { severity, conditions } = new EntityHealth({ health: 'offline', healthConditions });
    expect(conditions.map(({ entityName }) => entityName)).toEqual(['Zoo', 'port 9', 'Port 10']);
    expect([severity.getApiId(), conditions[0].getId(), conditions[1].condition]).toEqual([
      'none',
      `z-${conditions[0].condition.getId()}`,
      EntityHealthConditionEnum.UNKNOWN,
    ]);
  });

  it('has causes and solutions for every condition', () => {
    const { DEVICE, LAN, NETWORK, SITE } = HealthEntityKindEnum;
    const textOf = (key: string) =>
      key.split('.').reduce<unknown>((node, name) => (node as Record<string, unknown>)?.[name], texts);
    for (const member of EntityHealthConditionEnum.members.filter(one => one !== EntityHealthConditionEnum.UNKNOWN)) {
      for (const key of [
        member.getCauses(DEVICE),
        member.getCauses(LAN),
        member.getCauses(NETWORK),
        member.getSolutions(DEVICE),
        member.getSolutions(LAN),
        member.getSolutions(NETWORK),
      ]) {
        expect([key, Array.isArray(textOf(key))]).toEqual([key, true]);
      }
    }
    expect(EntityHealthConditionEnum.POOR_CLIENTS_HEALTH.getCauses(SITE)).toBe('');
  });
});
