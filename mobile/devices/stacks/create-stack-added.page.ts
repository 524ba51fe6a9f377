import { Component, OnInit } from '@angular/core';
import { PastilleColorStyleEnum, PastilleComponent } from '@mobile/blocks/pastille.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from '../actions/device-action-page-base';

/** Last step of creating a stack. */
@Component({
  selector: 'app-create-stack-added',
  imports: [PAGE_PARTS, PastilleComponent],
  styleUrl: '../actions/actions.scss',
  template: `
    <header id="create-stack-added-page-header">
      <app-header
        [headerOptions]="{ headerTitleKey: 'device-stack-create.title', hideBackButton: true, hasAlertsButton: true }"
      />
    </header>
    <ion-content id="create-stack-added-page-content">
      <app-pastille icon="qv-switch-stacking-found" [colorStyle]="pastilleStyle" />
      @if (stack) {
        <p>{{ 'device-stack-create-added.text' | translate: { stackName: stack.name } }}</p>
      }
    </ion-content>
    <footer>
      <app-button-square
        id="extend-device-added-finish-button"
        title="device-stack-create-added.button-finish"
        (buttonClick)="finish()"
      />
      <app-button-square
        id="extend-device-button-name"
        type="primary"
        title="device-stack-create-added.button-name"
        (buttonClick)="nameStack()"
      />
    </footer>
  `,
})
export class CreateStackAddedPage extends DeviceActionPageBase implements OnInit {
  protected readonly pastilleStyle = PastilleColorStyleEnum.LIGHT_THEME;
  protected readonly stack = this.inventoryService.getCurrentDeviceStack();

  ngOnInit() {
    // the new stack is unknown if the user has reloaded the page
    if (!this.stack) void this.goToInventory();
  }

  protected async nameStack() {
    await this.navController.navigateRoot(this.inventoryPath);
    if (this.stack)
      await this.navController.navigateForward(
        this.inventoryNavigationService.getDeviceStackDetailsPath(this.stack.id),
        { state: { selectDeviceName: true } },
      );
  }

  protected finish() {
    void this.navController.navigateRoot(this.inventoryPath, { animated: true, animationDirection: 'forward' });
  }
}
