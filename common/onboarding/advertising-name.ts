/** The data that a new device includes in its Bluetooth name. */
export interface AdvertisedDevice {
  bleMacAddress: string;
  major: number;
  minor: number;
  uptime: number;
}

const ALPHABET = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz!#$%&()*+-;<=>?@^_`{|}~';
const GROUP_LENGTH = 5;
const MAC_ADDRESS_LENGTH = 6;
const UPTIME_INDEX = 11;
/**
 * The formats of a Bluetooth name by its length: the length of the prefix, and the position of the MAC address in the
 * decoded bytes.
 */
const FORMATS = new Map([
  [20, { prefixLength: 0, macAddressAt: 4 }],
  [25, { prefixLength: 0, macAddressAt: 5 }],
  [29, { prefixLength: 4, macAddressAt: 5 }],
]);

/** Decodes the Bluetooth name of a new device. Returns `undefined` if the name doesn't belong to one of our devices. */
export function readAdvertisingName(name: string): AdvertisedDevice | undefined {
  const format = FORMATS.get(name.length);
  const bytes = format && toBytes(name.slice(format.prefixLength));
  if (!bytes) return undefined;
  const macAddress = [...new Uint8Array(bytes.buffer, format.macAddressAt, MAC_ADDRESS_LENGTH)].reverse();
  return {
    bleMacAddress: macAddress.map(byte => byte.toString(16).padStart(2, '0')).join(':'),
    major: bytes.getUint16(0, true),
    minor: bytes.getUint16(2, true),
    uptime: bytes.getUint32(UPTIME_INDEX, true),
  };
}

/** Decodes base 85: each group of five characters is a number of four bytes. */
function toBytes(text: string): DataView | undefined {
  if (/[^ -~]/.test(text)) return undefined;
  const bytes = new DataView(new ArrayBuffer((text.length / GROUP_LENGTH) * 4));
  for (let group = 0; group * GROUP_LENGTH < text.length; group++) {
    const digits = [...text.slice(group * GROUP_LENGTH, (group + 1) * GROUP_LENGTH)].map(character =>
      Math.max(0, ALPHABET.indexOf(character)),
    );
    const value = digits.reduce((sum, digit) => sum * ALPHABET.length + digit, 0);
    if (value > 0xffffffff) return undefined;
    bytes.setUint32(group * 4, value);
  }
  return bytes;
}
