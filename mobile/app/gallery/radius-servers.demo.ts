import { NgComponentOutlet } from '@angular/common';
import { Component, inject, Injector, Type } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import type { RadiusSettingsReply } from '@common/guest-portal/radius-settings-base';
import { ReservedIpSubnets } from '@common/networks/reserved-ip-subnets';
import { ReservedIpSubnetsDatasource } from '@common/networks/reserved-ip-subnets.datasource';
import { PortAccessControlSettings } from '@common/ports/port-access-control-settings';
import { AuthenticationServersPage } from '@mobile/guest-portal/authentication-servers/authentication-servers.page';
import { NasIpPage } from '@mobile/guest-portal/nas-ip/nas-ip.page';
import { PortManagementService } from '@mobile/site/port-management.service';
import { SHARED_SERVICES_OVERRIDE } from '@mobile/site/shared-by-pages';
import { NEVER, of } from 'rxjs';

const SERVER = { serverHost: '10.0.0.7', timeout: 5, retryCount: 3, authPort: 1812, accountingPort: 1813 };
const FILLED: RadiusSettingsReply = {
  isRadiusAccountingEnabled: true,
  radiusServerPrimary: SERVER,
  radiusNasIpSettings: { useNasIpAddress: true, nasIpAddress: '192.168.10.250' },
};
const WRONG: RadiusSettingsReply = {
  radiusServerPrimary: { ...SERVER, timeout: 90 },
  isSecondaryRadiusServerEnabled: true,
  radiusServerSecondary: SERVER,
  radiusNasIpSettings: { useNasIpAddress: true, nasIpAddress: '10.9.9.9' },
};
const MANAGEMENT = { managementIpSubnets: [{ network: '192.168.10.1', netmask: '255.255.255.0' }] };

/** Shows the pages for RADIUS settings with sample data. Nothing is saved. */
@Component({
  selector: 'app-radius-servers-demo',
  imports: [NgComponentOutlet],
  template: `
    @for (state of states; track state.name) {
      <h3 class="ion-padding-horizontal">{{ state.name }}</h3>
      @for (page of pages; track page) {
        <div class="page"><ng-container *ngComponentOutlet="page; injector: state.injector" /></div>
      }
    }
  `,
  styles: `
    .page {
      position: relative;
      height: 36rem;
      margin: var(--qv-space-4);
      border: 1px solid var(--qv-border);
      contain: strict;
    }
  `,
})
export default class RadiusServersDemo {
  private readonly parent = inject(Injector);

  protected readonly pages: Type<unknown>[] = [AuthenticationServersPage, NasIpPage];
  protected readonly states = [
    this.openOn('Empty', {}),
    this.openOn('Filled', FILLED),
    this.openOn('Read-only', FILLED, false),
    this.openOn('With errors', WRONG),
  ];

  private openOn(name: string, settings: RadiusSettingsReply, canEdit = true) {
    const portManagementService = new PortManagementService();
    portManagementService.setPortAccessControlSettings(new PortAccessControlSettings(settings));
    const providers = [
      {
        provide: SHARED_SERVICES_OVERRIDE,
        useValue: Injector.create({ providers: [{ provide: PortManagementService, useValue: portManagementService }] }),
      },
      { provide: CombinedAlertDatasource, useValue: { getPeriodicallyNonNull: () => NEVER } },
      {
        provide: CapabilitiesService,
        useValue: { isNasIpAddressAssignmentSupported: true, isRadiusServerByHostnameSupported: true },
      },
      { provide: PermissionsService, useValue: { has: () => canEdit } },
      {
        provide: ReservedIpSubnetsDatasource,
        useValue: { getOnce: () => of({ reservedIpSubnets: new ReservedIpSubnets(MANAGEMENT) }) },
      },
    ];
    return { name, injector: Injector.create({ providers, parent: this.parent }) };
  }
}
