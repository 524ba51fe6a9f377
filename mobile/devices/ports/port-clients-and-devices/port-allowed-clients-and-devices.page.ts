import { Component, inject, Injectable } from '@angular/core';
import type { AllowList, AllowListClient } from '@common/networks/allow-list';
import { ExtendWiredPortAllowListDatasource } from '@common/networks/allow-list.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { AllowedClientsAllowListBaseService } from '@mobile/blocks/allow-list/allowed-clients-allow-list-base.service';
import { AllowedClientsAllowListComponent } from '@mobile/blocks/allow-list/allowed-clients-allow-list.component';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectMainPage } from '@mobile/site/main-page';
import { PORT_EDITOR } from '@mobile/site/port-editors';
import { PortManagementService } from '@mobile/site/port-management.service';

import { PORT_ALLOW_LIST, PortAllowListService } from './port-allow-list.service';

@Injectable()
export class PortAllowedClientsAllowListService extends AllowedClientsAllowListBaseService {
  private readonly portAllowListService = inject(PortAllowListService);
  private readonly port = inject(PortManagementService).getPort()!;
  private readonly goTo = injectGoTo();

  readonly baseStringKey = 'wired-port-allow-list.';
  protected readonly allowListDatasource = inject(ExtendWiredPortAllowListDatasource);
  protected override readonly addPermission = ApiSitePermission.ExtendWiredPortAllowListExecuteAddToAllowList;
  protected override readonly removePermission = ApiSitePermission.ExtendWiredPortAllowListExecuteRemoveFromAllowList;

  get allowList(): AllowList | undefined {
    return this.portAllowListService.allowList;
  }

  set allowList(allowList: AllowList) {
    this.portAllowListService.allowList = allowList;
  }

  goToExtendAllowList() {
    this.goTo('port-extend-allow-list-setup');
  }

  override getRemoveFromAllowListObservable({ id }: AllowListClient) {
    return this.allowListDatasource.removeFromAllowList(this.allowList?.id ?? '', [id], {
      params: ExtendWiredPortAllowListDatasource.getParams(this.port),
    });
  }
}

/** The clients and devices on the allow list of a port. */
@Component({
  selector: 'app-port-allowed-clients-and-devices',
  imports: [AllowedClientsAllowListComponent, HeaderComponent],
  providers: [
    PORT_EDITOR,
    PORT_ALLOW_LIST,
    { provide: AllowedClientsAllowListBaseService, useClass: PortAllowedClientsAllowListService },
  ],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'wired-port-allow-list.title',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: true,
        }"
      />
    </header>
    <app-allowed-clients-allow-list />
  `,
})
export class PortAllowedClientsAndDevicesPage {
  protected readonly mainPage = injectMainPage(() => this.portAllowListService.allowList);
  private readonly portAllowListService = inject(PortAllowListService);
}
