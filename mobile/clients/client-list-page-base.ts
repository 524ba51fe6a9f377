import { Directive, inject, OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { PermissionsService } from '@common/access/permissions.service';
import { ClientBlacklistDatasource } from '@common/clients/client-blacklist.datasource';
import { ClientSummaryDatasource } from '@common/clients/client-summary.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { ClientListService } from '@mobile/site/client-list.service';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { merge } from 'rxjs';

/** What the three lists of clients have in common. */
@Directive()
export abstract class ClientListPageBase implements OnDestroy {
  protected readonly clientListService = inject(ClientListService);
  protected readonly clientBlacklistDatasource = inject(ClientBlacklistDatasource);
  private readonly clientSummaryDatasource = inject(ClientSummaryDatasource);
  private readonly permissionsService = inject(PermissionsService);

  protected readonly headerOptions: HeaderOptions = {
    headerTitleKey: 'clients-list.title',
    backButtonDefaultHref: injectSitePath('home'),
    hasAlertsButton: true,
  };
  protected hasFailed = false;

  constructor() {
    merge(this.clientSummaryDatasource.getReadFailedObservable(), this.clientBlacklistDatasource.getReadFailedObservable())
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.hasFailed = true));
  }

  ngOnDestroy() {
    if (this.clientListService.clientFilter) this.clientListService.resetFiltering();
  }

  protected tryAgain() {
    this.hasFailed = false;
    this.clientBlacklistDatasource.forceRefresh();
    this.clientSummaryDatasource.forceRefresh();
  }

  protected isPermitted(permission: ApiSitePermission) {
    return this.permissionsService.has(permission);
  }
}
