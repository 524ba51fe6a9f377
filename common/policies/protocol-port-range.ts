import { naturalCompare } from '@common/core/comparators';

import type { ProtocolPortsBody } from './policy-reply';
import { PortForwardingProtocolEnum } from './port-forwarding-protocol-enum';
import { PortRange } from './port-range';

/** A protocol with a port or a port range, such as TCP 1000 - 2000. */
export class ProtocolPortRange {
  protocol?: PortForwardingProtocolEnum;
  portRange: PortRange;

  constructor(body: ProtocolPortsBody = {}) {
    this.protocol = PortForwardingProtocolEnum.read(body.protocol);
    this.portRange = new PortRange(body.portRangeStart ?? 0, body.portRangeEnd ?? undefined);
  }

  static fromValues(protocol: PortForwardingProtocolEnum | undefined, start: number, end?: number) {
    return new ProtocolPortRange({
      protocol: protocol?.getApiId() as string | undefined,
      portRangeStart: start,
      portRangeEnd: end,
    });
  }

  static comparator(this: void, a: ProtocolPortRange, b: ProtocolPortRange) {
    return naturalCompare(a.id, b.id);
  }

  get id() {
    return `${this.protocolId ?? ''} ${this.portRange}`;
  }

  isSameAs(other: ProtocolPortRange) {
    return this.protocol === other.protocol && this.portRange.isSameAs(other.portRange);
  }

  isOverlapping(protocol: PortForwardingProtocolEnum | undefined, start: number, end?: number) {
    return !!protocol && !!this.protocol?.shown?.overlaps(protocol) && this.portRange.overlapsRange(start, end);
  }

  prepareData(): ProtocolPortsBody {
    return { protocol: this.protocolId, ...this.portRange.prepareData() };
  }

  private get protocolId() {
    return this.protocol?.getApiId() as string | undefined;
  }
}
