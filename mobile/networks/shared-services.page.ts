import { Component, inject } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import {
  SharedServicesConfiguration,
  SharedServicesConfigurationDatasource,
} from '@common/networks/shared-services-configuration.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { reuseWhileSaving, SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { NetworkService } from '@mobile/site/network.service';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { finalize, map } from 'rxjs';

import { PAGE_PARTS } from '../blocks/page-parts';

/** Allows or forbids the use of services, for example printers, across the networks of the site. */
@Component({
  selector: 'app-shared-services',
  imports: [PAGE_PARTS, ToggleBlockComponent],
  template: `
    <header id="shared-services-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="shared-services-page-content">
      @if (isEnabled.value !== undefined) {
        <app-toggle-block
          id="shared-services-enabled-toggle"
          data-testid="shared-services-enabled-toggle"
          label="shared-services-configuration.toggle-label"
          [readonly]="!canUpdate()"
          [checked]="isEnabled.value"
          (change)="isEnabled.change($event)"
        />
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class SharedServicesPage {
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly networkService = inject(NetworkService);
  private readonly sharedServicesConfigurationDatasource = inject(SharedServicesConfigurationDatasource);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();
  protected readonly canUpdate = injectPermission(ApiSitePermission.SharedServicesConfigurationUpdateAll);

  protected readonly headerOptions = {
    headerTitleKey: 'shared-services-configuration.title',
    backButtonDefaultHref: injectSitePath('tabs', 'network', NetworksRoutePathEnum.LAN),
    hasAlertsButton: true,
  };
  protected readonly isEnabled = reuseWhileSaving(
    'shared services',
    () =>
      new SaveOnChange<boolean>((isSharedServicesEnabled, stored) => {
        const copy = copyToEdit(new SharedServicesConfiguration({ isSharedServicesEnabled: stored }));
        copy.isSharedServicesEnabled = isSharedServicesEnabled;
        return this.sharedServicesConfigurationDatasource.typedUpdate(copy, { siteId: this.siteId }).pipe(
          map(configuration => configuration.isSharedServicesEnabled),
          finalize(() => {
            this.capabilitiesService.forceRefresh();
            this.networkService.forceRefresh();
          }),
        );
      }),
  );
  protected readonly loadState = injectScreenVisibility().readOnEntry(
    () => this.sharedServicesConfigurationDatasource.getOnce(),
    ({ sharedServicesConfiguration }) => (this.isEnabled.stored = sharedServicesConfiguration.isSharedServicesEnabled),
  );
}
