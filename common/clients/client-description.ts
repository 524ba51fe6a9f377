import { naturalCompare } from '@common/core/comparators';
import { MacAddress } from '@common/core/mac-address';
import { NamedEntity, NamedRecord } from '@common/core/named-entity';

interface ClientRecord extends NamedRecord {
  macAddress?: string;
}

/** A reference to a client, in lists and policies. A client without a name is displayed with its MAC address. */
export class ClientDescription extends NamedEntity {
  readonly macAddress: MacAddress;

  constructor(record: ClientRecord = {}) {
    super(record);
    this.macAddress = new MacAddress(record.macAddress);
  }

  static comparator(this: void, a: ClientDescription, b: ClientDescription) {
    return naturalCompare(a.getName(), b.getName());
  }

  override getName() {
    return this.name || this.macAddress.getFormattedStr();
  }
}
