import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IpSubnet } from '@common/core/ip-subnet';
import { deepClone } from '@common/core/records';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';
import type { Observable } from 'rxjs';

import type { PolicySourceRule } from '../policy-source-rule';
import { PolicySourceRuleTypeEnum } from '../policy-source-rule-type-enum';
import { RuleFormOptions, saveIfEdited, validateIfEdited } from './rule-form-options';

const { INTERNET, IP_ADDRESSES, IP_SUBNETS } = PolicySourceRuleTypeEnum;

export type PolicyRemoteSourcesGroup = FormGroup<{
  /** Exists only if the rule can't combine several types of sources. */
  singleSourceRuleType?: FormControl<PolicySourceRuleTypeEnum>;
  multiSourceRuleTypes: FormControl<PolicySourceRuleTypeEnum[]>;
  ipAddresses?: FormControl<string[]>;
  ipSubnets?: FormControl<IpSubnet[]>;
}>;

/** The form for the remote sources of a rule: the whole internet, or certain IP addresses and subnets. */
export class PolicyRemoteSourcesForm extends FormModelBase<PolicyRemoteSourcesGroup, PolicySourceRule> {
  readonly sourceTypeItems;

  private ipAddresses!: FormControl<string[]>;
  private ipSubnets!: FormControl<IpSubnet[]>;

  constructor(
    dependenciesService: DependenciesService,
    private rule: PolicySourceRule,
    private readonly options: RuleFormOptions,
  ) {
    super('policyRemoteSources', dependenciesService);
    this.isNew = options.isNew;
    this.sourceTypeItems = this.formUtils.toFormItemsDef([
      ...(this.isSingle ? [INTERNET] : []),
      IP_SUBNETS,
      IP_ADDRESSES,
    ]);
  }

  createFormGroup() {
    const { singleSourceRuleType, multiSourceRuleTypes, ipAddresses, ipSubnets } = this.getDefaultFormData();
    const newList = <T>(list: T[]) =>
      new FormControl(list, { nonNullable: true, validators: validateIfEdited(this.options, Validators.required) });
    this.ipAddresses = newList(ipAddresses);
    this.ipSubnets = newList(ipSubnets);
    this.formGroup = new FormGroup({
      ...(this.isSingle && { singleSourceRuleType: new FormControl(singleSourceRuleType, { nonNullable: true }) }),
      multiSourceRuleTypes: newList(multiSourceRuleTypes),
      ipAddresses: this.ipAddresses,
      ipSubnets: this.ipSubnets,
    }) as PolicyRemoteSourcesGroup;
    return this.formGroup;
  }

  getDefaultFormData() {
    const { singleSourceRuleType = INTERNET, multiSourceRuleTypes, ipAddresses, ipSubnets } = this.rule;
    return {
      singleSourceRuleType,
      multiSourceRuleTypes: [...multiSourceRuleTypes],
      ipAddresses: ipAddresses.map(String),
      ipSubnets: [...ipSubnets],
    };
  }

  getDataToSave(rule = deepClone(this.rule)) {
    const write = <T>(name: string, set: (value: T) => void) => saveIfEdited(this.options, this.formGroup, name, set);
    write('singleSourceRuleType', (type: PolicySourceRuleTypeEnum) => (rule.singleSourceRuleType = type));
    write('multiSourceRuleTypes', (types: PolicySourceRuleTypeEnum[]) => (rule.multiSourceRuleTypes = [...types]));
    write('ipSubnets', (subnets: IpSubnet[]) => (rule.ipSubnets = [...subnets]));
    write('ipAddresses', (addresses: string[]) => (rule.ipAddresses = addresses.map(address => new IpSubnet(address))));
    return rule;
  }

  override refreshData(rule: PolicySourceRule) {
    this.rule = rule;
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    const { singleSourceRuleType, multiSourceRuleTypes } = this.formGroup.controls;
    this.addOnControlChanges(list, singleSourceRuleType, type => {
      if (!singleSourceRuleType!.dirty) return;
      multiSourceRuleTypes.markAsDirty();
      multiSourceRuleTypes.setValue([type]);
    });
    this.addOnControlChanges(list, multiSourceRuleTypes, () => this.onAfterFormGroupReset());
  }

  override onAfterFormGroupReset() {
    const { value: types } = this.formGroup.controls.multiSourceRuleTypes;
    this.toggleChildControl(this.formGroup, 'ipAddresses', this.ipAddresses, types.includes(IP_ADDRESSES));
    this.toggleChildControl(this.formGroup, 'ipSubnets', this.ipSubnets, types.includes(IP_SUBNETS));
  }

  private get isSingle() {
    return this.rule.sourceType === 'single';
  }
}
