import { Component, inject, OnDestroy } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { CompatibilitySeverityEnum } from '@common/access/compatibility-severity-enum';
import { CustomValidators } from '@common/core/custom-validators';
import { Logger } from '@common/core/logger';
import { DeviceBase } from '@common/devices/device-base';
import type { ReplaceDeviceInfo, ReplacementCandidate } from '@common/devices/replace-device-info';
import { ReplaceDeviceDatasource } from '@common/devices/replace-device.datasource';
import { ExtendNetworkSettings } from '@common/networks/extend-network-settings';
import { ExtendNetworkDatasource } from '@common/networks/extend-network.datasource';
import { AddDevicesForm } from '@common/onboarding/add-devices-form';
import { PotentialDevice } from '@common/onboarding/potential-device';
import { REPLACE_ADD_NEW_DEVICE } from '@common/onboarding/step-names';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { NavController } from '@ionic/angular/nav-controller';
import { askPopup } from '@mobile/blocks/ask-popup';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { TextWithLinksComponent } from '@mobile/blocks/text-with-links.component';
import { PhoneScreen } from '@mobile/native/phone-screen';
import { BarcodeScannerService } from '@mobile/shell/barcode-scanner.service';
import { BleService } from '@mobile/shell/ble.service';
import { KeyboardService } from '@mobile/shell/keyboard.service';
import { PlatformService } from '@mobile/shell/platform.service';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { InventoryService } from '@mobile/site/inventory.service';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, map, Observable, of, Subscription, switchMap } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DetectedDeviceItemComponent } from '../blocks/detected-device-item.component';
import { DetectedDeviceListComponent } from '../blocks/detected-device-list.component';
import { ScanTypeEnum, searchTextFor } from '../blocks/detected-device-polling-base';
import { SearchStatusComponent } from '../blocks/search-status.component';
import { SearchingComponent } from '../blocks/searching.component';
import { CreateSiteHeaderComponent } from '../wizard/create-site-header.component';
import { MobileStepBaseService } from '../wizard/mobile-step-base.service';
import { WIZARD } from '../wizard/shared-by-wizard';
import { ReplaceDeviceStepEnum, ReplaceDeviceStepService } from './replace-device-step.service';

enum SearchState {
  /** The user enters the serial number of the new device. */
  Manual,
  /** Nothing has been found yet. */
  Searching,
  Found,
}

/**
 * Searches for the new device, asks the server whether it is compatible with the old one, and lets the user select it.
 */
@Component({
  selector: 'app-replace-add-new-device',
  imports: [
    PAGE_PARTS,
    CreateSiteHeaderComponent,
    DetectedDeviceItemComponent,
    DetectedDeviceListComponent,
    InputFieldComponent,
    IonRadio,
    IonRadioGroup,
    ReactiveFormsModule,
    SearchStatusComponent,
    SearchingComponent,
    TextWithLinksComponent,
  ],
  providers: [WIZARD],
  templateUrl: './replace-add-new-device.page.html',
})
export class ReplaceAddNewDevicePage implements OnDestroy {
  protected readonly steps = inject(MobileStepBaseService) as ReplaceDeviceStepService;
  private readonly replaceDeviceDatasource = inject(ReplaceDeviceDatasource);
  private readonly extendNetworkDatasource = inject(ExtendNetworkDatasource);
  private readonly inventoryService = inject(InventoryService);
  private readonly bluetoothService = inject(BleService);
  private readonly barcodeScannerService = inject(BarcodeScannerService);
  private readonly phoneScreen = inject(PhoneScreen);
  private readonly popoverController = inject(PopoverController);
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();

