import { Injectable } from '@angular/core';
import type { DeviceForwardingTable } from '@common/devices/device-forwarding-table';
import type { AllowList } from '@common/networks/allow-list';
import type { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import type { TrunkPort } from '@common/ports/trunk-port';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/** The allow list of a port or a link aggregation, as last loaded or changed. Shared by the pages that edit it. */
@Injectable()
export class PortAllowListService {
  private deviceDetails?: DeviceForwardingTable;
  private port?: EthernetPortStatus | TrunkPort;

  setData(deviceDetails: DeviceForwardingTable, port: EthernetPortStatus | TrunkPort) {
    this.deviceDetails = deviceDetails;
    this.port = port;
  }

  getDeviceDetails() {
    return this.deviceDetails;
  }

  get allowList(): AllowList | undefined {
    return this.port && this.deviceDetails?.getAllowList(this.port);
  }

  set allowList(allowList: AllowList) {
    if (this.port) this.deviceDetails?.setAllowList(this.port, allowList);
  }
}

export const PORT_ALLOW_LIST = sharedByPages(PortAllowListService);
