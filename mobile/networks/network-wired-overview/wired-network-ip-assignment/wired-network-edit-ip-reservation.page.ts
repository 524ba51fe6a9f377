import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { CustomValidators } from '@common/core/custom-validators';
import { IpSubnet } from '@common/core/ip-subnet';
import { MacAddress } from '@common/core/mac-address';
import { DhcpLeasesDatasource } from '@common/networks/dhcp-leases.datasource';
import { IpReservation } from '@common/networks/ip-reservation';
import { NetworkIpSettings } from '@common/networks/network-ip-settings';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { IonButton } from '@ionic/angular/ion-button';
import { askPopup } from '@mobile/blocks/ask-popup';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WiredNetworkService } from '@mobile/site/wired-network.service';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { NetworkPartPageBase } from '../../network-part-page-base';
import { IpReservations } from './ip-reservations';

/** Edits the reserved IP address of a client or a device. */
@Component({
  selector: 'app-wired-network-edit-ip-reservation',
  imports: [PAGE_PARTS, InputFieldComponent, IonButton, ReactiveFormsModule],
  providers: [WIRED_NETWORK_EDITOR, IpReservations],
  styleUrl: '../../network-editor.scss',
  template: `
    <header id="wired-network-edit-ip-reservation-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content>
      @if (reservation; as reservation) {
        @if (!readonly) {
          <app-warning-row text="wired-network-edit-ip-reservation.change-warning" />
        }
        <p>
          {{
            'wired-network-edit-ip-reservation.description'
              | translate: { name: reservations.getFormattedName(reservation) }
          }}
        </p>
        <app-input-field
          inputmode="ip-address"
          label="wired-network-edit-ip-reservation.ip-address"
          [errorMsg]="getErrorStr()"
          [readonly]="readonly"
          [formControl]="ipAddress"
        />
        @if (canDelete) {
          <ion-button fill="clear" color="danger" (click)="removeReservation()"
            ><i slot="start" aria-hidden="true" class="qv-trash"></i
            >{{ 'wired-network-edit-ip-reservation.forget-reservation-popup-title' | translate }}</ion-button
          >
        }
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
    @if (reservation && saveWithButton && !readonly) {
      <footer class="ion-padding-horizontal">
        <app-button-square
          id="wired-network-edit-ip-reservation-reserve-button"
          type="primary"
          title="wired-network-edit-ip-reservation.reserve-button"
          [disabled]="ipAddress.invalid || (canDelete && ipAddress.pristine)"
          (buttonClick)="reserveIpAddress()"
        />
      </footer>
    }
  `,
})
export class WiredNetworkEditIpReservationPage extends NetworkPartPageBase {
  private readonly dhcpLeasesDatasource = inject(DhcpLeasesDatasource);
  private readonly popoverController = inject(PopoverController);
  private readonly submitService = inject(SubmitService);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly service = inject(WiredNetworkService);
  protected readonly reservations = inject(IpReservations);
  /**
   * Whether this page saves the reservation itself. True if the page was opened from a client or a device. Otherwise,
   * the editor of the network saves the reservation.
   */
  protected readonly saveWithButton = !!injectNavigationState<{ saveWithButton: boolean }>().saveWithButton;

  private readonly macAddress = new MacAddress(inject(ActivatedRoute).snapshot.paramMap.get('reservationMac') ?? '');
  private readonly isStored = !!this.reservations.find(this.macAddress);
  protected readonly headerOptions = this.service.getSubPageHeader(
    'wired-network-edit-ip-reservation.title',
    'wired-network-ip-assignment',
  );
  readonly ipAddress = new FormControl('', { nonNullable: true });
  reservation?: IpReservation;
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => this.dhcpLeasesDatasource.getOnceByWiredNetworkId(this.service.network.id),
    ({ dhcpLeases }) => this.start(dhcpLeases),
  );

  get canDelete() {
    return this.isStored && !this.readonly;
  }

  protected getErrorStr() {
    return CustomValidators.getErrorStr(this.ipAddress.errors);
  }

  protected async removeReservation() {
    const title = 'wired-network-edit-ip-reservation.forget-reservation-popup-title';
    const message = 'wired-network-edit-ip-reservation.forget-reservation-popup-description';
    if (
      !(await askPopup(this.popoverController, {
        title,
        message,
        confirmKey: 'wired-network-edit-ip-reservation.forget-reservation-popup-button',
      }))
    )
      return;
    this.reservations.forget(this.macAddress);
    await this.saveAndLeave();
  }

  protected async reserveIpAddress() {
    this.write();
    await this.saveAndLeave();
  }

  /** Closes the page. With `saveWithButton`, saves the reservation first, and stays open if the request fails. */
  private async saveAndLeave() {
    if (!this.saveWithButton) await this.submitService.leave(this.headerOptions.backButtonDefaultHref);
    else await this.service.save(this.wiredNetworkDatasource.typedUpdate(this.service.network));
  }

  private start(dhcpLeases: IpReservation[]) {
    const lease = dhcpLeases.find(
      ({ macAddress }) => macAddress.getFormattedStr() === this.macAddress.getFormattedStr(),
    );
    this.reservation =
      this.reservations.find(this.macAddress) ?? lease ?? new IpReservation({ macAddress: this.macAddress.getValue() });
    this.ipAddress.reset(this.reservation.ipAddress?.getIpAddress() ?? '');
    this.ipAddress.setValidators(control =>
      CustomValidators.validateDhcpIpReservation(
        control,
        this.service.network.dhcpScope ?? new NetworkIpSettings(),
        dhcpLeases,
        this.macAddress.getValue(),
      ),
    );
    this.ipAddress.updateValueAndValidity({ emitEvent: false });
    this.writeWhileValid(
      this.service.network,
      ['dhcpScope'],
      this.ipAddress,
      () => this.ipAddress.dirty && this.write(),
    );
  }

  private write() {
    const reservation = this.reservation!.clone();
    reservation.ipAddress = new IpSubnet(this.ipAddress.value);
    this.reservations.reserve(reservation);
  }
}
