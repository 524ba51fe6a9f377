import { Component, inject } from '@angular/core';
import { DhcpLeasesDatasource } from '@common/networks/dhcp-leases.datasource';
import type { IpReservation } from '@common/networks/ip-reservation';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WiredNetworkService } from '@mobile/site/wired-network.service';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { IpReservations } from './ip-reservations';

/** Selects a client or a device with a DHCP lease, to reserve its address. */
@Component({
  selector: 'app-wired-network-add-ip-reservation',
  imports: [PAGE_PARTS, LongListComponent],
  providers: [WIRED_NETWORK_EDITOR, IpReservations],
  template: `
    <header id="wired-network-add-ip-reservation-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content [scrollY]="false">
      <div class="page">
        <p class="ion-padding-horizontal ion-padding-top">
          {{ 'wired-network-add-ip-reservation.description' | translate }}
        </p>
        @if (rows) {
          <app-long-list [items]="rows" [rowHeight]="4.5">
            <ng-template let-row>
              @let lease = row.lease;
              <div role="listitem">
                <button type="button" class="list-row" (click)="reserveIpAddress(lease)">
                  <i aria-hidden="true" [class]="lease.icon"></i>
                  <span class="texts">
                    <span class="name">{{ reservations.getFormattedName(lease) }}</span>
                    <span class="detail">{{ lease.ipAddress?.getIpAddress() }}</span>
                  </span>
                </button>
              </div>
            </ng-template>
          </app-long-list>
        } @else {
          <app-pending-state [loadState]="loadState" />
        }
      </div>
    </ion-content>
  `,
  styles: `
    .page {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    app-long-list {
      flex: 1;
      min-height: 0;
    }
    .list-row {
      padding-inline-end: var(--qv-edge);
      // shows long names in full: the members of a stack differ only at the end of their names
      .name {
        -webkit-line-clamp: max(2, var(--name-lines));
      }
    }
  `,
})
export class WiredNetworkAddIpReservationPage {
  private readonly dhcpLeasesDatasource = inject(DhcpLeasesDatasource);
  private readonly submitService = inject(SubmitService);
  private readonly service = inject(WiredNetworkService);
  protected readonly reservations = inject(IpReservations);

  protected readonly headerOptions = this.service.getSubPageHeader(
    'wired-network-add-ip-reservation.title',
    'wired-network-ip-assignment',
  );
  protected rows?: { id: string; lease: IpReservation }[];
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => this.dhcpLeasesDatasource.getOnceByWiredNetworkId(this.service.network.id),
    ({ dhcpLeases }) =>
      (this.rows = dhcpLeases
        .filter(lease => this.isFree(lease))
        .map(lease => ({ id: lease.macAddress.getFormattedStr(), lease }))),
  );

  protected reserveIpAddress(lease: IpReservation) {
    this.reservations.reserve(lease);
    void this.submitService.leave(this.headerOptions.backButtonDefaultHref);
  }

  private isFree({ ipAddress, macAddress }: IpReservation) {
    return (
      !!ipAddress &&
      !!this.service.network.dhcpScope?.isIpAddressInSubnet(ipAddress) &&
      !this.reservations.find(macAddress)
    );
  }
}
