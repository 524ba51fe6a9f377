import { ClientDescription } from '@common/clients/client-description';

import { EntitiesSelection } from './entities-selection';
import type { ClientsSelectionBody } from './policy-reply';

export class ClientsSelection extends EntitiesSelection<ClientDescription> {
  /** Clients that are missing in `clients` are represented by their MAC address. */
  constructor(body?: ClientsSelectionBody | null, clients: readonly ClientDescription[] = []) {
    const addresses = body?.specificMacAddresses ?? [];
    const findClient = (address: string) =>
      clients.find(({ id }) => id === address) ?? new ClientDescription({ id: address, macAddress: address });
    super(body ?? undefined, addresses.map(findClient));
  }

  canAddMoreFrom(clients: readonly ClientDescription[]) {
    return !this.isAll() && clients.some(({ id }) => !this.specificEntities.some(selected => selected.id === id));
  }

  override prepareData() {
    return {
      ...super.prepareData(),
      specificMacAddresses: this.specificEntities.map(({ id, macAddress }) => macAddress.getValue() || id),
    };
  }
}
