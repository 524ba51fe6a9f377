import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CombinedInventoryDatasource } from '@common/devices/combined-inventory.datasource';
import type { Site } from '@common/sites/site';
import { NavController } from '@ionic/angular/nav-controller';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { CheckboxBlockComponent } from '@mobile/blocks/fields/checkbox-block.component';
import { showPopup } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { first } from 'rxjs';

import { WIZARD } from '../wizard/shared-by-wizard';
import { AssistantFrameComponent } from './assistant-frame.component';
import { ExtendNetworkService } from './extend-network.service';

/** Explains how to prepare new devices, and starts the search for them. */
@Component({
  selector: 'app-extend-network',
  imports: [AssistantFrameComponent, ButtonSquareComponent, CheckboxBlockComponent, FormsModule, TranslatePipe],
  providers: [WIZARD],
  template: `
    <app-assistant-frame
      pageName="extend-network"
      header="extend-network.header"
      icon="qv-intranet"
      [lines]="'extend-network.text' | translate"
    >
      @if (extendNetworkService.addDevicesForm; as form) {
        @if (form.stepSetupControls.shouldExtendOutdoor; as shouldExtendOutdoor) {
          <app-checkbox-block
            label="extend-network.outdoor-mesh-toggle"
            [ngModel]="shouldExtendOutdoor.value"
            (ngModelChange)="shouldExtendOutdoor.setValue($event); onOutdoorChange($event)"
          />
        }
        <app-button-square
          type="primary"
          id="extend-network-search-button"
          title="extend-network.button-search"
          (buttonClick)="search()"
        />
        <app-button-square
          id="extend-network-show-me-button"
          title="extend-network.button-show-me"
          (buttonClick)="showAssistant()"
        />
      }
    </app-assistant-frame>
  `,
})
export class ExtendNetworkPage {
  protected readonly extendNetworkService = inject(ExtendNetworkService);
  private readonly selectedSiteService = inject<SelectedSiteService<Site>>(SelectedSiteService);
  private readonly popoverController = inject(PopoverController);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly url = this.router.url;
  private wasOutdoorMeshWarningShown = false;

  constructor() {
    // polls instead of sending a single request: if a request fails, the next poll tries again
    inject(CombinedInventoryDatasource)
      .getPeriodicallyNonNull()
      .pipe(first(), takeUntilDestroyed())
      .subscribe(combined =>
        this.extendNetworkService.initialize(
          combined.getSortedDeviceEntities(),
          this.selectedSiteService.getSelected()!,
        ),
      );
  }

  ionViewWillEnter() {
    this.extendNetworkService.startAgain();
  }

  protected search() {
    // the second tap of a double tap can arrive after the next page has opened, and would skip that page
    if (this.url === this.router.url) void this.extendNetworkService.nextStep();
  }

  protected showAssistant() {
    void this.navController.navigateForward(`${this.extendNetworkService.baseUrl}/extend-network-assistance`);
  }

  protected onOutdoorChange(isChosen: boolean) {
    if (!isChosen || this.wasOutdoorMeshWarningShown) return;
    void showPopup(this.popoverController, {
      message: 'extend-network.outdoor-mesh-warning',
      buttonItems: [
        {
          id: 'mesh-warning-acknowledge',
          text: 'popup-confirm.button-ok',
          handler: () => (this.wasOutdoorMeshWarningShown = true),
        },
      ],
    });
  }
}
