import { Component } from '@angular/core';
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import { ApplicationUsage } from '@common/applications/application-usage';
import { DataSize } from '@common/core/data-size';
import { ApplicationListComponent } from '@mobile/blocks/usage/application-list.component';
import { ApplicationPieChartComponent } from '@mobile/blocks/usage/application-pie-chart.component';
import { ApplicationPieChartTinyComponent } from '@mobile/blocks/usage/application-pie-chart-tiny.component';
import { BasicBarChart } from '@mobile/blocks/usage/basic-bar-chart.component';
import { SummaryTrafficCounterComponent } from '@mobile/blocks/usage/summary-traffic-counter.component';

const GIGABYTE = 1e9;
const TOTAL = 100 * GIGABYTE;
const usageOf = (category: ApplicationCategoryEnum, gigabytes: number, isBlocked = false) =>
  new ApplicationCategoryUsage(category, gigabytes * GIGABYTE, 0, TOTAL, new Map([['guests', isBlocked]]), true, []);

@Component({
  selector: 'app-usage-demo',
  imports: [
    ApplicationListComponent,
    ApplicationPieChartComponent,
    ApplicationPieChartTinyComponent,
    BasicBarChart,
    SummaryTrafficCounterComponent,
  ],
  template: `
    <app-application-pie-chart-tiny [applicationUsageSortedList]="usage" [totalDataTransferredInBytes]="total" />
    <app-application-pie-chart [applicationUsageSortedList]="usage" [totalDataTransferredInBytes]="total" />
    <app-summary-traffic-counter [totalDataDownloaded]="downloaded" [totalDataUploaded]="uploaded" />
    <app-application-list [applicationUsageSortedList]="usage" />
    <app-basic-bar-chart
      labelProperty="applicationName"
      valueProperty="dataTransferredInBytes"
      [barColor]="usage[0].getColor()"
      [plotData]="applications"
    />
  `,
})
export default class UsageDemo {
  protected readonly total = TOTAL;
  protected readonly usage = [
    usageOf(ApplicationCategoryEnum.GAMING, 52),
    usageOf(ApplicationCategoryEnum.EDUCATION, 26),
    usageOf(ApplicationCategoryEnum.INSTANT_MESSAGING_AND_EMAIL, 14),
    usageOf(ApplicationCategoryEnum.KIDS_AND_FAMILY, 0, true),
  ];
  protected readonly downloaded = new DataSize(81 * GIGABYTE);
  protected readonly uploaded = new DataSize(19 * GIGABYTE);
  protected readonly applications = [
    new ApplicationUsage({
      applicationName: 'Chess for beginners and their friends',
      dataTransferredInBytes: 40 * GIGABYTE,
    }),
    new ApplicationUsage({ applicationName: '<b>Go</b>', dataTransferredInBytes: 12 * GIGABYTE }),
  ];
}
