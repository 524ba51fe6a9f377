import { Component } from '@angular/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { WanAssignNetworkComponent } from '../sections/wan-assign-network.component';
import { WAN_EDITOR } from '../wan-editor';
import { WanSubPageBase } from '../wan-sub-page-base';

/** Selects the port of the gateway for an internet connection. */
@Component({
  selector: 'app-wan-network-assignment',
  imports: [PAGE_PARTS, WanAssignNetworkComponent],
  providers: [WAN_EDITOR],
  template: `
    <header id="wan-network-assignment-page-header">
      <app-header
        [headerOptions]="{
          headerTitleKey: 'wans.network-assignment.title',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: editForm?.isNew === false,
        }"
      />
    </header>
    <ion-content id="wan-network-assignment-page-content">
      @if (editForm) {
        <app-wan-assign-network [editForm]="editForm" />
      }
    </ion-content>
  `,
})
export class WanNetworkAssignmentPage extends WanSubPageBase {}
