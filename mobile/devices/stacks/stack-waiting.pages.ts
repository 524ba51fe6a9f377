import { Component, Directive, inject, OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { HttpConstants } from '@common/backend/http-constants';
import {
  endWithoutConnection,
  hasNoResponse,
  mayHaveSucceeded,
  recoverLostResponse,
} from '@common/backend/lost-response';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { OfflineError } from '@common/backend/offline-error';
import { UserSession } from '@common/backend/user-session';
import { isPresent } from '@common/core/comparators';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { CombinedInventory } from '@common/devices/combined-inventory';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackMemberRequest } from '@common/devices/device-stack-member-request';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslateService } from '@ngx-translate/core';
import { catchError, defer, first, firstValueFrom, map, Observable, tap, timeout, timer } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from '../actions/device-action-page-base';
import {
  ADD_STACK_DEVICE_WIZARD,
  AddStackDeviceService,
  CREATE_STACK_WIZARD,
  CreateStackService,
  StackWizard,
} from './stack-wizards';

/** Long enough to read the page, even if the server refuses the request immediately. */
const MIN_DISPLAY_MS = 2_000;

const TEMPLATE = `
  <header [id]="pageName + '-page-header'">
    <app-header [headerOptions]="{ headerTitleKey: title, hideBackButton: true }" />
  </header>
  <ion-content [id]="pageName + '-page-content'" class="ion-padding">
    <app-loading-spinner [message]="message" />
  </ion-content>
`;
const STYLES = `
  app-loading-spinner {
    display: flex;
    min-height: 100%;
    justify-content: center;
  }
`;

/**
 * Base class of the pages that create or extend a stack. They send the request, wait until the stack is complete and
 * open the next page. The request continues if the user leaves.
 */
@Directive()
abstract class StackWaitingPageBase extends DeviceActionPageBase implements OnInit {
  protected readonly deviceStackDatasource = inject(DeviceStackDatasource);
  protected readonly translateService = inject(TranslateService);
  protected readonly route = inject(ActivatedRoute);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly userSession = inject(UserSession);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();
  /** Opens the next page. Set when the request has finished. */
  private openNextPage?: () => unknown;
  private reportAfterLeaving?: () => void;

  abstract readonly pageName: string;
  abstract readonly title: string;
  abstract readonly message: string;
  protected abstract readonly failure: string;
  /** Texts for the log: `done` follows the ID of the stack, `failed` precedes the error. */
  protected abstract readonly logTexts: { done: string; failed: string };
  protected abstract readonly wizard: StackWizard;
  protected abstract readonly firstStep: string;

  protected abstract send(): Observable<DeviceStack>;
  /** Returns the stack if it is already complete. */
  protected abstract find(inventory: CombinedInventory): DeviceStack | undefined;
  protected abstract openResultPage(): void;

  ngOnInit() {
    // the selected switches are lost if the user reloads the page
    if (!this.wizard.devices.length) {
      void this.navController.navigateBack(['..', this.firstStep], { relativeTo: this.route });
      return;
    }
    this.screen.whileVisible(() => this.continueIfFinished());
    void this.run();
  }

  ionViewDidLeave() {
    this.reportAfterLeaving?.();
    this.reportAfterLeaving = undefined;
  }

  /**
   * Opens the next page if the request has finished. If the user later returns to this page, opens the device list
   * instead.
   */
  private continueIfFinished() {
    const { openNextPage } = this;
    if (openNextPage) this.openNextPage = this.goToInventory;
    openNextPage?.();
  }

  private async run() {
    const start = Date.now();
    const { current } = this.userSession;
    try {
      const stack = await firstValueFrom(this.request());
      this.wizard.mayBeDone = false;
      this.logger.info(`Stack ${stack.id} ${this.logTexts.done}`);
      this.capabilitiesService.forceRefresh();
      await firstValueFrom(this.inventoryService.combinedInventoryDatasource.getOnce()).catch(() => undefined);
      this.openNextPage = () => {
        this.inventoryService.setSelectedDeviceStack(stack);
        this.openResultPage();
      };
    } catch (error) {
      this.logger.error(`${this.logTexts.failed}: ${describeError(error)}`);
      await firstValueFrom(timer(Math.max(0, MIN_DISPLAY_MS - (Date.now() - start))));
      // the user has signed out in the meantime: don't show the error to the next user
      if (current !== this.userSession.current) return;
      // if the check after a lost response fails too, or the phone is offline at the next attempt, the stack may exist
      const isUnknown = hasNoResponse(error) || (this.wizard.mayBeDone && error instanceof OfflineError);
      const report = () =>
        this.notificationDisplayService.showNotification({
          severity: NotificationSeverityEnum.ERROR,
          messageKey: isUnknown ? 'global-common-errors.no-response' : this.failure,
          delayedHide: true,
        });
      // waits until the previous page is visible, so that the message is placed above the buttons of that page
      if (this.screen.isVisible) this.reportAfterLeaving = report;
      else report();
      this.openNextPage = () => void this.navController.pop();
    }
    if (this.screen.isVisible) this.continueIfFinished();
  }

