import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { DeviceBase } from '@common/devices/device-base';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { BarcodeScannerService } from '@mobile/shell/barcode-scanner.service';
import { BleService } from '@mobile/shell/ble.service';
import { KeyboardService } from '@mobile/shell/keyboard.service';
import { PlatformService } from '@mobile/shell/platform.service';
import { TranslatePipe } from '@ngx-translate/core';

import { CreateSiteContentComponent } from '../wizard/create-site-content.component';
import { MobileStepBaseService } from '../wizard/mobile-step-base.service';

/** Searches for a device by its serial number, which the user types or scans, or over Bluetooth. */
@Component({
  selector: 'app-search-devices',
  imports: [ButtonSquareComponent, CreateSiteContentComponent, InputFieldComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    @if (stepBaseService.addDevicesForm; as form) {
      <app-create-site-content
        contentTitle="add-devices.setup-manual.title"
        [pageName]="pageName()"
        [contentDescription]="description()"
        [isPageValid]="form.formGroup.controls.stepSetupFormGroup.valid"
        [onContinue]="searchBySerialNumber"
      >
        <ng-container create-site-content-body>
          @if (form.stepSetupControls.serialNumber; as serialNumber) {
            <app-input-field
              [id]="pageName() + '-page-serial-input-field'"
              label="add-new-devices.manual.edit-serial"
              [formControl]="serialNumber"
              [isCode]="true"
              [maxCount]="maxLength"
              [errorMsg]="getErrorStr(serialNumber.errors) | translate"
              (focusIn)="$event && searchBySerialNumber()"
            />
          }
        </ng-container>
        <ng-container create-site-content-footer>
          @if (isPhone && !keyboardShown()) {
            <app-button-square
              iconClass="qv-scan"
              title="add-new-devices.scan-link"
              [id]="pageName() + '-page-barcode-search'"
              (buttonClick)="scanBarcode()"
            />
            <app-button-square
              iconClass="qv-bluetooth"
              title="add-new-devices.automatic-search-link"
              [id]="pageName() + '-page-automatic-search'"
              [ignoresDoubleTap]="true"
              (buttonClick)="onAutomaticSearch()"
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
export class SearchDevicesComponent {
  protected readonly stepBaseService = inject(MobileStepBaseService);
  private readonly barcodeScannerService = inject(BarcodeScannerService);
  private readonly bluetoothService = inject(BleService);

  readonly pageName = input.required<string>();
  readonly siteName = input('');

  /** Whether the user can scan a serial number or search over Bluetooth. Browsers don't support this. */
  protected readonly isPhone = !inject(PlatformService).isMobileOnBrowser;
  /** While the keyboard is open, the search buttons are hidden, to make room for the field. */
  protected readonly keyboardShown = toSignal(inject(KeyboardService).keyboardShown);
  protected readonly maxLength = DeviceBase.MAC_ADDRESS_MAX_LENGTH;
  protected readonly getErrorStr = CustomValidators.getErrorStr;
  protected readonly description = computed(() => ({
    textTemplate: 'add-devices.setup-manual.description',
    replace: { entityName: { text: this.siteName(), isEntityName: true } },
  }));

  /** Cancels an automatic search that still waits for Bluetooth. */
  protected readonly searchBySerialNumber = () => {
    this.bluetoothService.isAutomaticSearchRequested = false;
    return Promise.resolve(true);
  };

  protected async scanBarcode() {
    void this.searchBySerialNumber();
    const text = await this.barcodeScannerService.startScan();
    const serialNumber = this.stepBaseService.addDevicesForm?.stepSetupControls.serialNumber;
    if (!text || !serialNumber) return;
    serialNumber.setValue(text);
    serialNumber.markAsDirty();
  }

  protected async onAutomaticSearch() {
    this.bluetoothService.isAutomaticSearchRequested = true;
    await this.stepBaseService.nextStep();
  }
}
