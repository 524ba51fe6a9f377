import { FormControl, FormGroup } from '@angular/forms';
import { CustomValidators, errorIf } from '@common/core/custom-validators';
import type { FormattedText } from '@common/core/formatted-text';
import { IpSubnet } from '@common/core/ip-subnet';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';
import type { Observable } from 'rxjs';

import { ForwardingPolicyConfig } from '../forwarding-policy-config';
import type { Policy } from '../policy';
import type { PolicyContainer } from '../policy-container';
import { PolicyDisplayText } from '../policy-display-text';
import { PortForwardingPortTypeEnum } from '../port-forwarding-port-type-enum';
import { PortForwardingProtocolEnum } from '../port-forwarding-protocol-enum';
import type { ProtocolPortRange } from '../protocol-port-range';
import { RuleFormOptions, saveIfEdited, validateIfEdited } from './rule-form-options';
import { PolicyRemoteSourcesForm, PolicyRemoteSourcesGroup } from './policy-remote-sources-form';
import {
  portRules,
  ProtocolPortSelectionForm,
  ProtocolPortSelectionGroup,
  toPortText,
} from './protocol-port-selection-form';

export type PolicyForwardingConfigGroup = FormGroup<{
  sourcesFormGroup: FormGroup<{
    remoteSourcesFormGroup: PolicyRemoteSourcesGroup;
    sourceProtocolPortRange: ProtocolPortSelectionGroup;
  }>;
  destinationFormGroup: FormGroup<{ destinationIpAddress: FormControl<string>; destinationPort: FormControl<string> }>;
}>;

/** The UDP port through which the sites of a domain are connected. */
const DOMAIN_PORT = 4500;
const TEXTS = 'policies.section-port-forwarding';

/**
 * Returns the only type of port that the user can enter: a single port. If the stored rule already forwards a port
 * range, returns `undefined`, and the user can choose the type.
 */
function getPortType({ portRange }: ProtocolPortRange) {
  return portRange.portSelection === PortForwardingPortTypeEnum.SINGLE_PORT
    ? PortForwardingPortTypeEnum.SINGLE_PORT
    : undefined;
}

/** The form of a rule that forwards a WAN port to a port in the LAN. */
export class PolicyForwardingConfigForm extends FormModelBase<
  PolicyForwardingConfigGroup,
  ForwardingPolicyConfig | undefined