  /**
   * Sends the request. If the response is lost, checks whether the stack is complete.
   *
   * If the check fails too, the user can try again. The new attempt starts with the check, because the server refuses
   * to create the same stack twice.
   */
  private request() {
    const request = defer(() => this.send()).pipe(
      tap({ error: (error: unknown) => (this.wizard.mayBeDone ||= mayHaveSucceeded(error)) }),
      recoverLostResponse(() => this.findCompleteStack().pipe(endWithoutConnection())),
    );
    return this.wizard.mayBeDone
      ? this.findCompleteStack().pipe(
          timeout(HttpConstants.REQUEST_SHORT_TIMEOUT_MS),
          catchError(() => request),
        )
      : request;
  }

  private findCompleteStack() {
    return this.inventoryService.combinedInventoryDatasource.getOnce({ isBackground: true, failsIfDenied: true }).pipe(
      map(inventory => this.find(inventory)),
      first(isPresent),
    );
  }
}

@Component({
  selector: 'app-create-stack-add',
  imports: [PAGE_PARTS, LoadingSpinnerComponent],
  providers: [CREATE_STACK_WIZARD],
  template: TEMPLATE,
  styles: STYLES,
})
export class CreateStackAddPage extends StackWaitingPageBase {
  private readonly createStackService = inject(CreateStackService);
  protected readonly wizard = this.createStackService;
  protected readonly firstStep = 'create-stack-search';
  readonly pageName = 'create-stack-add';
  readonly title = 'device-stack-create.title';
  readonly message: string = this.translateService.instant('device-stack-create.configuring-stack', {
    serialNumber: this.device.serialNumber,
  });
  protected readonly failure = 'device-stack-create.failed';
  private readonly macAddresses = [this.device, ...this.wizard.devices].map(({ macAddress }) => macAddress.getValue());
  protected readonly logTexts = {
    done: 'was created',
    failed: `Unable to create stack with the following\n  members: ${this.macAddresses.join()}`,
  };

  protected send() {
    return this.deviceStackDatasource.createStack(this.createStackService.getMembers(this.device));
  }

  protected find({ stacks }: CombinedInventory) {
    return stacks.find(({ memberList }) => memberList.some(({ deviceId }) => deviceId === this.device.id));
  }

  protected openResultPage() {
    void this.navController.navigateForward(['..', 'create-stack-added'], { relativeTo: this.route });
  }
}

@Component({
  selector: 'app-add-stack-device-add',
  imports: [PAGE_PARTS, LoadingSpinnerComponent],
  providers: [ADD_STACK_DEVICE_WIZARD],
  template: TEMPLATE,
  styles: STYLES,
})
export class AddStackDeviceAddPage extends StackWaitingPageBase {
  private readonly addStackDeviceService = inject(AddStackDeviceService);
  protected readonly wizard = this.addStackDeviceService;
  protected readonly firstStep = 'add-stack-device-search';
  readonly pageName = 'add-stack-device-add';
  readonly title = 'device-stack-add-device.title';
  readonly message = this.getMessage();
  protected readonly failure = 'device-stack-add-device.failed';
  protected readonly logTexts = { done: 'was extended', failed: 'Unable to extend stack' };

  protected send() {
    const members = this.addStackDeviceService.devices.map(
      ({ macAddress }) => new DeviceStackMemberRequest(macAddress),
    );
    return this.deviceStackDatasource.addMembers(this.deviceStack?.id ?? '', members);
  }

  protected find(inventory: CombinedInventory) {
    const stack = inventory.findStack(this.deviceStack?.id);
    return this.addStackDeviceService.devices.every(({ id }) =>
      stack?.memberList.some(({ deviceId }) => deviceId === id),
    )
      ? stack
      : undefined;
  }

  protected openResultPage() {
    void this.navController.navigateBack(this.inventoryPath);
  }

  private getMessage(): string {
    const [deviceName, deviceName2] = this.addStackDeviceService.devices.map(({ name }) => name);
    return this.translateService.instant(
      `device-stack-add-device.configuring-${deviceName2 ? 'members' : 'single-member'}`,
      { deviceName, deviceName2 },
    );
  }
}
