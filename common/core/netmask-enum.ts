import { EnumBase, EnumRecord, textKeys } from './enum-base';

interface NetmaskRecord extends EnumRecord {
  /** The mask in dotted notation, which is also the API value. */
  id: string;
  /** The prefix length. */
  value: number;
  strManagement: string;
  strClients?: string;
}

/** IPv4 netmasks by prefix length: `LENGTH_24` is 255.255.255.0. */
export class NetmaskEnum extends EnumBase<NetmaskRecord> {
  static readonly members: NetmaskEnum[] = [];
  static readonly LENGTH_0 = this.addMember(recordOf(0));
  static readonly LENGTH_1 = this.addMember(recordOf(1));
  static readonly LENGTH_2 = this.addMember(recordOf(2));
  static readonly LENGTH_3 = this.addMember(recordOf(3));
  static readonly LENGTH_4 = this.addMember(recordOf(4));
  static readonly LENGTH_5 = this.addMember(recordOf(5));
  static readonly LENGTH_6 = this.addMember(recordOf(6));
  static readonly LENGTH_7 = this.addMember(recordOf(7));
  static readonly LENGTH_8 = this.addMember(recordOf(8));
  static readonly LENGTH_9 = this.addMember(recordOf(9));
  static readonly LENGTH_10 = this.addMember(recordOf(10));
  static readonly LENGTH_11 = this.addMember(recordOf(11));
  static readonly LENGTH_12 = this.addMember(recordOf(12));
  static readonly LENGTH_13 = this.addMember(recordOf(13));
  static readonly LENGTH_14 = this.addMember(recordOf(14));
  static readonly LENGTH_15 = this.addMember(recordOf(15));
  static readonly LENGTH_16 = this.addMember(recordOf(16));
  static readonly LENGTH_17 = this.addMember(recordOf(17));
  static readonly LENGTH_18 = this.addMember(recordOf(18));
  static readonly LENGTH_19 = this.addMember(recordOf(19));
  static readonly LENGTH_20 = this.addMember(recordOf(20));
  static readonly LENGTH_21 = this.addMember(recordOf(21));
  static readonly LENGTH_22 = this.addMember(recordOf(22));
  static readonly LENGTH_23 = this.addMember(recordOf(23));
  static readonly LENGTH_24 = this.addMember(recordOf(24));
  static readonly LENGTH_25 = this.addMember(recordOf(25));
  static readonly LENGTH_26 = this.addMember(recordOf(26));
  static readonly LENGTH_27 = this.addMember(recordOf(27));
  static readonly LENGTH_28 = this.addMember(recordOf(28));
  static readonly LENGTH_29 = this.addMember(recordOf(29));
  static readonly LENGTH_30 = this.addMember(recordOf(30));
  static readonly LENGTH_31 = this.addMember(recordOf(31));
  static readonly LENGTH_32 = this.addMember(recordOf(32));

  static readonly defaultValue = this.LENGTH_24;
  static readonly singleIp = this.LENGTH_32;

  static fromValue(prefixLength?: number) {
    return this.members.find(member => member.getValue() === prefixLength);
  }

  static override getSortedMembers<M extends EnumBase>(this: { readonly members: readonly M[] }) {
    return this.members.slice(1);
  }

  /** Returns the netmasks that the user can select for the DHCP scope of a network: /21 to /25. */
  static getDefaultScopeList() {
    return this.members.slice(21, 26);
  }

  override getApiId() {
    return this.memberItem.id;
  }

  getValue() {
    return this.memberItem.value;
  }

  getManagementStr() {
    return this.memberItem.strManagement;
  }

  getClientsStr() {
    return this.memberItem.strClients ?? this.getStr();
  }
}

function recordOf(prefixLength: number): NetmaskRecord {
  const id = [8, 16, 24, 32].map(end => 256 - 2 ** Math.min(8, Math.max(0, end - prefixLength))).join('.');
  const member = `netmask-enum.LENGTH_${prefixLength}`;
  return {
    id,
    value: prefixLength,
    ...textKeys(member, 'str', 'strManagement'),
    ...(prefixLength >= 21 && prefixLength <= 25 && textKeys(member, 'strClients')),
  };
}
