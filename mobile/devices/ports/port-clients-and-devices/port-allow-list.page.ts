import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { DeviceDetailsDatasource } from '@common/devices/device-details.datasource';
import { AllowListStateEnum } from '@common/networks/allow-list-state-enum';
import type { WiredNetwork } from '@common/networks/wired-network';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectMainPage } from '@mobile/site/main-page';
import { PORT_EDITOR } from '@mobile/site/port-editors';
import { PortManagementService } from '@mobile/site/port-management.service';
import { TranslateService } from '@ngx-translate/core';
import { finalize } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { PORT_ALLOW_LIST, PortAllowListService } from './port-allow-list.service';

/** Restricts a port or a link aggregation to the clients and devices on its allow list. */
@Component({
  selector: 'app-port-allow-list',
  imports: [PAGE_PARTS, LinkItemBlockComponent, ReactiveFormsModule, ToggleBlockComponent],
  providers: [PORT_EDITOR, PORT_ALLOW_LIST],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'wired-port-allow-list.title',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: true,
        }"
        [editionStatus]="{ isEdited: hasChanges, isValid: !isPendingChange }"
        (applyChanges)="applyChanges()"
      />
    </header>
    <ion-content>
      @if (allowList) {
        <app-toggle-block
          label="wired-port-allow-list.label-use-allow-list"
          descriptiveLabel="wired-port-allow-list.description-use-allow-list"
          [disabled]="isPendingChange || !!getAllowListDisableReason()"
          [disabledReason]="getAllowListDisableReason()"
          [readonly]="!canUpdate()"
          [formControl]="isAllowListEnabledControl"
        />
        @if (!isPendingChange && isAllowListEnabledControl.value) {
          @if (canShowAllowedClients) {
            <app-link-item-block
              label="wired-port-allow-list.link-show-allowed-clients-and-devices"
              (click)="goToAllowedClients()"
            />
          }
          @if (canShowRestrictedNetworkWarning) {
            <app-warning-row iconType="alert" text="wired-port-allow-list.restricted-network-warning" />
          }
        }
      }
    </ion-content>
  `,
})
export class PortAllowListPage {
  private readonly portAllowListService = inject(PortAllowListService);
  private readonly deviceDetailsDatasource = inject(DeviceDetailsDatasource);
  protected readonly canUpdate = injectPermission(ApiSitePermission.InventoryUpdateAll);
  private readonly translateService = inject(TranslateService);
  private readonly goTo = injectGoTo();
  private readonly logger = inject(Logger);
  protected readonly mainPage = injectMainPage(() => this.allowList);
  private readonly port = inject(PortManagementService).getPort()!;

  protected readonly isAllowListEnabledControl = new FormControl(!!this.allowList?.isAllowListEnabled, {
    nonNullable: true,
  });
  private isOnRestrictedNetwork = false;
  protected isPendingChange = false;

  constructor() {
    const wiredNetworkDatasource = inject(WiredNetworkDatasource);
    injectScreenVisibility().readOnce(
      () => wiredNetworkDatasource.getOnceRecent(),
      container => (this.isOnRestrictedNetwork = this.carriesRestrictedNetwork(container.getWiredNetworks())),
    );
  }

  protected get allowList() {
    return this.portAllowListService.allowList;
  }

  protected get hasChanges() {
    return this.isAllowListEnabledControl.value !== !!this.allowList?.isAllowListEnabled;
  }

  protected get canShowAllowedClients() {
    return !this.isOnRestrictedNetwork || !this.hasChanges || !!this.allowList?.isAllowListEnabled;
  }

  protected get canShowRestrictedNetworkWarning() {
    return this.hasChanges && this.isOnRestrictedNetwork;
  }

  protected getAllowListDisableReason(): string {
    const { allowListState, maxEntityAllowedAllowLists: maxEntityCount } = this.allowList ?? {};
    const isFull = allowListState === AllowListStateEnum.MAX_ENTITY_ALLOWED_ALLOW_LIST_REACHED;
    return isFull
      ? this.translateService.instant('wired-port-allow-list.max-allowed-allow-list', { maxEntityCount })
      : '';
  }

  protected goToAllowedClients() {
    this.goTo('port-allowed-clients-and-devices');
  }

  /** Saves the toggle. If the request fails, the toggle keeps the user's choice, so that it can be saved again. */
  protected applyChanges() {
    const copy = copyToEdit(this.portAllowListService.getDeviceDetails()!);
    copy.getAllowList(this.port)!.isAllowListEnabled = this.isAllowListEnabledControl.value;
    this.isPendingChange = true;
    this.deviceDetailsDatasource
      .update(copy)
      .pipe(finalize(() => (this.isPendingChange = false)))
      .subscribe({
        next: record => {
          const saved = record.getDeviceDetails().getAllowList(this.port);
          if (!saved) return;
          this.portAllowListService.allowList = saved;
          this.isAllowListEnabledControl.setValue(saved.isAllowListEnabled);
        },
        error: (error: unknown) =>
          this.logger.error(`Failed to save the allow list of a port: ${describeError(error)}`),
      });
  }

  /**
   * Whether exactly one of the port's networks has restricted access. The page then warns the user that an allow list
   * removes the restrictions on this port.
   */
  private carriesRestrictedNetwork(networks: WiredNetwork[]) {
    const { customMappingUntaggedWiredNetworkId, customMappingTaggedWiredNetworkIds } = this.port;
    const ids = new Set([customMappingUntaggedWiredNetworkId, ...customMappingTaggedWiredNetworkIds]);
    return networks.filter(({ id, isRestrictedAccess }) => isRestrictedAccess && ids.has(id)).length === 1;
  }
}
