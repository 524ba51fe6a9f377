import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { defaultEntityLabel } from '@common/core/texts';
import { BridgePriorityEnum } from '@common/devices/bridge-priority-enum';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { SpanningTree, SpanningTreeDevice } from '@common/devices/spanning-tree';
import { SpanningTreeDatasource } from '@common/devices/spanning-tree.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { TranslateService } from '@ngx-translate/core';
import { finalize, map } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

const TEXTS = 'loop-protection.bridge-priority';

/** The bridge priorities, which decide which switch becomes the root of the spanning tree. */
@Component({
  selector: 'app-bridge-priority',
  imports: [PAGE_PARTS, FormsModule, SelectBlockComponent],
  template: `
    <header id="bridge-priority-page-header"><app-header [headerOptions]="getHeaderOptions()" /></header>
    <ion-content id="bridge-priority-page-content">
      @if (spanningTree; as tree) {
        <app-select-block
          id="loop-protection-bridge-base-priority"
          class="ion-padding-horizontal"
          label="loop-protection.bridge-priority.base-priority-label"
          [items]="items"
          [readonly]="!canUpdate()"
          [ngModel]="basePriority.value"
          (valueChange)="basePriority.change($event)"
        />
        @for (group of groups; track group.priority) {
          <app-section-separator [text]="'loop-protection.bridge-priority.bridge-priority-label' | translate: group">
            <ul role="list" class="rows">
              @for (device of group.devices; track device.id) {
                <li>
                  <div class="link-row">
                    <i aria-hidden="true" [class]="device.type?.getIcon()"></i>
                    <div>
                      {{ getName(device) }}
                      @if (device.id === tree.rootBridgeId) {
                        <p class="description-grayed">
                          {{ 'loop-protection.bridge-priority.root-bridge-label' | translate }}
                        </p>
                      }
                    </div>
                  </div>
                </li>
              }
            </ul>
          </app-section-separator>
        }
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class BridgePriorityPage {
  private readonly spanningTreeDatasource = inject(SpanningTreeDatasource);
  private readonly translateService = inject(TranslateService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();
  protected readonly canUpdate = injectPermission(ApiSitePermission.SpanningTreeUpdateAll);
  private readonly canRecalculate = injectPermission(ApiSitePermission.SpanningTreeExecuteComputeDevicesBridgePriority);

  private readonly backButtonDefaultHref = injectSitePath('inventory', 'loop-protection');
  protected readonly items = BridgePriorityEnum.members.map(member => {
    const text = member.getStr();
    return {
      value: member,
      label: member === BridgePriorityEnum.PRIORITY_32768 ? defaultEntityLabel(this.translateService, text) : text,
    };
  });
  protected spanningTree?: SpanningTree;
  /**
   * The copy that the user edits. During a save, polled responses don't replace the copy, because they may still
   * contain the old value.
   */
  private edited?: SpanningTree;
  private isSaving = false;
  protected readonly basePriority = new SaveOnChange<BridgePriorityEnum>(priority => this.save(priority), {
    reload: () =>
      this.spanningTreeDatasource.getOnce().pipe(map(({ spanningTree }) => spanningTree.stpBaseBridgePriority)),
  });
  protected groups: { priority: number; devices: SpanningTreeDevice[] }[] = [];
  private headerOptions?: HeaderOptions;
  protected readonly loadState = injectScreenVisibility().read(this.spanningTreeDatasource, ({ spanningTree }) =>
    this.show(spanningTree),
  );

  protected getName({ name, stackName, stackRole }: SpanningTreeDevice) {
    return InventoryFormatterService.formatMemberStackRoleName(this.translateService, name, stackName, stackRole);
  }

  /** The template calls this on every change detection, because the permission may arrive after the page has opened. */
  protected getHeaderOptions() {
    const canRecalculate = this.canRecalculate();
    if (this.headerOptions?.moreMenuOptions?.canShowOptions === canRecalculate) return this.headerOptions;
    const item = {
      id: 'recalculate',
      label: this.translateService.instant(`${TEXTS}.recalculate-bridge-priority-action`) as string,
      onClick: () => this.recalculate(),
    };
    const moreMenuOptions = { canShowOptions: canRecalculate, menuItems: [item] };
    return (this.headerOptions = {
      headerTitleKey: `${TEXTS}.title`,
      backButtonDefaultHref: this.backButtonDefaultHref,
      hasAlertsButton: true,
      moreMenuOptions,
    });
  }

  private save(priority: BridgePriorityEnum) {
    this.edited!.stpBaseBridgePriority = priority;
    this.isSaving = true;
    return this.spanningTreeDatasource.update(this.edited, { siteId: this.siteId }).pipe(
      map(() => undefined),
      finalize(() => {
        this.isSaving = false;
        this.spanningTreeDatasource.forceRefresh(false);
      }),
    );
  }

  private recalculate() {
    this.spanningTreeDatasource
      .computeDevicesBridgePriority()
      .subscribe({ next: () => this.spanningTreeDatasource.forceRefresh(false), error: () => undefined });
  }

  private show(spanningTree: SpanningTree) {
    this.spanningTree = spanningTree;
    if (!this.isSaving) this.edited = copyToEdit(spanningTree);
    this.basePriority.stored = spanningTree.stpBaseBridgePriority;
    this.groups = [...spanningTree.devicePriorityMap]
      .map(([priority, devices]) => ({ priority, devices }))
      .sort((a, b) => a.priority - b.priority);
  }
}
