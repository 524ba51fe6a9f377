import { Component, inject } from '@angular/core';
import { BlockedClient } from '@common/clients/blocked-client';
import { ApiSitePermission } from '@common/wire/access';
import { askPopup } from '@mobile/blocks/ask-popup';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { SlidingRowDirective } from '@mobile/blocks/sliding-row.directive';
import { PopoverController } from '@mobile/shell/popover-controller';
import { ClientListTypeEnum } from '@mobile/site/client-list.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ClientListPageBase } from '../client-list-page-base';

/** The clients that are blocked on the site. The user can unblock them here. */
@Component({
  selector: 'app-block-client-list',
  imports: [PAGE_PARTS, EmptyStateComponent, LongListComponent, NavigationTabsComponent, SlidingRowDirective],
  templateUrl: './block-client-list.page.html',
  styles: ':host { --name-start: var(--qv-space-4); }',
})
export class BlockClientListPage extends ClientListPageBase {
  private readonly popoverController = inject(PopoverController);

  protected readonly selectedTabId = String(ClientListTypeEnum.BLOCKED);

  protected canAllow() {
    return this.isPermitted(ApiSitePermission.BlockedClientDeleteAll);
  }

  protected async confirmAllow(client: BlockedClient) {
    const message = {
      textTemplate: 'clients-list.popup-selected-list.text-unblock',
      replace: { clientName: client.name },
    };
    if (await askPopup(this.popoverController, { message, confirmKey: 'popup-confirm.button-allow' }))
      this.allow(client);
  }

  protected allow(client: BlockedClient) {
    SlidingRowDirective.close();
    this.clientListService.unblock(client).subscribe({ error: () => undefined });
  }
}
