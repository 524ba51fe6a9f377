import { AccessControlConfig } from '@common/policies/access-control-config';
import { AccessControlPolicyConfig } from '@common/policies/access-control-policy-config';
import { PolicySitesRoutingConfigForm } from '@common/policies/forms/policy-sites-routing-config-form';
import { PolicyConfigKindEnum } from '@common/policies/policy-config-kind-enum';

import { PolicyEditForm } from '../policy-edit-form';

/** The form of a policy that connects networks of two sites. */
export class DomainPolicyEditForm extends PolicyEditForm {
  protected override createConfigForm(kind: PolicyConfigKindEnum) {
    if (kind !== PolicyConfigKindEnum.ACCESS_CONTROL) return undefined;
    const config = this.policy?.policyConfig;
    const ofSite =
      config instanceof AccessControlPolicyConfig ? AccessControlConfig.fromAccessControlConfigType(config) : undefined;
    return new PolicySitesRoutingConfigForm(
      this.dependenciesService,
      this.policiesContainer,
      config instanceof AccessControlConfig ? config : ofSite,
    );
  }
}
