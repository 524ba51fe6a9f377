import { Component, computed, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FormattedText } from '@common/core/formatted-text';
import { DomainAddSiteConnectionsForm } from '@common/domains/domain-add-site-connections-form';
import { CheckboxListGroupComponent } from '@mobile/blocks/fields/checkbox-list-group.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

const TEXTS = 'domains.create.policy-network-assignment';

/** Selects the wired networks of the main site and of the new site that can reach each other. */
@Component({
  selector: 'app-domain-network-assignment',
  imports: [
    CheckboxListGroupComponent,
    FormattedTextComponent,
    LoadingSpinnerComponent,
    PageHeaderComponent,
    ReactiveFormsModule,
    SectionSeparatorComponent,
    WarningRowComponent,
  ],
  template: `
    @if (isLoading()) {
      <app-loading-spinner [showMessage]="false" />
    } @else {
      <app-page-header title="domains.create.policy-network-assignment.title" />
      <p class="under-heading"><app-formatted-text [text]="description()" /></p>
      @for (side of sides(); track side.title) {
        <app-section-separator [text]="side.title" [isMoreOptionsExpanded]="true">
          <p class="under-heading description-grayed">{{ side.siteName }}</p>
          <app-checkbox-list-group
            [attr.data-testid]="side.testId"
            label="domains.create.policy-network-assignment.label-wired-networks"
            [items]="side.items"
            [formControl]="side.control"
          />
          @if (side.hasError) {
            <app-warning-row iconType="alert" [asError]="true" [text]="editForm().errorNoSelectionText" />
          }
        </app-section-separator>
      }
    }
  `,
  styles: `
    app-loading-spinner {
      display: flex;
      justify-content: center;
      margin-top: 40%;
    }
  `,
})
export class NetworkAssignmentComponent {
  readonly editForm = input.required<DomainAddSiteConnectionsForm>();
  readonly isLoading = input(false);

  protected readonly description = computed((): FormattedText => {
    const form = this.editForm();
    const name = (text: string) => ({ text, isEntityName: true });
    return {
      textTemplate: `${TEXTS}.description`,
      replace: {
        connectedSiteName: name(form.getSelectedConnectedSiteName()),
        mainSiteName: name(form.domainMainSiteName),
      },
    };
  });

  protected readonly sides = computed(() => {
    const form = this.editForm();
    const { connectedSiteWiredNetworks, mainSiteWiredNetworks } = form.potentialWiredNetworksFormGroup.controls;
    return [
      {
        title: `${TEXTS}.label-connected-site`,
        siteName: form.getSelectedConnectedSiteName(),
        testId: 'domains-policy-networks-assignment-site-field',
        items: form.connectedSiteWiredNetworkItems,
        control: connectedSiteWiredNetworks,
        hasError: form.showErrorConnectedSite,
      },
      {
        title: `${TEXTS}.label-main-site`,
        siteName: form.domainMainSiteName,
        testId: 'domains-policy-networks-assignment-main-site-field',
        items: form.mainSiteWiredNetworkItems,
        control: mainSiteWiredNetworks,
        hasError: form.showErrorMainSite,
      },
    ];
  });
}
