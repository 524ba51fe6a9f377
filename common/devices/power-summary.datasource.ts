import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

export interface PowerSummarySample {
  timestamp: number;
  powerSumInMilliwatt: number;
  maximumPowerInMilliwatt: number;
}

export class PowerSummaryList {
  readonly powerSummaryList: PowerSummarySample[];

  constructor(reply: { elements?: PowerSummarySample[] } = {}) {
    this.powerSummaryList = (reply.elements ?? []).map(
      ({ timestamp, powerSumInMilliwatt, maximumPowerInMilliwatt }) => ({
        timestamp,
        powerSumInMilliwatt,
        maximumPowerInMilliwatt,
      }),
    );
  }

  getPowerSummary() {
    return this.powerSummaryList;
  }
}

/** The PoE power that the site's switches have supplied over time. */
@Injectable({ providedIn: 'root' })
export class PowerSummaryDatasource extends RestDatasource<PowerSummaryList> {
  protected readonly resourcePath = 'powerSummary';
  protected readonly objectType = PowerSummaryList;
}
