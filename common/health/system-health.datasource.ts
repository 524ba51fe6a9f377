import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { DateTime } from '@common/core/date-time';
import { Duration } from '@common/core/duration';
import { Throughput } from '@common/core/throughput';
import { SiteAlertSummary, SiteAlertSummaryRecord } from '@common/sites/site-alert-summary';

export interface SystemHealthReply extends SiteAlertSummaryRecord {
  devicesInProblemCount?: number;
  watchedClientsInProblemCount?: number;
  watchedClientsCount?: number;
  lastDeviceRebootInSeconds?: number;
  instantThroughputInBitsPerSecond?: number;
  siteCreationTime?: number;
}

export class SiteSystemHealth extends SiteAlertSummary {
  readonly devicesInProblemCount: number;
  readonly watchedClientsInProblemCount: number;
  readonly watchedClientsCount: number;
  readonly lastDeviceReboot: Duration;
  readonly instantThroughput: Throughput;
  readonly siteCreationTime: DateTime;

  constructor(reply: SystemHealthReply = {}) {
    super(reply);
    this.devicesInProblemCount = reply.devicesInProblemCount ?? 0;
    this.watchedClientsInProblemCount = reply.watchedClientsInProblemCount ?? 0;
    this.watchedClientsCount = reply.watchedClientsCount ?? 0;
    this.lastDeviceReboot = new Duration(reply.lastDeviceRebootInSeconds ?? 0);
    this.instantThroughput = new Throughput(reply.instantThroughputInBitsPerSecond ?? 0);
    this.siteCreationTime = new DateTime(reply.siteCreationTime);
  }
}

export class SystemHealthRecord extends replyOf(
  'systemHealth',
  (reply?: SystemHealthReply) => new SiteSystemHealth(reply),
) {
  getSystemHealth() {
    return this.systemHealth;
  }
}

/** A summary of the site's health: the number of alerts and problems. */
@Injectable({ providedIn: 'root' })
export class SystemHealthDatasource extends RestDatasource<SystemHealthRecord> {
  protected readonly resourcePath = 'systemHealth';
  protected readonly objectType = SystemHealthRecord;
}
