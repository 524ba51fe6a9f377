import { EnumBase } from '@common/core/enum-base';

export class PolicyConditionEnum extends EnumBase {
  static readonly members: PolicyConditionEnum[] = [];
  static readonly APPLICATIONS = this.addMember({
    id: 'applications',
    str: 'policy-condition-enum.APPLICATIONS.str',
    sortRank: 0,
  });
  static readonly NETWORKS = this.addMember({ id: 'networks', str: 'policy-condition-enum.NETWORKS.str', sortRank: 1 });
  static readonly CLIENTS = this.addMember({ id: 'clients', str: 'policy-condition-enum.CLIENTS.str', sortRank: 3 });
  static readonly REMOTE_SOURCE = this.addMember({
    id: 'remoteSource',
    str: 'policy-condition-enum.REMOTE_SOURCE.str',
    sortRank: 4,
  });
}