> {
  remoteSourcesForm: PolicyRemoteSourcesForm;
  protocolPortSelectionForm: ProtocolPortSelectionForm;

  constructor(
    dependenciesService: DependenciesService,
    private container: PolicyContainer,
    private config: ForwardingPolicyConfig,
    private readonly options: RuleFormOptions,
    private readonly editedPolicyId?: string,
    private readonly suggestedPolicies: readonly Policy[] = [],
  ) {
    super('policyForwardingConfig', dependenciesService);
    this.isNew = options.isNew;
    const { remoteSources, sourceProtocolPortRange } = config;
    this.remoteSourcesForm = new PolicyRemoteSourcesForm(dependenciesService, remoteSources, options);
    this.protocolPortSelectionForm = new ProtocolPortSelectionForm(
      dependenciesService,
      sourceProtocolPortRange,
      getPortType(sourceProtocolPortRange),
      options,
    );
  }

  createFormGroup() {
    const { destinationIpAddress, destinationPort } = this.getDefaultFormData().destinationFormGroup;
    const newText = (text: string, ...rules: typeof portRules) =>
      new FormControl(text, { nonNullable: true, validators: validateIfEdited(this.options, ...rules) });
    this.formGroup = new FormGroup({
      sourcesFormGroup: new FormGroup(
        {
          remoteSourcesFormGroup: this.remoteSourcesForm.createFormGroup(),
          sourceProtocolPortRange: this.protocolPortSelectionForm.createFormGroup(),
        },
        () => errorIf(!this.isStoredPort() && this.sourceOverlapBannerMessages.length > 0, 'policyOverlap'),
      ),
      destinationFormGroup: new FormGroup({
        destinationIpAddress: newText(destinationIpAddress, ...CustomValidators.getIpV4Validation()),
        destinationPort: newText(destinationPort, ...portRules),
      }),
    });
    return this.formGroup;
  }

  getDefaultFormData() {
    const { destinationIpAddress, destinationPort } = this.config;
    return {
      sourcesFormGroup: {
        remoteSourcesFormGroup: this.remoteSourcesForm.getDefaultFormData(),
        sourceProtocolPortRange: this.protocolPortSelectionForm.getDefaultFormData(),
      },
      destinationFormGroup: {
        destinationIpAddress: destinationIpAddress.toString(),
        destinationPort: toPortText(destinationPort),
      },
    };
  }

  getDataToSave(config = new ForwardingPolicyConfig()) {
    const { sourcesFormGroup, destinationFormGroup } = this.formGroup.controls;
    this.remoteSourcesForm.getDataToSave(config.remoteSources);
    saveIfEdited(
      this.options,
      sourcesFormGroup,
      'sourceProtocolPortRange',
      () => (config.sourceProtocolPortRange = this.protocolPortSelectionForm.getDataToSave()),
    );
    saveIfEdited(
      this.options,
      destinationFormGroup,
      'destinationIpAddress',
      (address: string) => (config.destinationIpAddress = new IpSubnet(address)),
    );
    saveIfEdited(
      this.options,
      destinationFormGroup,
      'destinationPort',
      (port: string) => (config.destinationPort = Number(port)),
    );
    return config;
  }

  refreshPoliciesData(container: PolicyContainer, config: ForwardingPolicyConfig) {
    this.container = container;
    this.config = config;
    this.remoteSourcesForm.refreshData(config.remoteSources);
    this.protocolPortSelectionForm.portType = getPortType(config.sourceProtocolPortRange);
    this.protocolPortSelectionForm.refreshData(config.sourceProtocolPortRange);
  }

  setReadonly(isReadonly: boolean) {
    this.protocolPortSelectionForm.isReadonly = isReadonly;
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    this.remoteSourcesForm.addCustomFormSubscriptions(list);
    this.protocolPortSelectionForm.addCustomFormSubscriptions(list);
  }

  override onAfterFormGroupReset() {
    this.remoteSourcesForm.onAfterFormGroupReset();
    this.protocolPortSelectionForm.onAfterFormGroupReset();
  }

  /** Returns up to two warnings: another policy already uses the WAN port, or the domain of the site uses it. */
  get sourceOverlapBannerMessages(): FormattedText[] {
    const { protocolPortSelectionForm } = this;
    if (!protocolPortSelectionForm.formGroup?.valid) return [];
    const source = protocolPortSelectionForm.getDataToSave();
    const { protocol, portRange } = source;
    if (!protocol || !portRange.start) return [];
    const { translateService, container } = this;
    const describe = (
      textTemplate: string,
      name: string,
      { str, port }: { str: string; port: string | number },
    ): FormattedText => ({
      textTemplate: `${TEXTS}.${textTemplate}`,
      replace: {
        protocol: { text: translateService.instant(str) as string, isEntityName: true },
        port: { text: String(port), isEntityName: true },
        name: { text: name, isEntityName: true },
      },
    });
    const other = this.getDistinctPortForwardingPolicies().find(({ policyConfig }) =>
      (policyConfig as ForwardingPolicyConfig).isOverlapping(protocol, portRange.start, portRange.end),
    );
    const domainName = container.context.contextType === 'site' ? container.context.sitesDomainName : '';
    const isOfDomain = !!domainName && source.isOverlapping(PortForwardingProtocolEnum.UDP, DOMAIN_PORT);
    const messages: FormattedText[] = [];
    if (other) {
      const ports = { str: protocol.getStr(), port: portRange.toString() };
      messages.push(
        describe('description-duplicate-policy', PolicyDisplayText.getName(other, translateService), ports),
      );
    }
    if (isOfDomain) {
      const ports = { str: PortForwardingProtocolEnum.UDP.getStr(), port: DOMAIN_PORT };
      messages.push(describe('description-source-used-with-domain', domainName, ports));
    }
    return messages;
  }

  /**
   * Whether the port is unchanged. An unchanged port is valid even if another policy uses it, so that the user can edit
   * the other values.
   */
  private isStoredPort() {
    const range = this.protocolPortSelectionForm.getDataToSave();
    return !this.options.isStrict && range.isSameAs(this.config.sourceProtocolPortRange);
  }

  private getDistinctPortForwardingPolicies() {
    return [...this.container.policies, ...this.suggestedPolicies].filter(
      ({ id, policyConfig }) => id !== this.editedPolicyId && policyConfig instanceof ForwardingPolicyConfig,
    );
  }
}
