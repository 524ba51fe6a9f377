import { PortForwardingPortTypeEnum } from './port-forwarding-port-type-enum';

/** A single port or a range of ports. */
export class PortRange {
  constructor(
    readonly start: number,
    readonly end = start,
  ) {}

  get portSelection() {
    return this.start === this.end ? PortForwardingPortTypeEnum.SINGLE_PORT : PortForwardingPortTypeEnum.PORT_RANGE;
  }

  isSameAs(other: PortRange) {
    return this.start === other.start && this.end === other.end;
  }

  contains(port: number) {
    return this.start <= port && port <= this.end;
  }

  overlapsRange(start: number, end = start) {
    const other = new PortRange(start, end);
    return this.contains(start) || this.contains(end) || other.contains(this.start) || other.contains(this.end);
  }

  toString() {
    return this.start === this.end ? String(this.start) : `${this.start} - ${this.end}`;
  }

  prepareData() {
    return { portRangeStart: this.start, portRangeEnd: this.end };
  }
}
