import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import type { WanConfig } from '@common/wan/wan-config';
import type { WanContainer } from '@common/wan/wan-container';
import type { WanStatus } from '@common/wan/wan-status';
import { ApiSitePermission } from '@common/wire/access';
import { askPopup } from '@mobile/blocks/ask-popup';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { DeletedElsewhere } from '@mobile/shell/deleted-elsewhere';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { WanConnectionComponent } from '../sections/wan-connection.component';
import { WanIdentificationComponent } from '../sections/wan-identification.component';
import { WanUplinkVlanComponent } from '../sections/wan-uplink-vlan.component';
import { WAN_EDITOR } from '../wan-editor';
import { WanEditorPageBase } from '../wan-editor-page-base';
import { WanPartLinkComponent } from '../wan-part-link.component';

/** The status and the settings of an internet connection. */
@Component({
  selector: 'app-wan-details',
  imports: [
    PAGE_PARTS,
    StaticFieldComponent,
    WanConnectionComponent,
    WanIdentificationComponent,
    WanPartLinkComponent,
    WanUplinkVlanComponent,
  ],
  providers: [WAN_EDITOR],
  templateUrl: './wan-details.page.html',
})
export class WanDetailsPage extends WanEditorPageBase {
  private readonly permissionsService = inject(PermissionsService);
  private readonly popoverController = inject(PopoverController);
  private readonly wanId = inject(ActivatedRoute).snapshot.parent?.paramMap.get('id') ?? '';
  private readonly menuItems = [
    {
      id: 'delete',
      label: this.translateService.instant('wans.details.delete.action') as string,
      onClick: () => void this.onDelete(),
    },
  ];

  /** The connection as last polled. */
  protected wan?: WanStatus;
  private readonly deletedElsewhere = new DeletedElsewhere();

  constructor() {
    super();
    injectScreenVisibility().read(this.wanDatasource, container => this.show(container));
  }

  protected get headerOptions(): HeaderOptions {
    const canShowOptions =
      !!this.wan?.capabilities.deletable &&
      this.permissionsService.has(ApiSitePermission.NetworkDeleteAll) &&
      !this.editForm?.readonly;
    return {
      headerTitleKey: 'wans.details.title',
      backButtonDefaultHref: this.backTo,
      hasAlertsButton: true,
      onDiscardChanges: () => void this.discardChanges(),
      moreMenuOptions: { canShowOptions, menuItems: this.menuItems },
    };
  }

  override getIpAssignmentDescription() {
    const description = super.getIpAssignmentDescription();
    const address = this.wan?.ipProperties?.ipAddress;
    const isUntouched = this.editForm?.stepConnectivityControls.ipAddressAssignment.pristine;
    return address?.isValid() && isUntouched ? `${description} - ${address.getCIDRAddressStr()}` : description;
  }

  protected saveChanges(wan: WanConfig) {
    void this.send({ request: this.edition.handleUpdate(this.wanDatasource.typedUpdate(wan)), name: wan.name });
  }

  protected async onDelete() {
    const entityName = this.editForm?.entityName ?? '';
    const content = {
      title: 'wans.details.delete.title',
      message: {
        textTemplate: 'wans.details.delete.message',
        replace: { entityName: { text: entityName, isEntityName: true } },
      },
      warningMessage: 'wans.details.delete.warning',
      confirmKey: 'wans.details.delete.title',
      isFinal: true,
    };
    if (await askPopup(this.popoverController, content)) await this.performDelete(entityName);
  }

  private async performDelete(entityName: string) {
    const request = this.edition.handleDelete(this.wanDatasource.delete({ id: this.wanId }));
    await this.send({ request, name: entityName, failure: 'network-overview.delete-failed' });
  }

  private show(container: WanContainer) {
    const wan = container.getEntity(this.wanId);
    this.deletedElsewhere.check({
      isListed: !!wan,
      name: this.wan?.name ?? '',
      hasChanges: !!this.edition.formGroup?.dirty,
      backTo: this.backTo,
    });
    if (!wan) return;
    this.wan = wan;
    if (this.edition.isInitialized) this.edition.resetFormGroupOnDataRefresh(wan);
    else this.initForm(container, wan);
  }
}
