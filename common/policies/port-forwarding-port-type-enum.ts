import { EnumBase } from '@common/core/enum-base';

export class PortForwardingPortTypeEnum extends EnumBase {
  static readonly members: PortForwardingPortTypeEnum[] = [];
  static readonly SINGLE_PORT = this.addMember({
    id: 'singlePort',
    str: 'port-forwarding-port-type-enum.SINGLE_PORT.str',
  });
  static readonly PORT_RANGE = this.addMember({
    id: 'portRange',
    str: 'port-forwarding-port-type-enum.PORT_RANGE.str',
  });
}
