/*
 * Presents the destination part of an access control rule, with two helpers that read the current
 * configuration form. One helper tells whether there is anything to show, the other describes how
 * many application categories are selected. The application categories are edited on a sub-page,
 * for which this class prepares the link.
 */
import { Component, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import type { PolicyAccessControlConfigForm } from '@common/policies/forms/policy-access-control-config-form';
import { CheckboxListGroupComponent } from '@mobile/blocks/fields/checkbox-list-group.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { TranslateService } from '@ngx-translate/core';

import type { PolicyEditForm } from '../policy-edit-form';
import { PolicySubPageEnum } from '../policy-sub-page-enum';
import { WiredNetworksSelectionComponent } from './networks-selection.component';
import { PolicyOptionsComponent } from './policy-options.component';
import { RuleListLinkComponent } from './rule-list-link.component';

/** The destinations that a rule allows or blocks. */
@Component({
  selector: 'app-policy-destination',
  imports: [
    CheckboxListGroupComponent,
    LinkItemBlockComponent,
    PolicyOptionsComponent,
    ReactiveFormsModule,
    RuleListLinkComponent,
    SectionSeparatorComponent,
    WarningRowComponent,
    WiredNetworksSelectionComponent,
  ],
  templateUrl: './policy-destination.component.html',
})
export class PolicyDestinationComponent {
  private readonly translateService = inject(TranslateService);
  /**
   * Must be declared before applicationsAnchor, whose initializer reads it; field initializers run
   * in source order.
   */
  private readonly route = inject(ActivatedRoute);

  readonly editForm = input.required<PolicyEditForm>();
  readonly configForm = input.required<PolicyAccessControlConfigForm>();

  protected readonly paths = PolicySubPageEnum;
  /**
   * Goes one level up from the current route and then to the applications page, so the link keeps
   * the parameters in the parent part of the address.
   */
  protected readonly applicationsAnchor = {
    routerLink: ['..', PolicySubPageEnum.APPLICATIONS],
    relativeTo: this.route,
  };

  /**
   * True as soon as one of four things exists: a title, a rule type item, the applications group
   * or a control in the destinations group. The last test counts the controls because the
   * destinations group itself is always read as present, even when it is empty.
   */
  protected hasDestinations() {
    const { destinationTitleKey, destinationRuleTypeItems, formGroup } = this.configForm();
    const { applicationsFormGroup, destinationsFormGroup } = formGroup.controls;
    return (
      !!destinationTitleKey ||
      destinationRuleTypeItems.length > 0 ||
      !!applicationsFormGroup ||
      Object.keys(destinationsFormGroup.controls).length > 0
    );
  }

  /**
   * With 12 items, a count of 12 selects the all-selected text and a count of 5 the
   * partially-selected text; both texts receive the two numbers. The result is a string for the
   * language in use at the time of the call, so it has to be called again after a language change.
   */
  protected getCategories(selectedCount: number): string {
    const totalCount = this.configForm().applicationItems.length;
    const text = selectedCount === totalCount ? 'all-selected' : 'partially-selected';
    return this.translateService.instant(`policies.section-condition.applications.description-label.${text}`, {
      selectedCount,
      totalCount,
    });
  }
}
