import { EnumBase } from '@common/core/enum-base';
import { ApiPortForwardingProtocol } from '@common/wire/policies';

export class PortForwardingProtocolEnum extends EnumBase {
  static readonly members: PortForwardingProtocolEnum[] = [];
  static readonly TCP = this.addRanked({
    apiId: ApiPortForwardingProtocol.Tcp,
    str: 'port-forwarding-protocol-enum.TCP.str',
  });
  static readonly UDP = this.addRanked({
    apiId: ApiPortForwardingProtocol.Udp,
    str: 'port-forwarding-protocol-enum.UDP.str',
  });
  static readonly TCP_UDP = this.addRanked({
    apiId: ApiPortForwardingProtocol.TcpUdp,
    str: 'port-forwarding-protocol-enum.TCP_UDP.str',
  });

  overlaps(other: PortForwardingProtocolEnum) {
    return (
      this === other || this === PortForwardingProtocolEnum.TCP_UDP || other === PortForwardingProtocolEnum.TCP_UDP
    );
  }
}
