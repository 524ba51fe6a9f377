import { Component } from '@angular/core';
import type { WanConfig } from '@common/wan/wan-config';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { EMPTY } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { WanAssignNetworkComponent } from '../sections/wan-assign-network.component';
import { WanConnectionComponent } from '../sections/wan-connection.component';
import { WanIdentificationComponent } from '../sections/wan-identification.component';
import { WanUplinkVlanComponent } from '../sections/wan-uplink-vlan.component';
import { WAN_EDITOR } from '../wan-editor';
import { WanEditorPageBase } from '../wan-editor-page-base';
import { WanPartLinkComponent } from '../wan-part-link.component';

/** Creates an internet connection. */
@Component({
  selector: 'app-wan-create',
  imports: [
    PAGE_PARTS,
    WanAssignNetworkComponent,
    WanConnectionComponent,
    WanIdentificationComponent,
    WanPartLinkComponent,
    WanUplinkVlanComponent,
  ],
  providers: [WAN_EDITOR],
  template: `
    <header id="wan-create-page-header">
      <app-header
        [headerOptions]="{
          headerTitleKey: 'network-overview.title-create-network',
          backButtonDefaultHref: backTo,
          onDiscardChanges,
        }"
        [editionStatus]="{ isEdited: editForm?.formGroup?.dirty, isValid: true }"
        (applyChanges)="applyChanges()"
      />
    </header>
    <ion-content id="wan-create-page-content">
      @if (editForm; as form) {
        <app-wan-identification [editForm]="form" />
        <app-wan-connection />
        <app-wan-uplink-vlan [editForm]="form" />
        <app-wan-assign-network [editForm]="form" />
        <app-section-separator text="network-overview.label-more" [isMoreOptionsExpanded]="false">
          <app-wan-part-link
            path="ip-assignment"
            iconName="qv-ipaddress"
            label="network-overview.link-ip-assignment"
            [descriptiveLabel]="getIpAssignmentDescription()"
            [errorMsg]="getIpAssignmentError()"
          />
        </app-section-separator>
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class WanCreatePage extends WanEditorPageBase {
  protected readonly onDiscardChanges = () => void this.discardChanges();

  /**
   * Loads the data for the form. If the user returns from a sub-page, the form already exists, and nothing is loaded.
   */
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => (this.edition.isInitialized ? EMPTY : this.wanDatasource.getOnceRecent()),
    container => this.initForm(container),
  );

  protected saveChanges(wan: WanConfig) {
    void this.send({
      request: this.edition.handleCreate(this.wanDatasource.typedCreate(wan)),
      name: wan.name,
    });
  }
}
