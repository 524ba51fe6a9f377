import { NetmaskEnum } from './netmask-enum';

const ADDRESS = /^(\d{1,3})\.(\d{1,3})\.(\d{1,3})\.(\d{1,3})(?:\/(\d{1,2}))?$/;
const SINGLE_ADDRESS_LENGTH = 32;

export interface IpSubnetBody {
  network?: string;
  netmask?: string;
}

interface Block {
  address: number;
  length: number;
}

/**
 * An IPv4 address or subnet. Keeps the text as it was entered. An invalid text results in an invalid object, which is
 * displayed as an empty text and contains no addresses.
 */
export class IpSubnet {
  private static readonly LOOPBACK = new IpSubnet('127.0.0.0/8');
  private static readonly PRIVATE = ['10.0.0.0/8', '172.16.0.0/12', '192.168.0.0/16'].map(text => new IpSubnet(text));

  private readonly text: string;
  private readonly block?: Block;

  constructor(
    ipAddress?: string | null,
    readonly netmask?: NetmaskEnum,
  ) {
    this.text = ipAddress ?? '';
    const hasTwoLengths = netmask && this.text.includes('/');
    const block = hasTwoLengths ? undefined : parse(this.text);
    this.block = block && { address: block.address, length: netmask?.getValue() ?? block.length };
  }

  static fromIpSubnet(body?: IpSubnetBody | null) {
    return new IpSubnet(body?.network, NetmaskEnum.fromId(body?.netmask));
  }

  /** Parses an address with an optional prefix length, such as "10.0.0.0/8". Ignores an invalid length. */
  static fromString(text: string) {
    const [address, length] = text.split('/');
    return new IpSubnet(address, /^\d+$/.test(length ?? '') ? NetmaskEnum.fromValue(Number(length)) : undefined);
  }

  static fromValues(texts: string[]) {
    return texts.map(text => this.fromString(text));
  }

  static fromLong(address: number) {
    return new IpSubnet([24, 16, 8, 0].map(shift => (address >>> shift) & 255).join('.'));
  }

  /** Returns the 32 bits of the address as text, or an empty text if the address is invalid. */
  static ipV4AddressStringToBinaryString(text: string) {
    return parse(text)?.address.toString(2).padStart(32, '0') ?? '';
  }

  isValid() {
    return !!this.block;
  }

  getIpAddress() {
    return this.block ? this.text.split('/')[0] : '';
  }

  toString() {
    return this.getIpAddress();
  }

  getCIDRAddressStr() {
    const isSubnet = this.block && (this.netmask || this.text.includes('/'));
    return isSubnet ? `${this.getIpAddress()}/${this.block?.length}` : this.getIpAddress();
  }

  toLong() {
    return this.block?.address ?? 0;
  }

  isSingleAddress() {
    return !this.netmask || this.netmask === NetmaskEnum.singleIp;
  }

  isNetworkAddress() {
    return !!this.block && this.block.address === first(this.block);
  }

  isBroadcastAddress() {
    return !!this.block && this.block.address === last(this.block);
  }

  isFirstAddressInSubnet() {
    return !!this.block && this.block.length < SINGLE_ADDRESS_LENGTH && this.block.address === first(this.block) + 1;
  }

  isLoopbackAddress() {
    return IpSubnet.LOOPBACK.containsBlock(this.block);
  }

  isPrivateNetwork() {
    return IpSubnet.PRIVATE.some(network => network.containsBlock(this.block));
  }

  contains(ipAddress: string) {
    return this.containsBlock(parse(ipAddress));
  }

  overlap(other: IpSubnet) {
    return this.contains(other.getIpAddress()) || other.contains(this.getIpAddress());
  }

  isSameNetwork(other: IpSubnet) {
    return this.netmask === other.netmask && this.contains(other.getIpAddress());
  }

  equals(other: IpSubnet) {
    return this.toLong() === other.toLong();
  }

  compareTo(other?: IpSubnet) {
    return other ? this.toLong() - other.toLong() || this.length - other.length : -1;
  }

  clone() {
    return new IpSubnet(this.text, this.netmask);
  }

  prepareData({ forceAsSubnet = false } = {}): IpSubnetBody {
    if (!this.block) return {};
    const netmask = this.netmask ?? (forceAsSubnet ? NetmaskEnum.singleIp : undefined);
    return { network: this.getIpAddress(), ...(netmask && { netmask: netmask.getApiId() }) };
  }

  private get length() {
    return this.netmask?.getValue() ?? SINGLE_ADDRESS_LENGTH;
  }

  private containsBlock(other?: Block) {
    return (
      !!this.block &&
      !!other &&
      other.length >= this.block.length &&
      first({ ...this.block, address: other.address }) === first(this.block)
    );
  }
}

/** Parses an address with an optional prefix length. Numbers with leading zeros are decimal, not octal. */
function parse(text: string): Block | undefined {
  const [, ...parts] = ADDRESS.exec(text) ?? [];
  const length = Number(parts.pop() ?? SINGLE_ADDRESS_LENGTH);
  if (!parts.length || length > SINGLE_ADDRESS_LENGTH || parts.some(octet => Number(octet) > 255)) return undefined;
  return { address: parts.reduce((address, octet) => address * 256 + Number(octet), 0), length };
}

function first({ address, length }: Block) {
  return (address & maskOf(length)) >>> 0;
}

function last({ address, length }: Block) {
  return (address | ~maskOf(length)) >>> 0;
}

/** Returns the netmask as a number. Length 0 is a special case: JavaScript treats a shift by 32 as a shift by 0. */
function maskOf(length: number) {
  return length ? -1 << (SINGLE_ADDRESS_LENGTH - length) : 0;
}

export function splitIpAddressesAndSubnets(texts: string[]) {
  const subnets = IpSubnet.fromValues(texts);
  return {
    ipAddresses: subnets.filter(subnet => subnet.isSingleAddress()),
    ipSubnets: subnets.filter(subnet => !subnet.isSingleAddress()),
  };
}

/** Returns the request bodies of the subnets. A single address gets the netmask 255.255.255.255. */
export function toSubnetBodies(subnets: readonly IpSubnet[]) {
  return subnets.map(subnet => subnet.prepareData({ forceAsSubnet: true }));
}
