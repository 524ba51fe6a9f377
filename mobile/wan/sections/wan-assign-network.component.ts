import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { FormattedText } from '@common/core/formatted-text';
import type { WanForm } from '@common/wan/wan-form';
import { WanNetworkAssignmentPortViewComponent } from '@common/ports/faceplate/wan-network-assignment-port-view.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

/** Selects the port of the gateway for the internet connection. */
@Component({
  selector: 'app-wan-assign-network',
  imports: [
    FormattedTextComponent,
    ReactiveFormsModule,
    SectionSeparatorComponent,
    WanNetworkAssignmentPortViewComponent,
    WarningRowComponent,
  ],
  template: `
    @let form = editForm();
    <app-section-separator text="wans.details.title-assign-network">
      <p class="description-grayed under-heading"><app-formatted-text [text]="getDescription()" /></p>
      @if (form.getWanAssignmentPortWarning(); as warning) {
        <app-warning-row testId="wan-port-warning" [text]="warning" />
      }
      <lib-wan-network-assignment-port-view
        [device]="form.metaData.advancedGatewaySummary"
        [wan]="form.wan"
        [readonly]="form.readonly"
        [formControl]="form.stepAssignNetworkControls.wanAssignmentPort"
      />
      @if (form.getWanAssignmentPortErrorMessage(); as error) {
        <app-warning-row testId="wan-port-error" iconType="alert" [asError]="true" [text]="error" />
      }
    </app-section-separator>
  `,
  styleUrl: '../../blocks/section-holder.scss',
})
export class WanAssignNetworkComponent {
  readonly editForm = input.required<WanForm>();

  /** Cached, because a new object on each change detection would redraw the text. */
  private description: { name?: string; text: FormattedText } = { text: {} };

  protected getDescription() {
    const { isNew, entityName } = this.editForm();
    if (this.description.name !== entityName) {
      const textTemplate = isNew ? 'wans.details.assign-network-new' : 'wans.details.assign-network-description';
      this.description = {
        name: entityName,
        text: { textTemplate, replace: { entityName: { text: entityName, isEntityName: true } } },
      };
    }
    return this.description.text;
  }
}
