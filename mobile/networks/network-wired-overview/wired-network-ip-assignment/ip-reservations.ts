import { inject, Injectable } from '@angular/core';
import type { MacAddress } from '@common/core/mac-address';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import type { IpReservation } from '@common/networks/ip-reservation';
import { NetworkIpSettings } from '@common/networks/network-ip-settings';
import { WiredNetworkService } from '@mobile/site/wired-network.service';

/** The DHCP reservations of the wired network that is being edited. */
@Injectable()
export class IpReservations {
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  private readonly service = inject(WiredNetworkService);

  get all(): readonly IpReservation[] {
    return this.service.network.dhcpScope?.ipReservations ?? [];
  }

  find(macAddress: MacAddress) {
    return this.all.find(reservation => reservation.macAddress.isSame(macAddress));
  }

  getFormattedName({ id, isDevice, name }: IpReservation) {
    return (isDevice && this.inventoryFormatterService.getMemberStackRoleName(id)) || name;
  }

  /** Adds the reservation. If the client or the device already has a reservation, replaces it. */
  reserve(reservation: IpReservation) {
    const index = this.all.findIndex(({ macAddress }) => macAddress.isSame(reservation.macAddress));
    this.write(index < 0 ? [...this.all, reservation] : this.all.with(index, reservation));
  }

  forget(macAddress: MacAddress) {
    this.write(this.all.filter(reservation => !reservation.macAddress.isSame(macAddress)));
  }

  /** Replaces the scope instead of modifying it, because a page may have to restore the previous one. */
  private write(reservations: IpReservation[]) {
    const { network } = this.service;
    const { ipSubnet, dns, domainNameSuffix } = network.dhcpScope ?? new NetworkIpSettings();
    network.dhcpScope = NetworkIpSettings.fromIpSubnet(ipSubnet, reservations, dns, domainNameSuffix);
  }
}
