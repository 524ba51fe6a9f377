import { Directive, inject, OnDestroy } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { ClientBlacklistDatasource } from '@common/clients/client-blacklist.datasource';
import { ClientSummaryDatasource } from '@common/clients/client-summary.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { allOf, injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { ClientListService } from '@mobile/site/client-list.service';
import { injectSitePath } from '@mobile/site/inject-site-path';

/** The base class of the lists of connected, watchlisted and blocked clients. */
@Directive()
export abstract class ClientListPageBase implements OnDestroy {
  protected readonly clientListService = inject(ClientListService);
  private readonly clientBlacklistDatasource = inject(ClientBlacklistDatasource);
  private readonly clientSummaryDatasource = inject(ClientSummaryDatasource);
  private readonly permissionsService = inject(PermissionsService);

  protected readonly headerOptions: HeaderOptions = {
    headerTitleKey: 'clients-list.title',
    backButtonDefaultHref: injectSitePath('home'),
    hasAlertsButton: true,
  };
  private readonly screen = injectScreenVisibility();
  protected readonly loadState = allOf(
    this.screen.watch(this.clientSummaryDatasource),
    this.screen.watch(this.clientBlacklistDatasource),
  );

  ngOnDestroy() {
    if (this.clientListService.clientFilter) this.clientListService.resetFiltering();
  }

  protected isPermitted(permission: ApiSitePermission) {
    return this.permissionsService.has(permission);
  }
}
