import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';

import { DnsSettings, DnsSettingsReply } from './dns-settings';

export class DnsServerRecord extends replyOf('dnsServer', (body?: DnsSettingsReply | null) => new DnsSettings(body)) {}

/** The DNS servers of the site. */
@Injectable({ providedIn: 'root' })
export class DnsServerDatasource extends RestDatasource<DnsServerRecord> {
  protected readonly resourcePath = 'dnsServer';
  protected readonly objectType = DnsServerRecord;
}
