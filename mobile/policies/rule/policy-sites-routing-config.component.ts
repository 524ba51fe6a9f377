/*
 * Shows one accordion for the connected site and one for the main site, each with a checkbox list
 * of that site's wired networks. The lists write to separate controls, networksConnectedSite and
 * networksMainSite, so a choice in one leaves the other unchanged. Items, site names and the
 * comparison function come from the same form.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { PolicySitesRoutingConfigForm } from '@common/policies/forms/policy-sites-routing-config-form';
import { AccordionComponent } from '@mobile/blocks/accordion.component';
import { CheckboxListGroupComponent } from '@mobile/blocks/fields/checkbox-list-group.component';

/** Selects the wired networks of two sites of a domain that can reach each other. */
@Component({
  selector: 'app-policy-sites-routing-config',
  imports: [AccordionComponent, CheckboxListGroupComponent, ReactiveFormsModule],
  template: `
    @let form = editForm();
    @let controls = form.formGroup.controls;
    <app-accordion
      [label]="texts + '.title-connected-site'"
      [description]="form.connectedSite?.getName() ?? ''"
      [includeTopBorder]="true"
    >
      <app-checkbox-list-group
        [label]="texts + '.label-wired-networks'"
        [formControl]="controls.networksConnectedSite"
        [items]="form.wiredNetworkConnectedSiteItems"
        [isSameEntityFn]="form.isSameNetworkFn"
        [options]="listOptions"
        [readonly]="readonly()"
      />
    </app-accordion>
    <app-accordion [label]="texts + '.title-main-site'" [description]="form.mainSite?.getName() ?? ''">
      <app-checkbox-list-group
        [label]="texts + '.label-wired-networks'"
        [formControl]="controls.networksMainSite"
        [items]="form.wiredNetworkMainSiteItems"
        [isSameEntityFn]="form.isSameNetworkFn"
        [options]="listOptions"
        [readonly]="readonly()"
      />
    </app-accordion>
  `,
})
export class PolicySitesRoutingConfigComponent {
  /**
   * Either site may be absent, in which case its accordion has an empty description.
   * isSameNetworkFn lets the lists match selected networks to items by its own rule instead of by
   * object identity.
   */
  readonly editForm = input.required<PolicySitesRoutingConfigForm>();
  readonly readonly = input(false);

  protected readonly texts = 'policies.section-network-access';
  /**
   * Passed to both lists so that they look the same.
   */
  protected readonly listOptions = { labelAsTitle: true };
}
