/*
 * Two pickers, one for the source networks of a rule and one for its destination networks, share
 * one import list and one template. The radio group hands the chosen type to chooseType and the
 * checkbox list hands the ticked networks to chooseEntities; both handlers and value are inherited
 * from NetworkSelectionControl. The classes add what differs: the items, the entity type and the
 * text for an empty list.
 */
import { Component, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NetworkSelectionControl } from '@common/policies/forms/network-selection-control';
import type { WiredNetworkDescription } from '@common/networks/network-description';
import type { NetworkItem } from '@common/policies/forms/policy-access-control-config-form';
import type { NetworkDescription, NetworksSelection } from '@common/policies/networks-selection';
import { CheckboxListGroupComponent } from '@mobile/blocks/fields/checkbox-list-group.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

const imports = [CheckboxListGroupComponent, FormsModule, RadioGroupBlockComponent, WarningRowComponent];
/**
 * With a specific selection, an empty items() shows emptyText() instead of the required error,
 * because there is nothing to tick. The error appears only when networks exist and none is
 * selected. The value! assertions rely on the outer check, which fails for a missing value.
 */
const template = `
  <app-radio-group-block label="policy-category-enum.NETWORKS.str" [boldLabel]="true" [radioItems]="selectionTypeItems()" [readonly]="readonly()" [ngModel]="value?.selection" (radioChange)="chooseType($event)" />
  @if (value?.selection === specific) {
    @if (items().length) {
      <app-checkbox-list-group
        label="entities-selection-enum.networks.SPECIFIC"
        [items]="items()"
        [isSameEntityFn]="isSameNetworkFn"
        [readonly]="readonly()"
        [ngModel]="value!.specificEntities"
        (ngModelChange)="chooseEntities($event)"
      />
      @if (!value!.specificEntities.length) {
        <app-warning-row iconType="alert" [asError]="true" text="custom-validators.REQUIRED_LIST.str" />
      }
    } @else {
      <app-warning-row [text]="emptyText()" />
    }
  }
`;

/** Selects the source networks of a rule. */
@Component({ selector: 'app-networks-selection', imports, template })
export class NetworksSelectionComponent extends NetworkSelectionControl<NetworkDescription, NetworksSelection> {
  readonly networkSelectionItems = input<NetworkItem[]>([]);
  readonly entitiesType = input('networks');

  /**
   * Alias under the name that the shared template reads; a parent binds networkSelectionItems.
   */
  protected readonly items = this.networkSelectionItems;
  /**
   * The default type 'networks' gives the key ending in text-no-wireless-networks; only
   * 'wired-networks' gives text-no-wired-networks.
   */
  protected readonly emptyText = () =>
    `policies.section-condition.networks.text-no-${this.entitiesType() === 'wired-networks' ? 'wired' : 'wireless'}-networks`;
}

/** Selects the destination networks of a rule, which are always wired. */
@Component({ selector: 'app-wired-networks-selection', imports, template })
export class WiredNetworksSelectionComponent extends NetworkSelectionControl<
  WiredNetworkDescription,
  NetworksSelection<WiredNetworkDescription>
> {
  readonly networkItems = input<NetworkItem<WiredNetworkDescription>[]>([]);

  /**
   * A fixed function instead of an input, so a parent can't change the type.
   */
  protected readonly entitiesType = () => 'wired-networks';
  protected readonly items = this.networkItems;
  protected readonly emptyText = () => 'policies.section-condition.networks.text-no-wired-networks';
}
