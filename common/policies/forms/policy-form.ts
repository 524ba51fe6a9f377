/*
 * Builds and maintains the reactive form with which a policy is created or edited, and turns the
 * input back into policy data. A source object supplies the stored policies and optionally the
 * policy to edit; `createFormGroup` must run before the getters that read the type, action or rule
 * form. User changes to category, type or action lead to `updateDependentValues`, which refreshes
 * the option lists and decides which rule form and schedule control are part of the group. Saving
 * copies the container and writes the input into that copy, or into `policy` for a suggestion.
 */
import { AbstractControl, FormControl, FormGroup, FormRecord, ValidatorFn, Validators } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { CustomValidators } from '@common/core/custom-validators';
import type { DependenciesService } from '@common/forms/dependencies.service';
import type { FormItemDef } from '@common/forms/form-item-def';
import { FormModelBase } from '@common/forms/form-model-base';
import type { Schedule } from '@common/schedules/schedule';
import { ScheduleStateEnum } from '@common/schedules/schedule-state-enum';
import type { Observable } from 'rxjs';

import { AccessControlPolicyConfig } from '../access-control-policy-config';
import { ForwardingPolicyConfig } from '../forwarding-policy-config';
import { Policy } from '../policy';
import { PolicyActionEnum } from '../policy-action-enum';
import { PolicyCategoryEnum } from '../policy-category-enum';
import { PolicyConfigKindEnum } from '../policy-config-kind-enum';
import type { PolicyContainer } from '../policy-container';
import { PolicyDisplayText } from '../policy-display-text';
import { PolicyPositionEnum } from '../policy-position-enum';
import { PolicySourceRuleTypeEnum } from '../policy-source-rule-type-enum';
import { PolicyTypeEnum } from '../policy-type-enum';
import { RuleFormOptions, setWithoutEvent, validateIfEdited } from './rule-form-options';
import { PolicyAccessControlConfigForm, PolicyCoreControls } from './policy-access-control-config-form';
import { PolicyForwardingConfigForm } from './policy-forwarding-config-form';
import { PolicySitesRoutingConfigForm } from './policy-sites-routing-config-form';

export type PolicyConfigForm =
  PolicyAccessControlConfigForm | PolicyForwardingConfigForm | PolicySitesRoutingConfigForm;

export interface PolicyFormSource {
  policiesContainer: PolicyContainer;
  /** `undefined` for a new policy. */
  editedPolicy?: Policy;
  /** All policies that the configuration advisor suggested in the same response. */
  suggestedPolicies?: readonly Policy[];
}

/** The value of the schedule control if no schedule is selected. */
export const ALWAYS_ACTIVE = 'active';

export type PolicyFormGroup = FormGroup<{
  stepTypeFormGroup: FormGroup<{ category: FormControl<PolicyCategoryEnum>; policyType: FormControl<PolicyTypeEnum> }>;
  stepRuleFormGroup: FormGroup<{
    action: FormControl<PolicyActionEnum>;
    sourceRuleType: FormControl<PolicySourceRuleTypeEnum>;
    /**
     * Keyed by configuration kind. `updateDependentValues` toggles the entries so that the form of
     * the selected action is the one in use.
     */
    configFormRecord: FormRecord;
  }>;
  stepApplicabilityFormGroup: FormGroup<{
    name: FormControl<string>;
    isEnabled: FormControl<boolean>;
    /**
     * Position and reference policy are created together, and only for a new policy when the
     * container already holds at least one other policy to refer to.
     */
    position?: FormControl<PolicyPositionEnum>;
    /** The policy that `position` refers to. */
    policy?: FormControl<Policy>;
    /** Exists only if the rule supports a schedule. */
    schedule?: FormControl<Schedule | typeof ALWAYS_ACTIVE>;
  }>;
}>;

/**
 * The form of a policy in three steps: type, rule and applicability. `getDataToSave` returns the whole list of
 * policies, because they are saved together.
 */
export class PolicyForm extends FormModelBase<PolicyFormGroup, PolicyContainer> {
  policy?: Policy;
  categoryItems: (FormItemDef<PolicyCategoryEnum> & { id: string; icon: string })[] = [];
  typeItems: (FormItemDef<PolicyTypeEnum> & { id: string })[] = [];
  actionItems: (FormItemDef<PolicyActionEnum> & { id: string })[] = [];
  /**
   * Field initializers run after `super` returns, so `formUtils` from the base class is already
   * available here.
   */
  readonly positionItems = this.formUtils.toFormItemsDef(PolicyPositionEnum.members);
  policyItems: FormItemDef<Policy>[] = [];
  scheduleItems: FormItemDef<Schedule | typeof ALWAYS_ACTIVE>[] = [];
  isReadonly = false;