  private readonly oldDevice = this.steps.cacheData.oldDevice;
  private readonly texts = this.steps.isGateway ? 'replace-gateway' : 'replace-device';
  protected readonly isPhone = !inject(PlatformService).isMobileOnBrowser;
  /** While the keyboard is open, the search buttons are hidden, to make room for the field. */
  protected readonly keyboardShown = toSignal(inject(KeyboardService).keyboardShown);
  protected readonly isFoundByBluetooth = !!this.oldDevice?.capabilities.has.discoverableThroughBle;
  protected readonly searchStates = SearchState;
  protected readonly maxLength = DeviceBase.MAC_ADDRESS_MAX_LENGTH;
  protected readonly getErrorStr = CustomValidators.getErrorStr;
  protected readonly serialNumberFormControl = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, AddDevicesForm.validateIdentifier],
  });
  protected readonly alternativeLink = {
    id: 'link-add-manually',
    text: this.translateService.instant('add-new-devices.link-add-manually') as string,
    onclick: () => this.enterManually(),
  };

  protected state = SearchState.Manual;
  protected isScanning = false;
  protected scanType = ScanTypeEnum.Manual;
  protected candidates: ReplacementCandidate[] = [];
  protected selectedMacAddress = '';
  protected topMessage = '';
  protected bottomMessage = '';
  protected errorMessage = '';
  private search = new Subscription();

  ionViewWillEnter() {
    this.steps.setCurrentStep(REPLACE_ADD_NEW_DEVICE);
    if (this.inventoryService.getDeviceContainer()?.deviceUpCount)
      this.searchAutomatically(ScanTypeEnum.QVDP, this.pollSite());
    else if (
      this.isFoundByBluetooth &&
      this.bluetoothService.isBleScanningAllowed() &&
      this.bluetoothService.isAutomaticSearchRequested
    )
      this.searchByBluetooth();
    else this.enterManually();
  }

  ionViewWillLeave() {
    this.endSearch();
  }

  /** Ionic doesn't call `ionViewWillLeave` if the user leaves the whole site, for example by tapping a notification. */
  ngOnDestroy() {
    this.endSearch();
  }

  protected get isTyped() {
    return this.scanType === ScanTypeEnum.Manual;
  }

  protected get deviceList() {
    return this.candidates.map(({ device }) => device);
  }

  protected get heading(): string {
    const isSearching = this.state === SearchState.Searching && !this.steps.isGateway;
    return this.translateService.instant(isSearching ? 'add-new-devices.header-find' : `${this.texts}.header`, {
      deviceName: this.steps.cacheData.oldDeviceName,
    });
  }

  protected get searchText() {
    return this.isTyped ? searchTextFor(this.serialNumberFormControl.value) : 'add-new-devices.text-searching';
  }

  protected enterManually() {
    this.endSearch();
    this.forget();
    this.bluetoothService.isAutomaticSearchRequested = false;
    this.bluetoothService.initDevices();
    this.state = SearchState.Manual;
    this.scanType = ScanTypeEnum.Manual;
    this.isScanning = false;
    this.topMessage = `${this.texts}.manual.text`;
  }

  protected searchTyped() {
    this.enterManually();
    const device = PotentialDevice.fromIdentifier(this.serialNumberFormControl.value);
    this.isScanning = true;
    this.topMessage = 'replace-device.search.description';
    this.startSearch(device ? this.checkCompatibility([device]) : EMPTY);
  }

  protected async scanBarcode() {
    this.enterManually();
    const text = await this.barcodeScannerService.startScan();
    if (!text || this.state !== SearchState.Manual) return;
    this.serialNumberFormControl.setValue(text);
    this.serialNumberFormControl.markAsDirty();
    if (this.serialNumberFormControl.valid) this.searchTyped();
  }

  /**
   * Searches over Bluetooth. If this isn't permitted yet, first opens the steps that ask for the permission and then
   * return to this page.
   */
  protected async onAutomaticSearch() {
    this.bluetoothService.isAutomaticSearchRequested = true;
    const isAllowed = await this.bluetoothService.isBluetoothAllowed();
    // Bluetooth can take seconds to start: the user may have left the page or entered a serial number meanwhile
    if (!this.screen.isVisible || !this.bluetoothService.isAutomaticSearchRequested) return;
    if (isAllowed) this.searchByBluetooth();
    else await this.steps.nextStep();
  }

  protected cancelSearch() {
    if (this.scanType === ScanTypeEnum.QVDP) return void this.steps.goToFirstStep();
    this.enterManually();
    this.logger.debug('Bluetooth LE scan interrupted');
  }

  protected showHelp() {
    void this.navController.navigateForward('/help/help-lights');
  }

  protected select(macAddress: string) {
    this.selectedMacAddress = macAddress;
    this.check();
  }

  protected async replace() {
    const candidate = this.candidates.find(({ device }) => device.macAddress.isSame(this.selectedMacAddress));
    if (!candidate) return;
    const question = {
      title: 'replace-device.popup-confirm.title',
      message: 'replace-device.popup-confirm.message',
      confirmKey: 'popup-confirm.button-ok',
    };
    const { deviceCompatibilities, compatibilitySeverity } = candidate;
    // a limitation that this version doesn't know is read as compatible: only the severity of the candidate reveals it
    const severities = [compatibilitySeverity, ...deviceCompatibilities.map(one => one.getSeverity())];
    const isLimited = severities.some(severity => severity !== CompatibilitySeverityEnum.COMPATIBLE);
    if (deviceCompatibilities.length && isLimited && !(await askPopup(this.popoverController, question))) return;
    this.steps.cacheData.device = candidate.device;
    await this.steps.goToStep(ReplaceDeviceStepEnum.REPLACE_DEVICE_CONFIGURATION);
  }

  private searchByBluetooth() {
    this.bluetoothService.isAutomaticSearchRequested = false;
    const found = this.bluetoothService.scanUntilUsable(
      devices => (devices.length ? this.checkCompatibility(devices) : EMPTY),
      info => info.getCompatibleAvailableDevices(this.steps.isGateway).length > 0,
    );
    this.searchAutomatically(ScanTypeEnum.BLE, found);
  }

  private searchAutomatically(scanType: ScanTypeEnum, source: Observable<ReplaceDeviceInfo>) {
    this.forget();
    this.state = SearchState.Searching;
    this.scanType = scanType;
    this.isScanning = true;
    this.topMessage = this.steps.isGateway ? 'replace-gateway.header-searching' : '';
    void this.phoneScreen.keepAwake();
    this.startSearch(source);
  }

  /**
   * Polls the server for new devices that the devices of the site have found. New access points are only found if
   * "extend network" is enabled for the site, so this enables it first. New gateways are found without it.
   */
  private pollSite(): Observable<ReplaceDeviceInfo> {
    const { oldDevice } = this;
    if (!oldDevice) return EMPTY;
    return this.replaceDeviceDatasource.getPeriodicallyNonNullByDeviceId(oldDevice.id).pipe(
      map(({ replaceDevice }) => replaceDevice),
      switchMap(info => {
        if (this.steps.isGateway || !info.shouldEnableExtendNetwork(oldDevice)) return of(info);
        const settings = new ExtendNetworkSettings({ extendNetworkEnabled: true });
        // ignores errors: the next poll tries again
        return this.extendNetworkDatasource.update(settings).pipe(
          map(() => info),
          catchError(() => of(info)),
        );
      }),
    );
  }

  private checkCompatibility(devices: PotentialDevice[]): Observable<ReplaceDeviceInfo> {
    return this.replaceDeviceDatasource
      .detectPotentialDevicesPeriodically(this.oldDevice?.id ?? '', devices)
      .pipe(map(({ replaceDevice }) => replaceDevice));
  }

  private startSearch(source: Observable<ReplaceDeviceInfo>) {
    this.search.unsubscribe();
    this.search = source.subscribe(info => this.showResults(info));
  }

  private showResults(info: ReplaceDeviceInfo) {
    this.candidates = this.isTyped ? this.findTyped(info) : info.getCompatibleAvailableDevices(this.steps.isGateway);
    if (!this.isTyped && !this.candidates.length) {
      if (this.state === SearchState.Found) this.state = SearchState.Searching;
      this.errorMessage = this.bottomMessage = '';
      return;
    }
    const isStillThere = this.candidates.some(({ device }) => device.macAddress.isSame(this.selectedMacAddress));
    if (!isStillThere) this.selectedMacAddress = this.candidates[0]?.device.macAddress.getValue() ?? '';
    this.state = SearchState.Found;
    this.topMessage = '';
    this.check();
  }

  /**
   * Returns the devices with the entered serial number. If a gateway is replaced and the entered device is compatible,
   * returns all new devices instead: `check` displays an error if there are several, because only the new gateway may
   * be connected. If a later response lacks the entered gateway, returns the previous result.
   */
  private findTyped({ availableDevices }: ReplaceDeviceInfo) {
    const typed = availableDevices.filter(({ device }) =>
      device.isIdentifierEqualTo(this.serialNumberFormControl.value),
    );
    const isIncompatible = typed[0]?.compatibilitySeverity === CompatibilitySeverityEnum.INCOMPATIBLE;
    if (!this.steps.isGateway || isIncompatible) return typed;
    return typed.length ? availableDevices : this.candidates;
  }

  private check() {
    const chosen = this.candidates.find(({ device }) => device.macAddress.isSame(this.selectedMacAddress));
    const isCompatible = !!chosen && chosen.compatibilitySeverity !== CompatibilitySeverityEnum.INCOMPATIBLE;
    this.errorMessage = this.candidates.length && !isCompatible ? 'replace-device.error-incompatibility-device' : '';
    this.bottomMessage = '';
    if (!this.steps.isGateway) return;
    if (this.candidates.length > 1) this.errorMessage = 'replace-gateway.error-multiple-devices-solution';
    else if (isCompatible) this.bottomMessage = 'replace-gateway.text-gateway-primary-wifi-router';
  }

  private forget() {
    this.candidates = [];
    this.selectedMacAddress = this.topMessage = this.bottomMessage = this.errorMessage = '';
  }

  private endSearch() {
    this.search.unsubscribe();
    void this.phoneScreen.allowSleep();
  }
}
