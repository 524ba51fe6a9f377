import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';

interface DhcpServerReply {
  poolBaseIpAddress?: string;
}

/** The first address of the pool that the site's DHCP server uses. */
export class DhcpServer {
  readonly id = '';
  poolBaseIpAddress?: string;

  constructor(reply?: DhcpServerReply | null) {
    this.poolBaseIpAddress = reply?.poolBaseIpAddress;
  }

  prepareData() {
    return { kind: 'dhcpServer', poolBaseIpAddress: this.poolBaseIpAddress };
  }
}

export class DhcpServerRecord extends replyOf('dhcpServer', (body?: DhcpServerReply | null) => new DhcpServer(body)) {
  getDhcpServer() {
    return this.dhcpServer;
  }
}

@Injectable({ providedIn: 'root' })
export class DhcpServerDatasource extends RestDatasource<DhcpServerRecord> {
  protected readonly resourcePath = 'dhcpServer';
  protected readonly objectType = DhcpServerRecord;
}
