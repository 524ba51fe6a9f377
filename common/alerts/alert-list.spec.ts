/*
 * Tests how `AlertListRecord` filters, sorts and counts the alerts of a response, and how an
 * `Alert` derives its order, version, description and duration from a record. Records come from a
 * small helper that supplies an active major `DeviceDown` alert unless told otherwise.
 */
import { ApiAlertSeverity, ApiAlertType } from '@common/wire/health';

import { Alert, AlertRecord } from './alert';
import { AlertList, AlertListRecord } from './alert-list';

const record = (id: string, more: AlertRecord = {}): AlertRecord => ({
  id,
  type: ApiAlertType.DeviceDown,
  severity: ApiAlertSeverity.Major,
  ...more,
});
const idsOf = (list: AlertList) => list.getSortedAlertList().map(({ id }) => id);

describe('AlertList', () => {
  // The persistent alert is static and would otherwise show up in the lists of later tests.
  afterEach(() => AlertList.setPersistentAlert(undefined));

  // 'new' has the lower `raisedTime` (1 against 9) but was raised only 10 seconds ago instead of
  // 100, so it comes before 'old'. `clearedTime: 0` still counts as cleared, which puts the
  // critical alert last and leaves Major as the highest active severity.
  it("sorts active alerts first, then by severity, then the newest first, regardless of the server's clock", () => {
    const list = new AlertListRecord({
      elements: [
        record('cleared', { severity: ApiAlertSeverity.Critical, clearedTime: 0 }),
        record('info', { severity: ApiAlertSeverity.Info }),
        record('old', { numberOfSecondsSinceRaised: 100, raisedTime: 9 }),
        record('new', { numberOfSecondsSinceRaised: 10, raisedTime: 1 }),
      ],
    });
    expect(idsOf(list)).toEqual(['new', 'old', 'info', 'cleared']);
    expect(list.activeAlertsTotalCount).toBe(3);
    expect(list.highestAlertSeverity?.getApiId()).toBe(ApiAlertSeverity.Major);
  });

  it('ignores alerts with an unknown or missing type', () => {
    expect(
      idsOf(
        new AlertListRecord({ elements: [record('odd', { type: 'unheard-of' }), record('bare', { type: undefined })] }),
      ),
    ).toEqual([]);
  });

  // The second list already receives an alert with the id 'update', so the persistent one must not
  // be added again.
  it('contains the persistent alert exactly once', () => {
    AlertList.setPersistentAlert(new Alert(record('update')));
    expect(idsOf(new AlertListRecord())).toEqual(['update']);
    expect(idsOf(new AlertListRecord({ elements: [record('update')] }))).toEqual(['update']);
  });
});

describe('Alert', () => {
  // `sort` moves undefined elements to the end by itself, without calling the comparator for them.
  it('sorts by severity, then the oldest first', () => {
    const older = new Alert(record('older', { raisedTime: 5 }));
    const newer = new Alert(record('newer', { raisedTime: 6 }));
    const critical = new Alert(record('critical', { severity: ApiAlertSeverity.Critical, raisedTime: 7 }));
    expect([newer, undefined, older, critical].sort(Alert.compareBySeverity).map(alert => alert?.id)).toEqual([
      'critical',
      'older',
      'newer',
      undefined,
    ]);
  });

  // The two sources contradict each other on purpose: '1.0' without a partial update in the
  // properties, '2.0' with one in the maintenance data. The result shows which source was used.
  it.each([
    ['the maintenance data while active', undefined, '2.0', true],
    ['its own properties once cleared', 5, '1.0', false],
  ])('takes the new version from %s', (_, clearedTime, newSoftwareVersion, partialUpdate) => {
    const alertTypeProperties = {
      newSoftwareVersion: '1.0',
      partialUpdate: false,
      maintenanceInfo: { newUpdateVersion: '2.0', partialUpdate: true },
    };
    const alert = new Alert({ type: ApiAlertType.NewSoftwareAvailable, clearedTime, alertTypeProperties });
    expect(alert).toMatchObject({ newSoftwareVersion, partialUpdate });
    expect(alert.description).toBe(
      clearedTime
        ? 'alert-type-enum.NEW_SOFTWARE_AVAILABLE.descriptionCleared'
        : 'alert-type-enum.NEW_SOFTWARE_AVAILABLE.descriptionPartialUpdate',
    );
  });

  // Raised at 2 and cleared at 9 gives a duration of 7 seconds.
  it('has a description of its own if an unexpected restart has cleared it', () => {
    const cleared = (unexpectedReboot: boolean) =>
      new Alert(record('1', { clearedTime: 9, raisedTime: 2, alertTypeProperties: { unexpectedReboot } }));
    expect(cleared(true).description).toBe('alert-type-enum.DEVICE_DOWN.descriptionClearedUnexpected');
    expect(cleared(false).description).toBe('alert-type-enum.DEVICE_DOWN.descriptionCleared');
    expect(cleared(false).duration?.getDurationInSecond()).toBe(7);
  });
});
