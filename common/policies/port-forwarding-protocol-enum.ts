import { EnumBase } from '@common/core/enum-base';
import { ApiPortForwardingProtocol } from '@common/wire/policies';

export class PortForwardingProtocolEnum extends EnumBase {
  static readonly members: PortForwardingProtocolEnum[] = [];
  static readonly TCP = this.addMember({ apiId: ApiPortForwardingProtocol.Tcp, str: 'port-forwarding-protocol-enum.TCP.str', sortRank: 0 });
  static readonly UDP = this.addMember({ apiId: ApiPortForwardingProtocol.Udp, str: 'port-forwarding-protocol-enum.UDP.str', sortRank: 1 });
  static readonly TCP_UDP = this.addMember({ apiId: ApiPortForwardingProtocol.TcpUdp, str: 'port-forwarding-protocol-enum.TCP_UDP.str', sortRank: 2 });

  static getSortedMembers() {
    return this.members;
  }

  overlaps(other: PortForwardingProtocolEnum) {
    return this === other || this === PortForwardingProtocolEnum.TCP_UDP || other === PortForwardingProtocolEnum.TCP_UDP;
  }
}
