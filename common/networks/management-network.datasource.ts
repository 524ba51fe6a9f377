import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { ifPresent } from '@common/core/records';

import { NetworkIpSettings, NetworkIpSettingsReply } from './network-ip-settings';

interface ManagementNetworkReply {
  managementSubnet?: NetworkIpSettingsReply | null;
  managementVlan?: number;
}

/** The network that is used to manage the devices of the site. */
export class ManagementNetwork {
  readonly id = '';
  managementSubnet?: NetworkIpSettings;
  /** `undefined` if management traffic is untagged. */
  vlanId?: number;

  constructor(reply?: ManagementNetworkReply | null) {
    this.managementSubnet = ifPresent(reply?.managementSubnet, subnet => new NetworkIpSettings(subnet));
    this.vlanId = reply?.managementVlan || undefined;
  }

  prepareData() {
    return {
      kind: 'managementNetwork',
      managementSubnet: this.managementSubnet?.prepareData(),
      managementVlan: this.vlanId,
    };
  }
}

export class ManagementNetworkRecord extends replyOf(
  'managementNetwork',
  (body?: ManagementNetworkReply | null) => new ManagementNetwork(body),
) {}

@Injectable({ providedIn: 'root' })
export class ManagementNetworkDatasource extends RestDatasource<ManagementNetworkRecord> {
  protected readonly resourcePath = 'managementNetwork';
  protected readonly objectType = ManagementNetworkRecord;
}
