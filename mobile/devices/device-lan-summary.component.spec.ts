import { TestBed } from '@angular/core/testing';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';
import { ManagementNetwork } from '@common/networks/management-network.datasource';
import { provideTranslateService } from '@ngx-translate/core';

import { DeviceLanSummaryComponent } from './device-lan-summary.component';

const GATEWAY = { deviceRole: 'gateway', ipAddress: '203.0.113.7', subnetMask: '255.255.255.0' };
const OWN_NETWORK = {
  gatewayLocalNetworkIpV4Address: '192.168.1.1',
  gatewayLocalNetworkIpV4SubnetMask: '255.255.255.0',
};
const management = new ManagementNetwork({ managementSubnet: { network: '10.0.0.0', netmask: '255.255.0.0' } });

describe('DeviceLanSummaryComponent', () => {
  it.each<[string, DeviceReply, ManagementNetwork | undefined, string]>([
    ['a gateway', { ...GATEWAY, ...OWN_NETWORK }, management, '192.168.1.1/24'],
    ['a gateway that does not return its subnet', GATEWAY, management, '10.0.0.0/16'],
    ['a gateway before the management network has loaded', GATEWAY, undefined, ''],
    ['another device', { ipAddress: '10.0.0.7', subnetMask: '255.255.0.0' }, undefined, '10.0.0.7/16'],
  ])('shows the LAN address of %s', (_, reply, managementNetwork, expected) => {
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: CapabilitiesService, useValue: { isKnown: () => false } }],
    });
    const fixture = TestBed.createComponent(DeviceLanSummaryComponent);
    fixture.componentRef.setInput('device', new InventoryDevice(reply));
    fixture.componentRef.setInput('managementNetwork', managementNetwork);
    fixture.detectChanges();
    expect(fixture.nativeElement.textContent.trim()).toBe(expected);
  });
});
