import { Component, inject } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { ApiSitePermission } from '@common/wire/access';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectSitePath } from '@mobile/site/inject-site-path';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { POLICY_EDITOR } from '../policy-editor';
import { PolicyDetailsContentComponent } from './policy-details-content.component';
import { PolicyDetailsPageBase } from './policy-details-page-base';

/** The details of a site's policy. */
@Component({
  selector: 'app-policy-details',
  imports: [PAGE_PARTS, PolicyDetailsContentComponent],
  providers: [POLICY_EDITOR],
  template: `
    @if (edition.isInitialized) {
      <header id="policy-details-page-header">
        <app-header
          [headerOptions]="headerOptions"
          [editionStatus]="edition.editionStatus()"
          (applyChanges)="edition.onFormSubmit()"
        />
      </header>
      <ion-content id="policy-details-page-content"
        ><app-policy-details-content [editForm]="edition.formEditable" [config]="{ canDisable: true }"
      /></ion-content>
    }
  `,
})
export class PolicyDetailsPage extends PolicyDetailsPageBase {
  private readonly permissionsService = inject(PermissionsService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.PoliciesUpdateAll);

  protected readonly parentAddress = injectSitePath('tabs', 'policies');
  protected readonly permissionsLoaded = this.permissionsService.getPermissionsObservable();

  protected canDelete() {
    return this.canUpdate();
  }
}