  protected readonly options: RuleFormOptions;
  private container: PolicyContainer;
  private readonly suggestedPolicies?: readonly Policy[];
  /**
   * Rule forms by kind, filled in `createFormGroup`. They stay in this map while their groups are
   * toggled, so input for one action survives a switch to another kind and back.
   */
  private readonly configForms = new Map<PolicyConfigKindEnum, PolicyConfigForm>();
  /**
   * These three controls are shared with the access control form, so both sides see the same
   * current type, action and source rule type.
   */
  private core!: PolicyCoreControls;
  /**
   * Kept outside the form group as well, because the group may not contain the control at the
   * moment and the same instance has to be put back later.
   */
  private schedule!: FormControl<Schedule | typeof ALWAYS_ACTIVE>;
  /**
   * The action that the user selected last. When the user changes the policy type, the form selects this action again
   * if the new type supports it.
   */
  private chosenAction = PolicyActionEnum.UNKNOWN;

  constructor(
    dependenciesService: DependenciesService,
    { policiesContainer, editedPolicy, suggestedPolicies }: PolicyFormSource,
  ) {
    super('policyForm', dependenciesService);
    this.container = policiesContainer;
    this.policy = editedPolicy;
    this.suggestedPolicies = suggestedPolicies;
    // A new policy gives `isNew` and `isStrict` both true, a suggestion gives false and true, and
    // a stored policy gives false for both. A suggestion is therefore treated as existing data,
    // but checked as strictly as new input.
    this.options = { isNew: !editedPolicy, isStrict: !editedPolicy || editedPolicy.isSuggestion };
  }

  override get isNew() {
    return this.options.isNew;
  }

  override get entityName() {
    const { name } = this.formGroup.controls.stepApplicabilityFormGroup.controls;
    // While the name is empty, the translated name of the selected policy type stands in for it.
    return name.value || (this.translateService.instant(this.core.policyType.value.getStr()) as string);
  }

  get isSuggestion() {
    return !!this.policy?.isSuggestion;
  }

  /**
   * Whether the user can change the name. Suggested policies have already been named by the configuration advisor: the
   * user can only change a name that is missing or too long.
   */
  get canEditName() {
    // Looks at the name in `policy`, not at the control, so the field doesn't lock itself while
    // the user is typing. With a maximum of 32, a suggested name of 40 characters can be edited
    // and one of 20 can't.
    return !this.isSuggestion || !this.policy?.name || this.policy.name.length > this.maxLengthOfPolicyNames;
  }

  get policiesContainer() {
    return this.container;
  }

  get maxLengthOfPolicyNames() {
    return this.capabilitiesOfPolicies.maxLengthOfPolicyNames;
  }

  /** The maximum number of entries in each list of a rule, such as domains or clients. */
  get maxFirewallAttributeItems() {
    return this.capabilitiesOfPolicies.maxItemsOnFirewallPolicyListAttributes;
  }

  get policyType() {
    return this.core.policyType.value;
  }

  get action() {
    return this.core.action.value;
  }

  /** The form of the rule. Undefined if this version doesn't know the action. */
  get selectedConfigForm(): PolicyConfigForm | undefined {
    const kind = this.action.getConfigKind();
    // The map lookup can also come back empty: a stored policy has a form for its own kind only.
    return kind && this.configForms.get(kind);
  }

  getSelectedPolicyAccessControlConfigForm() {
    return this.selectedConfigForm instanceof PolicyAccessControlConfigForm ? this.selectedConfigForm : undefined;
  }

  getSelectedForwardingConfigForm() {
    return this.selectedConfigForm instanceof PolicyForwardingConfigForm ? this.selectedConfigForm : undefined;
  }

  getSelectedDomainSitesRoutingConfigForm() {
    return this.selectedConfigForm instanceof PolicySitesRoutingConfigForm ? this.selectedConfigForm : undefined;
  }

