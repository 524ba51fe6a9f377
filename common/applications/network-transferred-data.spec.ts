import { ApplicationCategoryEnum } from './application-category-enum';
import { ApplicationCategoryUsage } from './application-category-usage';
import { ApplicationStatusEnum } from './application-status-enum';
import { NetworkTransferredData } from './network-transferred-data';

describe('application usage', () => {
  it('is added up over the categories, with the percentage of each', () => {
    const usage = new NetworkTransferredData([
      {
        applicationCategory: 'gaming',
        downstreamDataTransferredInBytes: 50,
        upstreamDataTransferredInBytes: 25,
        applicationUsage: [{ applicationName: '???' }],
      },
      { applicationCategory: 'dreaming', downstreamDataTransferredInBytes: 525 },
      { applicationCategory: 'web' },
    ]);
    expect(
      [usage.totalDownloadDataTransferred, usage.totalUploadDataTransferred, usage.totalDataTransferred].map(size =>
        size.getValueInBytes(),
      ),
    ).toEqual([575, 25, 600]);
    expect(
      usage.applicationList.map(one => [
        one.getApplicationCategory(),
        one.getFormattedUsagePercent(1),
        one.getStatus(),
      ]),
    ).toEqual([
      [ApplicationCategoryEnum.GAMING, '12.5 %', ApplicationStatusEnum.UNDEFINED],
      [ApplicationCategoryEnum.UNKNOWN, '87.5 %', ApplicationStatusEnum.UNDEFINED],
      [ApplicationCategoryEnum.WEB, '0 %', ApplicationStatusEnum.UNDEFINED],
    ]);
    expect(new NetworkTransferredData().totalDataTransferred.getValueInBytes()).toBe(0);
  });

  it('lists the networks on which a category is blocked', () => {
    const usage = new ApplicationCategoryUsage(
      undefined,
      0,
      0,
      0,
      new Map([
        ['A', true],
        ['B', false],
      ]),
      true,
      [],
    );
    expect([usage.getStatus(), usage.getUsagePercent()]).toEqual([ApplicationStatusEnum.SOME_BLOCKED, 0]);
    usage.setBlocked('B', true);
    expect([usage.isAllBlocked(), usage.getBlockedNetworkSsidListStr()]).toEqual([true, 'A, B']);
    usage.setApplicationStatus('A');
    expect(usage.getStatus()).toBe(ApplicationStatusEnum.ALL_BLOCKED);
  });
});
