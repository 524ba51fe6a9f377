import { defaultTimeZone } from '@common/core/default-time-zone';

import { MaintenanceInfo } from './maintenance-info';

describe('MaintenanceInfo', () => {
  afterEach(() => defaultTimeZone.next(undefined));

  it.each(['2027-03-01T03:00:00', '2027-02-28T18:00:00Z'])('reads the time %s of an update', updateExpectedDateTime => {
    defaultTimeZone.next('Asia/Tokyo');
    const { plannedInstallationDate } = new MaintenanceInfo({ updateExpectedDateTime });
    expect(plannedInstallationDate.getEpochTimeMs()).toBe(Date.UTC(2027, 1, 28, 18));
  });
});
