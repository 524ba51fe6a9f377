import { Component, computed, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { FormattedText } from '@common/core/formatted-text';
import { DomainAddSiteConnectionsForm } from '@common/domains/domain-add-site-connections-form';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';

/** Selects the site to connect to the main site. */
@Component({
  selector: 'app-domain-connect-sites',
  imports: [
    FormattedTextComponent,
    LoadingSpinnerComponent,
    PageHeaderComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
  ],
  template: `
    @if (isLoading()) {
      <app-loading-spinner [showMessage]="false" />
    } @else {
      <app-page-header title="domains.create.connect-sites.title" />
      <p class="under-heading"><app-formatted-text [text]="description()" /></p>
      <app-radio-group-block
        data-testid="domains-site-field"
        label="domains.create.connect-sites.label-select-site"
        [radioItems]="sites()"
        [formControl]="control()"
      />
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
export class ConnectSitesComponent {
  readonly editForm = input.required<DomainAddSiteConnectionsForm>();
  readonly isLoading = input(false);

  protected readonly control = computed(() => this.editForm().connectedSiteFormGroup.controls.connectedSite);
  protected readonly sites = computed(() =>
    this.editForm().availableSites.map(site => ({ id: site.id, value: site.id, label: site.getName() })),
  );
  protected readonly description = computed((): FormattedText => ({
    textTemplate: 'domains.create.connect-sites.description',
    replace: { entityName: { text: this.editForm().domainMainSiteName, isEntityName: true } },
  }));
}