  createFormGroup() {
    const { stepTypeFormGroup, stepRuleFormGroup, stepApplicabilityFormGroup: applicability } = this.getCoreData();
    const newControl = <T>(value: T) => new FormControl(value, { nonNullable: true, validators: Validators.required });
    // the name is optional if the policy was stored without a name
    const checkName: ValidatorFn = control =>
      this.policy && !this.isSuggestion && !this.policy.name ? null : Validators.required(control);
    // The core controls must exist before the loop below, because `createConfigForm` hands them to
    // the access control form.
    this.core = {
      policyType: newControl(stepTypeFormGroup.policyType),
      action: newControl(stepRuleFormGroup.action),
      sourceRuleType: newControl(stepRuleFormGroup.sourceRuleType),
    };
    this.schedule = new FormControl<Schedule | typeof ALWAYS_ACTIVE>(applicability.schedule, { nonNullable: true });
    // The map must be complete before the form group is built, since the record of rule forms is
    // created from its entries.
    for (const kind of this.getConfigKinds()) {
      const form = this.createConfigForm(kind);
      if (form) this.configForms.set(kind, form);
    }
    const { policyType, action, sourceRuleType } = this.core;
    this.formGroup = new FormGroup({
      stepTypeFormGroup: new FormGroup({ category: newControl(stepTypeFormGroup.category), policyType }),
      stepRuleFormGroup: new FormGroup({
        action,
        sourceRuleType,
        configFormRecord: new FormRecord<AbstractControl>(
          Object.fromEntries(Array.from(this.configForms, ([kind, form]) => [kind, form.createFormGroup()])),
        ),
      }),
      stepApplicabilityFormGroup: new FormGroup({
        name: new FormControl(applicability.name, {
          nonNullable: true,
          validators: validateIfEdited(this.options, checkName, Validators.maxLength(this.maxLengthOfPolicyNames)),
        }),
        isEnabled: new FormControl(applicability.isEnabled, { nonNullable: true }),
        ...(applicability.policy && {
          position: newControl(applicability.position),
          policy: newControl(applicability.policy),
        }),
        schedule: this.schedule,
      }),
    }) as PolicyFormGroup;
    // Fills the lists that depend on the container alone. Type and action items depend on the
    // current choices and are set by `updateDependentValues`.
    this.fillItems();
    return this.formGroup;
  }

  /**
   * Mirrors the structure built by `createFormGroup`, which has to run first: until then the map
   * of rule forms is empty and the record would have no entries.
   */
  getDefaultFormData() {
    const data = this.getCoreData();
    const configFormRecord = Object.fromEntries(
      Array.from(this.configForms, ([kind, form]) => [kind, form.getDefaultFormData()]),
    );
    return { ...data, stepRuleFormGroup: { ...data.stepRuleFormGroup, configFormRecord } };
  }

  /**
   * Returns a copy of all policies with the user's changes. If the edited policy is only a suggestion, the list doesn't
   * contain it yet, and the changes are written to `policy` instead. Each call creates a new copy, because the previous
   * copy may contain changes that couldn't be saved.
   */
  getDataToSave() {
    const container = copyToEdit(this.container);
    if (this.isSuggestion) {
      // The copy replaces `policy`, so callers have to read the changed suggestion from there; the
      // returned container is a copy without these changes.
      this.policy = copyToEdit(this.policy!);
      this.write(this.policy);
    } else if (this.policy) {
      const policy = container.getEntity(this.policy.id);
      // If the container no longer has the policy, nothing is written and the copy is returned
      // with its policies unchanged.
      if (policy) this.write(policy);
    } else {
      const { policy: reference, position } = this.formGroup.controls.stepApplicabilityFormGroup.controls;
      const policy = Policy.create({}, container.policiesCommon);
      this.write(policy);
      // Without other policies the two position controls don't exist, so the policy is added with
      // no reference and the position `HIGHER`.
      container.addPolicy(policy, reference?.value, position?.value ?? PolicyPositionEnum.HIGHER);
    }
    return container;
  }

  /**
   * Updates the form with the stored policies. If another user has deleted the policy, the user's input stays visible,
   * but can no longer be saved.
   */
  override refreshData(container: PolicyContainer) {
    const policy = this.policy && container.getEntity(this.policy.id);
    // A new policy has no id to look up, so the form also stops here and keeps the container it
    // was created with.
    if (!policy) return;
    this.container = container;
    this.policy = policy;
    this.fillItems();
    // The rule forms take different configuration classes, and a loop over the union can't tell
    // the compiler which one matches, hence the cast to `never`.
    for (const form of this.configForms.values())
      if (policy.policyConfig) form.refreshPoliciesData(container, policy.policyConfig as never);
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    const { category } = this.formGroup.controls.stepTypeFormGroup.controls;
    const { policyType, action } = this.core;
    for (const form of this.configForms.values()) form.addCustomFormSubscriptions?.(list);
    for (const control of [category, policyType, action] as AbstractControl<unknown>[]) {
      this.addOnControlChanges(list, control, () => {
        // Setting a value in code doesn't mark an Angular control as dirty, so this skips changes
        // that don't come from the user, such as those during a reset.
        if (!control.dirty) return;
        // Only a change of the action control itself updates the remembered action. A replacement
        // picked after a type change must not overwrite it, or the user's choice couldn't be
        // restored.
        if (control === action) this.chosenAction = action.value;
        this.updateDependentValues();
      });
    }
  }

