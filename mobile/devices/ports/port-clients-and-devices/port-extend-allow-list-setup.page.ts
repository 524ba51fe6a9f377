import { Component, inject } from '@angular/core';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectMainPage } from '@mobile/site/main-page';
import { PORT_EDITOR } from '@mobile/site/port-editors';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { PORT_ALLOW_LIST, PortAllowListService } from './port-allow-list.service';

/** Explains the search for new clients and devices on a port. During the search, the port is open to all of them. */
@Component({
  selector: 'app-port-extend-allow-list-setup',
  imports: [PAGE_PARTS],
  providers: [PORT_EDITOR, PORT_ALLOW_LIST],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'wired-port-allow-list.add-clients.title',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: true,
        }"
      />
    </header>
    <ion-content>
      <app-page-header iconClass="qv-client" title="wired-port-allow-list.add-clients.header-add" />
      @for (paragraph of paragraphs; track paragraph) {
        <p class="ion-padding-horizontal">{{ paragraph }}</p>
      }
    </ion-content>
    <footer class="ion-padding-horizontal">
      <app-button-square
        type="primary"
        title="wired-port-allow-list.add-clients.button-search"
        (buttonClick)="onSearch()"
      />
    </footer>
  `,
})
export class PortExtendAllowListSetupPage {
  private readonly goTo = injectGoTo();
  private readonly portAllowListService = inject(PortAllowListService);
  protected readonly mainPage = injectMainPage(() => this.portAllowListService.allowList);
  protected readonly paragraphs: string[] = inject(TranslateService).instant('wired-port-allow-list.add-clients.text');

  protected onSearch() {
    this.goTo('..', 'port-extend-allow-list-search');
  }
}
