/*
 * Brings together the editors for the parts of a policy rule: sources, destinations, port
 * forwarding, site routing and protocol with ports. The class holds no logic of its own; it passes
 * the edit form and one flag to its HTML template. A child component can be used in that template
 * only while it is listed in imports.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

import type { PolicyEditForm } from '../policy-edit-form';
import { NetworksSelectionComponent } from './networks-selection.component';
import { PolicyConditionClientsComponent } from './policy-condition-clients.component';
import { PolicyConditionRemoteSourcesComponent } from './policy-condition-remote-sources.component';
import { PolicyDestinationComponent } from './policy-destination.component';
import { PolicyPortForwardingComponent } from './policy-port-forwarding.component';
import { PolicySitesRoutingConfigComponent } from './policy-sites-routing-config.component';
import { ProtocolPortSelectionComponent } from './protocol-port-selection.component';

/** The rule of a policy: the action, and the settings that this action needs. */
@Component({
  selector: 'app-policy-rule-section',
  imports: [
    NetworksSelectionComponent,
    PolicyConditionClientsComponent,
    PolicyConditionRemoteSourcesComponent,
    PolicyDestinationComponent,
    PolicyPortForwardingComponent,
    PolicySitesRoutingConfigComponent,
    ProtocolPortSelectionComponent,
    ReactiveFormsModule,
    SelectBlockComponent,
    StaticFieldComponent,
    WarningRowComponent,
  ],
  templateUrl: './policy-rule-section.component.html',
})
export class PolicyRuleSectionComponent {
  /**
   * Required, so it can be read only after the parent has bound it, not in a constructor or field
   * initializer.
   */
  readonly editForm = input.required<PolicyEditForm>();
  /**
   * Defaults to true; a parent has to pass false to change it.
   */
  readonly isActionEditable = input(true);
}
