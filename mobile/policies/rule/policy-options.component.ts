/*
 * Edits the optional limit of a rule to certain protocols and ports. The toggle is bound to its
 * own control, while the table appears only when the form group also contains
 * destinationProtocolPortRanges. Removal happens here by writing a shortened list to that control;
 * adding happens on a sub-page that the add button opens. The parent supplies the form group
 * together with the maximum size and the read-only state of the list.
 */
import { Component, input } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import type { ProtocolPortRange } from '@common/policies/protocol-port-range';
import { IonButton } from '@ionic/angular/ion-button';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { TranslatePipe } from '@ngx-translate/core';

import { PolicySubPageEnum } from '../policy-sub-page-enum';

/** The protocols and ports to which a rule is limited. */
@Component({
  selector: 'app-policy-options',
  imports: [IonButton, ReactiveFormsModule, ToggleBlockComponent, TranslatePipe, WarningRowComponent],
  template: `
    @let controls = formGroup().controls;
    @let isReadonly = editableListBaseOptions().isReadonly;
    <app-toggle-block
      [label]="texts + '.label-using-protocol'"
      [formControl]="controls.useDestinationProtocolPortRanges"
      [readonly]="isReadonly"
    />
    @if (controls.destinationProtocolPortRanges; as control) {
      @if (control.value.length) {
        <table>
          <caption>
            {{
              texts + '.label-selected-protocols' | translate
            }}
          </caption>
          <thead>
            <tr>
              <th scope="col">{{ texts + '.label-protocol' | translate }}</th>
              <th scope="col">{{ texts + '.label-port' | translate }}</th>
              <td></td>
            </tr>
          </thead>
          <tbody>
            @for (range of control.value; track range.id) {
              <tr>
                <td>{{ range.protocol?.getStr() ?? '' | translate }}</td>
                <td>{{ range.portRange }}</td>
                <td>
                  @if (!isReadonly) {
                    <ion-button
                      fill="clear"
                      [attr.aria-label]="'inline-edit-list.delete' | translate: { item: range.portRange }"
                      (click)="onRemoveProtocolPort($index)"
                      ><i slot="icon-only" aria-hidden="true" class="qv-trash"></i
                    ></ion-button>
                  }
                </td>
              </tr>
            }
          </tbody>
        </table>
      } @else {
        <app-warning-row iconType="alert" [asError]="true" text="custom-validators.REQUIRED_LIST.str" />
      }
      @if (canAddProtocolPort()) {
        <ion-button fill="clear" [attr.data-testid]="path" (click)="goTo('..', path)"
          ><i slot="start" aria-hidden="true" class="qv-add"></i
          >{{ texts + '.label-add-protocol' | translate }}</ion-button
        >
      }
    }
  `,
  styles: `
    table {
      width: calc(100% - 2 * var(--qv-space-4));
      margin-inline: var(--qv-space-4);
      border-collapse: collapse;
    }
    caption {
      padding-block: var(--qv-space-2);
      font-weight: var(--qv-bold);
      text-align: start;
    }
    th {
      color: var(--qv-muted);
      font-size: var(--qv-text-small);
      font-weight: 400;
      text-align: start;
    }
    tbody tr {
      height: 56px;
      border-top: 1px solid var(--qv-line);
    }
    td:last-child {
      width: var(--qv-touch);
    }
    ion-button {
      margin: 0;
    }
  `,
})
export class PolicyOptionsComponent {
  protected readonly goTo = injectGoTo();

  /**
   * The list control is optional in the type: without it, the template shows the toggle alone. An
   * existing control with an empty list is a different case and shows the required error.
   */
  readonly formGroup = input.required<
    FormGroup<{
      useDestinationProtocolPortRanges: FormControl<boolean>;
      destinationProtocolPortRanges?: FormControl<ProtocolPortRange[]>;
    }>
  >();
  /**
   * One maxItems limit and one isReadonly flag. The flag locks the toggle and hides both the
   * delete buttons and the add button.
   */
  readonly editableListBaseOptions = input.required<{ maxItems: number; isReadonly: boolean }>();

  protected readonly texts = 'policies.section-options';
  /**
   * Serves as the target of the add button, relative to the parent route, and as its test id.
   */
  protected readonly path = PolicySubPageEnum.NETWORK_ACCESS_PROTOCOL_PORT_RANGES;

  /**
   * Expects the $index of a table row. The assertion on the control holds because the delete
   * button is rendered only inside the block that requires the control.
   */
  protected onRemoveProtocolPort(index: number) {
    const control = this.formGroup().controls.destinationProtocolPortRanges!;
    // Setting a value from code doesn't mark a control as dirty, so without this call the form
    // would not count the removal as a user change. It comes first so that subscribers to the
    // value change already see the dirty state.
    control.markAsDirty();
    // toSpliced returns a new array and leaves the old value untouched, so code that holds or
    // compares the previous array still works. Removing index 1 from three ranges leaves the first
    // and the third.
    control.setValue(control.value.toSpliced(index, 1));
  }

  /**
   * With maxItems 3, two ranges still allow another and three don't. A missing control counts as
   * zero ranges, but the template asks only when the control exists.
   */
  protected canAddProtocolPort() {
    const { isReadonly, maxItems } = this.editableListBaseOptions();
    return !isReadonly && (this.formGroup().controls.destinationProtocolPortRanges?.value.length ?? 0) < maxItems;
  }
}
