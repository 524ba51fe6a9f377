import { EntityBase } from '@common/core/entity-base';
import { LinkEnum } from '@common/core/link-enum';
import { PriorityEnum } from '@common/core/priority-enum';
import { readName } from '@common/core/texts';
import { EntityHealth } from '@common/health/entity-health';
import { compareNetworks } from '@common/networks/compare-networks';

import { IpAddressAssignment, IpAddressAssignmentBody } from './ip-address-assignment';

export interface WanConfigReply extends IpAddressAssignmentBody {
  id?: string;
  name?: string;
  capabilities?: { deletable?: boolean; portChangeable?: boolean };
  linkType?: string;
  priority?: number;
  vlanTagged?: boolean;
  vlanId?: number | null;
  portNumber?: number;
}

/** The settings of a WAN: one of the site's links to the internet. */
export class WanConfig extends EntityBase {
  readonly isTemplate = false;
  name: string;
  ipAddressAssignment: IpAddressAssignment;
  readonly capabilities: { deletable?: boolean; portChangeable?: boolean };
  readonly linkType: LinkEnum;
  readonly priority: PriorityEnum;
  vlanTagged: boolean;
  vlanId?: number;
  portNumber?: number;
  /** `undefined` for a new WAN. */
  readonly health?: EntityHealth;

  constructor(reply: WanConfigReply = {}) {
    super();
    this.id = reply.id ?? '';
    this.name = readName(reply.name) ?? '';
    this.ipAddressAssignment = new IpAddressAssignment(reply);
    this.capabilities = reply.capabilities ?? {};
    this.linkType = LinkEnum.fromApiId(reply.linkType);
    this.priority = PriorityEnum.fromId(reply.priority);
    this.vlanTagged = reply.vlanTagged ?? false;
    this.vlanId = reply.vlanId ?? undefined;
    this.portNumber = reply.portNumber;
  }

  getName() {
    return this.name;
  }

  compareTo(other?: WanConfig) {
    return other ? compareNetworks(this, other) : -1;
  }

  prepareData() {
    const { id, name, vlanId, vlanTagged, portNumber } = this;
    return { id, name, ...this.ipAddressAssignment.prepareData(), vlanId, vlanTagged, portNumber };
  }
}