  override onAfterFormGroupReset() {
    for (const form of this.configForms.values()) form.onAfterFormGroupReset?.();
    // Must come before the update below: for a new policy `selectSupportedValues` reads the
    // remembered action, and an outdated one would replace the action that the reset has just set.
    this.chosenAction = this.action;
    this.updateDependentValues();
  }

  override getErrorStrKey({ errors }: AbstractControl) {
    return CustomValidators.getErrorStr(errors);
  }

  getErrorStr({ errors }: AbstractControl) {
    return CustomValidators.localizeAndReplace(this.translateService, errors);
  }

  setReadonly(isReadonly: boolean) {
    this.isReadonly = isReadonly;
    for (const form of this.configForms.values())
      if (form instanceof PolicyForwardingConfigForm) form.setReadonly(isReadonly);
  }

  /**
   * Returns the kinds of rules that the user can choose: all for a new policy, only the current one for a stored
   * policy.
   */
  protected getConfigKinds(): PolicyConfigKindEnum[] {
    const kind = this.policy?.action.getConfigKind();
    if (!this.policy) return Object.values(PolicyConfigKindEnum);
    // Without a known kind no rule form is created. `write` then finds no selected form and leaves
    // the stored rule configuration as it is.
    return kind ? [kind] : [];
  }

  protected createConfigForm(kind: PolicyConfigKindEnum): PolicyConfigForm | undefined {
    const { dependenciesService, container, policy, options } = this;
    const config = policy?.policyConfig;
    if (kind === PolicyConfigKindEnum.FORWARDING) {
      // A new policy has no configuration, and a stored one may be of another class. In both cases
      // the form starts with an empty configuration.
      const forwarding = config instanceof ForwardingPolicyConfig ? config : new ForwardingPolicyConfig();
      return new PolicyForwardingConfigForm(
        dependenciesService,
        container,
        forwarding,
        options,
        policy?.id,
        this.suggestedPolicies,
      );
    }
    return new PolicyAccessControlConfigForm(
      dependenciesService,
      container,
      config instanceof AccessControlPolicyConfig ? config : new AccessControlPolicyConfig(),
      this.core,
      options,
    );
  }

  /**
   * Read from the current container each time, so the limits and available options follow the
   * container that `refreshData` puts in place.
   */
  private get capabilitiesOfPolicies() {
    return this.container.policiesCommon.capabilities;
  }

  /**
   * Start values of the form: those of the edited policy, otherwise the first type that the
   * capabilities offer with its first action and source rule type. `selectSupportedValues` also
   * takes its preferred source rule type from here.
   */
  private getCoreData() {
    const { policy, container, capabilitiesOfPolicies: capabilities } = this;
    const policyType = policy?.policyType ?? capabilities.getFirstAvailablePolicyType();
    return {
      stepTypeFormGroup: { category: policyType.getCategory(), policyType },
      stepRuleFormGroup: {
        action: policy?.action ?? capabilities.getFirstAvailableAction(policyType),
        sourceRuleType: policy?.sourceRuleType ?? capabilities.getFirstAvailableSourceRuleType(policyType),
      },
      stepApplicabilityFormGroup: {
        name: policy?.name ?? '',
        isEnabled: policy?.isEnabled ?? true,
        position: PolicyPositionEnum.HIGHER,
        policy: policy ? undefined : container.policies.at(0),
        schedule: policy?.schedule ?? (ALWAYS_ACTIVE as Schedule | typeof ALWAYS_ACTIVE),
      },
    };
  }

  private fillItems() {
    const { formUtils, translateService, container, capabilitiesOfPolicies: capabilities } = this;
    // Several types can share a category, and the set keeps one entry for each in order of first
    // appearance. Three types with categories A, A and B give the items A and B.
    const categories = new Set(capabilities.getAvailablePolicyTypes().map(type => type.getCategory()));
    this.categoryItems = [...categories].map(category => ({
      ...formUtils.toFormItemDef(category),
      icon: category.getIcon(),
    }));
    this.policyItems = container.policies.map(value => {
      const texts = { priority: value.displayedPriority, policy: PolicyDisplayText.getName(value, translateService) };
      return {
        value,
        id: value.id,
        label: translateService.instant('policies.section-priority.position-option', texts) as string,
      };
    });
    this.scheduleItems = [
      { value: ALWAYS_ACTIVE, id: ALWAYS_ACTIVE, label: ScheduleStateEnum.ACTIVE.getLongName() },
      ...container.policiesCommon.schedules.map(value => ({ value, id: value.id, label: value.getName() })),
    ];
  }

