import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { ApiSitePermission } from '@common/wire/access';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from './device-action-page-base';

/** Enables or disables jumbo frames, on a switch or a whole stack. */
@Component({
  selector: 'app-jumbo-frame',
  imports: [PAGE_PARTS, FormsModule, ToggleBlockComponent],
  template: `
    <header id="jumbo-frame-page-header">
      <app-header
        [headerOptions]="header"
        [editionStatus]="{ isEdited: isEnabled !== wasEnabled, isValid: true }"
        (applyChanges)="save()"
      />
    </header>
    <ion-content id="jumbo-frame-page-content">
      @if (canUpdate()) {
        <app-warning-row
          [text]="
            deviceStack
              ? 'device-details.single-change-stack-reboot-warning'
              : 'device-details.single-change-reboot-warning'
          "
        />
      }
      <app-toggle-block
        id="jumbo-frame-toggle"
        label="device-details.jumbo-frame.jumbo-frame-label"
        descriptiveLabel="device-details.jumbo-frame.jumbo-frame-description"
        [readonly]="!canUpdate()"
        [(ngModel)]="isEnabled"
      />
    </ion-content>
  `,
})
export class JumboFramePage extends DeviceActionPageBase {
  protected readonly header = this.getHeader('device-details.jumbo-frame.title');
  protected readonly entity = this.deviceStack ?? this.device;
  /** Copied when the page was opened, because polling updates `entity`. */
  private readonly edited = copyToEdit(this.entity);
  protected readonly wasEnabled = this.entity.config.isJumboFrameEnabled;
  protected isEnabled = this.wasEnabled;

  protected canUpdate() {
    return this.permissionsService.has(
      this.deviceStack ? ApiSitePermission.DeviceStacksUpdateAll : ApiSitePermission.InventoryUpdateAll,
    );
  }

  protected save() {
    const { entity, edited, isEnabled } = this;
    edited.config.isJumboFrameEnabled = isEnabled;
    void this.submitAction({
      request: this.inventoryService.combinedInventoryDatasource.update(edited),
      name: entity.name,
      failure: 'device-details.not-saved',
      backTo: this.detailsPath,
    });
  }
}
