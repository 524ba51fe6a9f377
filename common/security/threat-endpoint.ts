import { EnumBase } from '@common/core/enum-base';
import { IpSubnet } from '@common/core/ip-subnet';
import { NamedEntity, NamedRecord } from '@common/core/named-entity';
import { ifPresent } from '@common/core/records';
import { ApiThreatClientReferenceType } from '@common/wire/security';

interface ThreatEndpointReferenceReply extends NamedRecord {
  type?: string;
}

export interface ThreatEndpointReply {
  ipAddress?: string;
  port?: number;
  clientReference?: ThreatEndpointReferenceReply;
}

export class ThreatEndpointTypeEnum extends EnumBase {
  static readonly members: ThreatEndpointTypeEnum[] = [];
  static readonly CLIENT = this.addMember({ apiId: ApiThreatClientReferenceType.Client });
  static readonly DEVICE = this.addMember({ apiId: ApiThreatClientReferenceType.Device });
}

/** The client or device of the site that was the source or destination of a threat. */
export class ThreatEndpointReference extends NamedEntity {
  readonly type?: ThreatEndpointTypeEnum;

  constructor(reply: ThreatEndpointReferenceReply) {
    super(reply);
    this.type = ThreatEndpointTypeEnum.fromApiId(reply.type);
  }
}

/** The source or destination of a threat. */
export class ThreatEndpoint {
  readonly ipAddress: IpSubnet;
  readonly clientReference?: ThreatEndpointReference;
  readonly port?: number;

  constructor(reply?: ThreatEndpointReply | null) {
    this.ipAddress = new IpSubnet(reply?.ipAddress);
    this.clientReference = ifPresent(reply?.clientReference, reference => new ThreatEndpointReference(reference));
    this.port = reply?.port;
  }

  getName() {
    return this.clientReference?.getName() || this.ipAddress.getIpAddress();
  }
}
