import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { IpSubnet, IpSubnetBody } from '@common/core/ip-subnet';
import { ifPresent } from '@common/core/records';

/** The network over which the devices of the site are managed. */
export class ManagementNetwork {
  readonly managementSubnet?: IpSubnet;
  /** None where the devices are managed without a tag. */
  readonly vlanId?: number;

  constructor(reply: { managementSubnet?: IpSubnetBody; managementVlan?: number } = {}) {
    this.managementSubnet = ifPresent(reply.managementSubnet, subnet => IpSubnet.fromIpSubnet(subnet));
    this.vlanId = reply.managementVlan || undefined;
  }
}

export class ManagementNetworkRecord {
  readonly managementNetwork: ManagementNetwork;

  constructor(body?: ConstructorParameters<typeof ManagementNetwork>[0]) {
    this.managementNetwork = new ManagementNetwork(body ?? {});
  }
}

@Injectable({ providedIn: 'root' })
export class ManagementNetworkDatasource extends RestDatasource<ManagementNetworkRecord> {
  protected readonly resourcePath = 'managementNetwork';
  protected readonly objectType = ManagementNetworkRecord;
}
