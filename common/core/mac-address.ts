const MAC_ADDRESS = /^([0-9a-f]{2}[:-]){5}[0-9a-f]{2}$/i;

/** A MAC address as received or typed. Displayed in lower case. */
export class MacAddress {
  private readonly macAddress: string;

  constructor(macAddress?: string | null) {
    this.macAddress = macAddress ?? '';
  }

  /**
   * Parses a typed address, with or without separators, and converts it to the format of the API, which uses colons.
   */
  static fromString(text: string): MacAddress | undefined {
    const separated = text.length === 12 ? text.replace(/..(?=.)/g, '$&:') : text;
    return MAC_ADDRESS.test(separated) ? new MacAddress(separated.replaceAll('-', ':')) : undefined;
  }

  getValue() {
    return this.macAddress;
  }

  getFormattedStr() {
    return this.macAddress.toLowerCase();
  }

  toString() {
    return this.getFormattedStr();
  }

  isEqual(text: string) {
    return this.macAddress === text;
  }

  /** Compares two addresses, ignoring case and separators. */
  isSame(other: MacAddress | string) {
    const digitsOf = (address: MacAddress | string) => String(address).toLowerCase().replace(/[:-]/g, '');
    return !!this.macAddress && digitsOf(this) === digitsOf(other);
  }

  compareTo(other?: MacAddress) {
    return other
      ? this.getFormattedStr().localeCompare(other.getFormattedStr(), undefined, { sensitivity: 'base' })
      : -1;
  }
}
