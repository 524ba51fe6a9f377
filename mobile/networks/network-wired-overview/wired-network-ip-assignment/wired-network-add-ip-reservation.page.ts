import { Component, inject } from '@angular/core';
import { DhcpLeasesDatasource } from '@common/networks/dhcp-leases.datasource';
import type { IpReservation } from '@common/networks/ip-reservation';
import { SendAndLeaveService } from '@mobile/shell/send-and-leave.service';
import { injectShownScreen } from '@mobile/shell/shown-screen';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WiredNetworkService } from '@mobile/site/wired-network.service';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { IpReservations } from './ip-reservations';

/** Keeps an address for a client or device that has it now. */
@Component({
  selector: 'app-wired-network-add-ip-reservation',
  imports: [PAGE_PARTS],
  providers: [WIRED_NETWORK_EDITOR, IpReservations],
  styleUrl: '../../network-editor.scss',
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    <ion-content>
      <p>{{ 'wired-network-add-ip-reservation.description' | translate }}</p>
      @if (dhcpLeases) {
        @for (lease of dhcpLeases; track lease.macAddress.getFormattedStr()) {
          <button type="button" class="link-row" (click)="reserveIpAddress(lease)">
            <i aria-hidden="true" [class]="lease.icon"></i>
            <div>
              <div class="name">{{ reservations.getFormattedName(lease) }}</div>
              <p class="description-grayed">{{ lease.ipAddress?.getIpAddress() }}</p>
            </div>
          </button>
        }
      } @else {
        <app-pending-state [reading]="reading" />
      }
    </ion-content>
  `,
})
export class WiredNetworkAddIpReservationPage {
  private readonly dhcpLeasesDatasource = inject(DhcpLeasesDatasource);
  private readonly sendAndLeaveService = inject(SendAndLeaveService);
  private readonly service = inject(WiredNetworkService);
  protected readonly reservations = inject(IpReservations);

  protected readonly headerOptions = this.service.getSubPageHeader('wired-network-add-ip-reservation.title', 'wired-network-ip-assignment');
  dhcpLeases?: IpReservation[];
  protected readonly reading = injectShownScreen().readOnce(
    () => this.dhcpLeasesDatasource.getOnceByWiredNetworkId(this.service.network.id),
    ({ dhcpLeases }) => (this.dhcpLeases = dhcpLeases.filter(lease => this.isFree(lease))),
  );

  protected reserveIpAddress(lease: IpReservation) {
    this.reservations.reserve(lease);
    void this.sendAndLeaveService.leave(this.headerOptions.backButtonDefaultHref);
  }

  private isFree({ ipAddress, macAddress }: IpReservation) {
    return !!ipAddress && !!this.service.network.dhcpScope?.isIpAddressInSubnet(ipAddress) && !this.reservations.find(macAddress);
  }
}
