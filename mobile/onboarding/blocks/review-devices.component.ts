import { Component, computed, inject, input, OnInit, Type } from '@angular/core';
import type { CountryEnum } from '@common/core/country-enum';
import { CustomValidators } from '@common/core/custom-validators';
import { DeviceAddMethodEnum } from '@common/onboarding/step-names';
import { WorkflowTypeEnum } from '@common/onboarding/workflow-steps';
import { NavController } from '@ionic/angular/nav-controller';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import type { PopupButtonItem } from '@mobile/blocks/popups.component';
import { TextWithLinksComponent } from '@mobile/blocks/text-with-links.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { CreateSiteContentComponent } from '../wizard/create-site-content.component';
import { DetectedDeviceListComponent } from './detected-device-list.component';
import { DetectedDevicePollingBase, ScanTypeEnum, searchTextFor } from './detected-device-polling-base';
import { DeviceAdditionWarningsPopoverComponent } from './device-addition-warnings-popover.component';
import { OperationModePopoverComponent } from './operation-mode-popover.component';
import { SearchStatusComponent } from './search-status.component';
import { SearchingComponent } from './searching.component';

/** The devices found so far, and whether they can be added. The search continues while the page is open. */
@Component({
  selector: 'app-review-devices',
  imports: [
    ButtonSquareComponent,
    CreateSiteContentComponent,
    DetectedDeviceListComponent,
    SearchStatusComponent,
    SearchingComponent,
    TextWithLinksComponent,
    TranslatePipe,
    WarningRowComponent,
  ],
  template: `
    @if (editForm; as form) {
      <app-create-site-content
        contentTitle="add-devices.search.title"
        continueButtonText="create-site.add-devices.label-tile-add"
        [pageName]="pageName()"
        [contentDescription]="description()"
        [isPageValid]="form.formGroup.valid"
        [isLast]="isLast"
        [onContinue]="onContinue"
      >
        <div create-site-content-body aria-live="polite">
          @if (deviceList.length) {
            <app-detected-device-list [id]="pageName() + '-device-list'" [devices]="deviceList" />
          } @else {
            @if (deviceTimeoutBanner; as banner) {
              <app-warning-row [options]="banner" />
            }
            <app-searching [text]="getFormattedEmptySearch()" />
          }
        </div>
        <ng-container create-site-content-footer>
          <app-search-status [isSearching]="deviceList.length > 0" [message]="getDevicesErrorMessage()" />
          @if (!deviceList.length && form.stepSetupControls.addDeviceSearchType.value === manual) {
            <p class="under-heading">
              <app-text-with-links
                linkIdPrefix="add-new-devices"
                [text]="'add-new-devices.text-add-manually' | translate"
                [links]="[alternativeLink]"
              />
            </p>
          }
          @if (isLast) {
            <app-button-square
              title="extend-devices-list.button-missing-device"
              [id]="pageName() + '-device-not-found-button'"
              [attr.data-testid]="pageName() + '-device-not-found-button'"
              (buttonClick)="showDeviceNotFoundHelp()"
            />
          }
        </ng-container>
      </app-create-site-content>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ReviewDevicesComponent extends DetectedDevicePollingBase implements OnInit {
  private readonly popoverController = inject(PopoverController);
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);

  readonly pageName = input.required<string>();
  readonly siteName = input('');
  readonly country = input<CountryEnum>();
  readonly clonedSiteId = input<string>();

  protected readonly manual = DeviceAddMethodEnum.MANUAL;
  /** Whether this is the last step. For a new site, a summary follows. */
  protected readonly isLast = this.stepBaseService.currentWorkFlowType === WorkflowTypeEnum.ExtendNetwork;
  protected readonly description = computed(() => ({
    textTemplate: 'add-devices.search.description',
    replace: { entityName: { text: this.siteName(), isEntityName: true } },
  }));
  protected readonly alternativeLink = {
    id: 'link-add-manually',
    text: this.translateService.instant('add-new-devices.link-add-manually') as string,
    onclick: () => {
      this.stopPolling();
      void this.stepBaseService.onAlternateMethodClick();
    },
  };

  ngOnInit() {
    this.bluetoothService.initDevices();
    // discard the results of an earlier search
    this.editForm?.stepSearchControls.devices.setValue([]);
    const searchType = this.editForm?.stepSetupControls.addDeviceSearchType;
    if (this.bluetoothService.isBleScanningAllowed() && this.bluetoothService.isAutomaticSearchRequested) {
      this.bluetoothService.isAutomaticSearchRequested = false;
      this.currentScanType = ScanTypeEnum.BLE;
      searchType?.setValue(DeviceAddMethodEnum.BLE);
    } else if (searchType?.value === DeviceAddMethodEnum.AUTOMATIC) this.currentScanType = ScanTypeEnum.QVDP;
    else searchType?.setValue(DeviceAddMethodEnum.MANUAL);
  }

  startPoll() {
    this.startPolling(this.country(), this.clonedSiteId());
  }

  protected getFormattedEmptySearch() {
    if (this.currentScanType === ScanTypeEnum.QVDP) return 'extend-network.empty-internal-search';
    if (this.currentScanType === ScanTypeEnum.BLE) return 'add-new-devices.text-searching';
    return searchTextFor(this.editForm?.stepSetupControls.serialNumber?.value ?? '');
  }

  protected getDevicesErrorMessage(): string {
    if (this.hasDeviceWarningErrorMessage) return this.translateService.instant('add-devices.search.review-error');
    const form = this.editForm;
    return form?.stepSearchControls.devices.hasError(CustomValidators.Errors.maxlength)
      ? this.translateService.instant('add-devices.search.error.MAX_LENGTH_LIST', { max: form.maxDevicesNumber })
      : '';
  }

  protected showDeviceNotFoundHelp() {
    void this.navController.navigateForward('/help/help-lights');
  }

  /**
   * Asks whether the only device of a new site will be its router. Asks for confirmation if a gateway would change the
   * settings of the site. Returns `false` if the user cancels, or if the search results have changed in the meantime
   * and the user has to review them again.
   */
  protected readonly onContinue = async (): Promise<boolean> => {
    const addDevicesForm = this.editForm;
    const proposed = addDevicesForm?.stepSearchControls.gateway?.value;
    if (proposed) {
      const choice = { isGateway: false };
      if ((await this.ask(OperationModePopoverComponent, { addDevicesForm, choice })) !== 'button-continue')
        return false;
      const { gateway } = addDevicesForm.stepSearchControls;
      if (gateway?.value?.id !== proposed.id) return false;
      if (!choice.isGateway) gateway.setValue(undefined);
      return addDevicesForm.formGroup.valid;
    }
    const device = this.deviceList.find(({ capabilities }) => capabilities.has.advancedGateway);
    if (!device?.additionWarningMap.size) return true;
    const isConfirmed =
      (await this.ask(DeviceAdditionWarningsPopoverComponent, { config: { siteName: this.siteName(), device } })) ===
      'button-add';
    return isConfirmed && this.deviceList.some(({ id }) => id === device.id) && !!addDevicesForm?.formGroup.valid;
  };

  private async ask(component: Type<unknown>, componentProps: object) {
    const popover = await this.popoverController.create({
      component,
      componentProps: componentProps as Record<string, unknown>,
      cssClass: 'centered-popover',
    });
    await popover.present();
    return (await popover.onWillDismiss<PopupButtonItem>()).data?.id;
  }
}
