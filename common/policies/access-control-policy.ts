import { AccessControlConfig } from './access-control-config';
import type { PoliciesCommonData } from './policies-common-data';
import { Policy } from './policy';
import type { PolicyReply } from './policy-reply';

/** A policy of a domain, which lets networks of two sites reach each other. */
export class AccessControlPolicy extends Policy {
  override prepareData() {
    const body = { ...this.policyConfig?.prepareData(), ...super.prepareData() };
    return {
      ...body,
      wiredNetworkIds: body.networksSelection?.specificEntityIds ?? [],
      destinationWiredNetworkIds: body.destinationWiredNetworksSelection?.specificEntityIds ?? [],
    };
  }

  protected override initPolicyConfig(record: PolicyReply, common?: PoliciesCommonData) {
    return new AccessControlConfig(record, common);
  }

  protected override requiresPolicyType() {
    return true;
  }
}
