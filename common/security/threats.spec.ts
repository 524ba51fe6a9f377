import { AlertSeverityEnum } from '@common/core/alert-severity-enum';

import { SecurityThreatCategoryEnum } from './security-threat-category-enum';
import { SecurityThreatEvent } from './security-threat-event';
import { ThreatEventList } from './security-threat-events.datasource';
import { ThreatExceptionList } from './security-threat-exceptions.datasource';
import { ThreatActionEnum } from './threat-action-enum';
import { ThreatProtocolEnum } from './threat-protocol-enum';
import { ThreatStateEnum } from './threat-state-enum';
import { ThreatTypeEnum } from './threat-type-enum';

describe('threats', () => {
  it.each([
    [undefined, 'allow', 'block'],
    [0, 'block', 'allow'],
    [undefined, 'blocked', undefined],
    [5, 'allow', undefined],
    [5, 'block', undefined],
  ])(
    'with the exception %s and the state "%s" allow the new exception %s',
    (exceptionCreationDate, state, exception) => {
      const threat = new SecurityThreatEvent({ signatureId: '7', state, exceptionCreationDate });
      expect([threat.canAddBlockException(), threat.canAddAllowException()]).toEqual([
        exception === 'block',
        exception === 'allow',
      ]);
      expect([threat.isThreatBlocked(), threat.prepareData()]).toEqual([state === 'block', { signatureId: '7' }]);
    },
  );

  it('accept missing and unknown values', () => {
    const bare = new SecurityThreatEvent({});
    expect(bare).toMatchObject({
      severity: AlertSeverityEnum.UNDEFINED,
      category: SecurityThreatCategoryEnum.UNKNOWN,
      type: undefined,
      state: ThreatStateEnum.UNKNOWN,
      protocol: ThreatProtocolEnum.UNKNOWN,
      sourceName: '',
    });
    const odd = new SecurityThreatEvent({
      protocol: 'tcp',
      classification: { type: 'exploit_kits', category: 'gossip' },
    });
    expect([odd.protocol, odd.type, odd.category]).toEqual([
      ThreatProtocolEnum.UNKNOWN,
      ThreatTypeEnum.EXPLOIT_KITS,
      SecurityThreatCategoryEnum.UNKNOWN,
    ]);
  });

  it.each([
    [{ ipAddress: '10.0.0.1', clientReference: { name: 'Till', type: 'client' } }, 'Till'],
    [{ ipAddress: '10.0.0.1', clientReference: { name: '' } }, '10.0.0.1'],
    [{ ipAddress: 'fe80::1' }, ''],
    [null, ''],
  ])('have a name for their source and destination (%#)', (end, name) => {
    const { sourceName, destinationName } = new SecurityThreatEvent({ source: end, destination: end });
    expect([sourceName, destinationName]).toEqual([name, name]);
  });

  it('and exceptions are sorted from newest to oldest, otherwise in the order of the response', () => {
    const threats = new ThreatEventList({
      elements: [
        { id: 'a', occurDate: 1 },
        { id: 'b', occurDate: 3 },
        { id: 'c', occurDate: 1 },
      ],
    });
    expect(threats.getSortedEntities().map(({ id }) => id)).toEqual(['b', 'a', 'c']);
    const exceptions = new ThreatExceptionList({
      elements: [
        { id: 'a', updatedDate: 1, action: 'allow' },
        { id: 'b', updatedDate: 2, action: 'allowed' },
      ],
    });
    expect(exceptions.getSortedEntities().map(exception => exception.getStateOrActionEnum())).toEqual([
      ThreatActionEnum.UNKNOWN,
      ThreatActionEnum.ALLOW,
    ]);
    expect(new ThreatEventList().exceptionConfiguredForRuleIds).toEqual([]);
  });
});