  /** Updates the options and visible controls to match the current choices. */
  private updateDependentValues() {
    // Has to come first, because the type and action read on the next line must already be the
    // adjusted ones. The type and action of an existing policy are never replaced.
    if (this.isNew) this.selectSupportedValues();
    const { formUtils, capabilitiesOfPolicies: capabilities, formGroup, policyType, action } = this;
    const { stepTypeFormGroup, stepRuleFormGroup, stepApplicabilityFormGroup } = formGroup.controls;
    this.typeItems = formUtils.toFormItemsDef(
      capabilities.getAvailableCategoryPolicyTypes(stepTypeFormGroup.controls.category.value),
    );
    this.actionItems = formUtils.toFormItemsDef(capabilities.getAvailableActions(policyType));
    for (const [kind, form] of this.configForms)
      this.toggleChildControl(
        stepRuleFormGroup.controls.configFormRecord,
        kind,
        form.formGroup,
        form === this.selectedConfigForm,
      );
    this.getSelectedPolicyAccessControlConfigForm()?.updateDependentValues();
    const canFollowSchedule = capabilities
      .getPolicyTypeActionCapabilities(policyType, action, this.core.sourceRuleType.value)
      .some(({ schedule }) => schedule);
    // A schedule that is already stored keeps its control even if the rule doesn't support one, so
    // the user can still see and remove it.
    this.toggleChildControl(
      stepApplicabilityFormGroup,
      'schedule',
      this.schedule,
      canFollowSchedule || !!this.policy?.schedule,
    );
  }

  /**
   * Adjusts a new policy to the selected category and type: replaces each unsupported value with the first supported
   * one.
   */
  private selectSupportedValues() {
    // The order matters: actions depend on the type, and source rule types on both. Say the user
    // chose action X and switches to a type that offers Y and Z: Y is selected, but X stays
    // remembered and returns with a type that supports it.
    const { capabilitiesOfPolicies: capabilities, core } = this;
    const first = this.getCoreData().stepRuleFormGroup;
    const types = capabilities.getAvailableCategoryPolicyTypes(
      this.formGroup.controls.stepTypeFormGroup.controls.category.value,
    );
    // If the category offers no types, the current type stays selected.
    if (types.length && !types.includes(this.policyType)) setWithoutEvent(core.policyType, types[0]);
    const actions = capabilities.getAvailableActions(this.policyType);
    setWithoutEvent(
      core.action,
      actions.includes(this.chosenAction) ? this.chosenAction : (actions.at(0) ?? PolicyActionEnum.UNKNOWN),
    );
    const sources = capabilities.getAvailableSourceRuleTypes(this.action, this.policyType);
    setWithoutEvent(
      core.sourceRuleType,
      sources.includes(first.sourceRuleType)
        ? first.sourceRuleType
        : (sources.at(0) ?? PolicySourceRuleTypeEnum.UNKNOWN),
    );
  }

  private write(policy: Policy) {
    const { stepApplicabilityFormGroup } = this.formGroup.controls;
    const { name, isEnabled, schedule } = stepApplicabilityFormGroup.controls;
    // For an existing policy only changed controls count. If the user edits just the name, the
    // enabled state and schedule in the container stay untouched. A missing control counts as
    // unchanged there, so a hidden schedule doesn't erase anything.
    const isWritten = (control?: AbstractControl) => this.isNew || !!control?.dirty;
    if (this.isNew)
      Object.assign(policy, {
        policyType: this.policyType,
        action: this.action,
        sourceRuleType: this.core.sourceRuleType.value,
      });
    if (isWritten(name)) policy.name = name.value;
    if (isWritten(isEnabled)) policy.isEnabled = isEnabled.value;
    // For a new policy this also runs without a schedule control and then stores `undefined`, the
    // same as for `ALWAYS_ACTIVE`.
    if (isWritten(schedule))
      policy.schedule = !schedule || schedule.value === ALWAYS_ACTIVE ? undefined : (schedule.value as Schedule);
    const { selectedConfigForm } = this;
    // Unlike the fields above, the rule is handed over without a dirty check. The rule form
    // receives the configuration of the target policy and returns the one to store.
    if (selectedConfigForm) policy.policyConfig = selectedConfigForm.getDataToSave(policy.policyConfig as never);
  }
}
