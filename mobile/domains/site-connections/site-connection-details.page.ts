import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { SelectedDomainService } from '@common/backend/selected-entities';
import { Domain } from '@common/domains/domain';
import { ConnectedSite } from '@common/domains/domain-details';
import { DomainDetailsDatasource } from '@common/domains/domain-details.datasource';
import { DomainDatasource } from '@common/domains/domain.datasource';
import { SiteConnectionStateEnum } from '@common/domains/site-connection-state-enum';
import { SiteDatasource } from '@common/sites/site.datasource';
import { ApiYorbPermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { askPopup } from '@mobile/blocks/ask-popup';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { NavigationService } from '@mobile/site/navigation.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

const TEXTS = 'yorb.customers.customer.domains.domain.site-connections';
const SINCE_LABELS = new Map([
  [SiteConnectionStateEnum.CONNECTING, 'label-connecting'],
  [SiteConnectionStateEnum.CONNECTED, 'label-connected'],
]);

/** A connected site, and the state of its connection to the main site. */
@Component({
  selector: 'app-domain-site-connections-details',
  imports: [PAGE_PARTS, StaticFieldComponent],
  template: `
    @let texts = 'yorb.customers.customer.domains.domain.site-connections.details';
    <header id="domain-site-connections-details-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="domain-site-connections-details-page-content">
      @if (connected(); as connected) {
        @let site = connected.site;
        @let connection = connected.connection;
        <app-section-separator text="domains.main-site.identification.title" />
        <app-static-field
          [label]="texts + '.label-site'"
          [items]="[{ text: site.name, anchorProps: { routerLink: [getSitePath(site.id)], replacesAllPages: true } }]"
        />
        <app-static-field
          label="global-common.health"
          [text]="connection.health.getStr() | translate"
          [iconClassWithColor]="connection.health.getIconClassWithColor()"
        />
        <app-static-field
          [label]="texts + '.label-connection-state'"
          [text]="connection.state.getStr() | translate"
          [iconClassWithColor]="connection.state.getIconClassWithColor()"
          [loading]="connection.state.isTransientState()"
        />
        <app-static-field
          [label]="texts + '.' + getSinceLabel(connected)"
          [text]="connection.connectionDuration?.getStartTime()?.getFormattedDateTimeStr() ?? ''"
        />
        <app-section-separator text="domains.main-site.connectivity.title" />
        <app-static-field [label]="texts + '.label-wan-subnet'" [text]="getWanSubnet(connected)" />
        <app-static-field
          label="domains.main-site.connectivity.label-public-ip"
          [text]="site.publicIpAddress?.toString() ?? ''"
        />
        <app-static-field
          [label]="texts + '.label-24-hour'"
          [text]="site.totalDataTransferredDuringLast24Hours.getFormattedStr()"
        />
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class DomainSiteConnectionsDetailsPage {
  private readonly domainDetailsDatasource = inject(DomainDetailsDatasource);
  private readonly domainDatasource = inject(DomainDatasource);
  private readonly siteDatasource = inject(SiteDatasource);
  private readonly selectedDomainService = inject<SelectedDomainService<Domain>>(SelectedDomainService);
  private readonly submitService = inject(SubmitService);
  private readonly popoverController = inject(PopoverController);
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly screen = injectScreenVisibility();
  private readonly siteId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  private readonly listAddress = `/${inject(NavigationService).getBaseRoute()}site-connections/overview`;

  protected readonly connected = signal<ConnectedSite | undefined>(undefined);
  protected readonly loadState = this.screen.watch(this.domainDetailsDatasource);

  constructor() {
    this.screen.whileVisible(() =>
      this.domainDetailsDatasource.getDomainSiteConnectionsPeriodical().subscribe(sites => {
        const connected = sites.find(({ id }) => id === this.siteId);
        this.connected.set(connected);
        if (!connected) void this.leave();
      }),
    );
  }

  protected get headerOptions(): HeaderOptions {
    const removal = {
      id: 'remove-site',
      label: this.translateService.instant(`${TEXTS}.details.label-remove-site`),
      onClick: () => void this.removeSite(),
    };
    const canShowOptions =
      !!this.connected() &&
      !!this.selectedDomainService.getSelected()?.hasPermission(ApiYorbPermission.CustomersDomainsExecuteRemoveSite);
    return {
      headerTitleKey: `${TEXTS}.details.title`,
      hasAlertsButton: true,
      backButtonDefaultHref: this.listAddress,
      moreMenuOptions: { canShowOptions, menuItems: [removal] },
    };
  }

  protected getSitePath(id: string) {
    return sitePath(id);
  }

  protected getSinceLabel({ connection }: ConnectedSite) {
    return SINCE_LABELS.get(connection.state) ?? 'label-disconnected';
  }

  protected getWanSubnet({ site: { wanIpAddress, wanSubnetMask } }: ConnectedSite) {
    const address = wanIpAddress.toString();
    return address && wanSubnetMask ? `${address}/${wanSubnetMask.getValue()}` : address;
  }

  private async removeSite() {
    const texts = `${TEXTS}.delete-dialog`;
    const message = {
      textTemplate: `${texts}.dialog-description`,
      replace: { entityName: { text: this.connected()?.site.name ?? '', isEntityName: true } },
    };
    const domainId = this.selectedDomainService.getSelectedId();
    const isConfirmed = await askPopup(this.popoverController, {
      title: `${texts}.dialog-title`,
      message,
      warningMessage: `${texts}.banner-description`,
      confirmKey: `${texts}.button-label`,
    });
    if (!isConfirmed || !domainId) return;
    await this.submitService.submitAndGoBack({
      request: this.domainDatasource.removeSite({ domainId, siteId: this.siteId }),
      reload: () => {
        for (const datasource of [this.domainDetailsDatasource, this.siteDatasource]) datasource.forceRefresh();
        return this.domainDatasource.forceRefreshObservable();
      },
      name: this.connected()?.site.name ?? '',
      failure: `${texts}.failed`,
      leave: () => this.leave(),
    });
  }

  private async leave() {
    if (this.screen.isVisible) await this.navController.navigateBack(this.listAddress);
  }
}
