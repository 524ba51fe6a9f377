import { Component, OnDestroy } from '@angular/core';
import { WanStatus } from '@common/wan/wan-status';
import { IpAddressAssignmentComponent } from '@mobile/blocks/ip-address-assignment/ip-address-assignment.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { WAN_EDITOR } from '../wan-editor';
import { WanSubPageBase } from '../wan-sub-page-base';

/** How an internet connection gets its IP address. Invalid changes are discarded when the user leaves the page. */
@Component({
  selector: 'app-wan-ip-assignment',
  imports: [PAGE_PARTS, IpAddressAssignmentComponent],
  providers: [WAN_EDITOR],
  template: `
    <header id="wan-ip-assignment-page-header">
      <app-header
        [headerOptions]="{
          headerTitleKey: 'wans.ip-assignment.title',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: editForm?.isNew === false,
        }"
        [editionStatus]="{ isEdited: addressForm?.formGroup?.invalid }"
      />
    </header>
    <ion-content id="wan-ip-assignment-page-content">
      @if (addressForm) {
        <app-ip-address-assignment
          [editForm]="addressForm"
          [ipProperties]="getIpProperties()"
          [readonly]="!!editForm?.readonly"
        />
      }
    </ion-content>
  `,
})
export class WanIpAssignmentPage extends WanSubPageBase implements OnDestroy {
  protected readonly addressForm = this.editForm?.ipAddressAssignmentForm;

  ngOnDestroy() {
    if (this.addressForm?.formGroup.invalid) this.addressForm.discardChanges();
  }

  protected getIpProperties() {
    const wan = this.editForm?.wan;
    return wan instanceof WanStatus && this.addressForm?.canShowIpPropertiesData() ? wan.ipProperties : undefined;
  }
}
