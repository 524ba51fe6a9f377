import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { compareByName } from '@common/core/comparators';
import { CustomValidators } from '@common/core/custom-validators';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { Inventory } from '@common/devices/inventory';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SelectBlockComponent, SelectItem } from '@mobile/blocks/fields/select-block.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { forkJoin } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ConnectivityTestService, ConnectivityTestTarget } from './connectivity-test.service';

interface TestSource extends SelectItem {
  target: ConnectivityTestTarget;
}

/** Selects the device and the address for a connectivity test. */
@Component({
  selector: 'app-connectivity-test-start',
  imports: [PAGE_PARTS, InputFieldComponent, ReactiveFormsModule, SelectBlockComponent],
  template: `
    <header id="connectivity-test-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="connectivity-test-page-content">
      @if (sources) {
        <form [formGroup]="form" (ngSubmit)="start()">
          <button type="submit" hidden></button>
          <h2>{{ 'connectivity-test.description-test-connection' | translate }}</h2>
          <app-select-block
            formControlName="sourceDevice"
            label="connectivity-test.source-label"
            [selectItems]="sources"
          />
          <app-input-field
            id="connectivity-test-destination"
            formControlName="destinationAddress"
            label="connectivity-test.destination-label"
            inputmode="url"
            [maxCount]="maxLength"
            [errorMsg]="getDestinationError()"
          />
          @if (errorKey) {
            <app-warning-row [options]="{ text: errorKey, type: 'alert', asError: true }" />
          }
        </form>
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
    @if (sources) {
      <footer>
        <app-button-square
          type="primary"
          title="connectivity-test.button-label"
          [disabled]="inProgress || form.invalid"
          (buttonClick)="start()"
        />
      </footer>
    }
  `,
  styles: `
    h2 {
      padding: var(--qv-space-4);
    }
  `,
})
export class ConnectivityTestStartPage {
  private readonly connectivityTestService = inject(ConnectivityTestService);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly navController = inject(NavController);
  private readonly screen = injectScreenVisibility();
  private readonly sitePath = injectSitePath();
  private readonly deviceEntityId = inject(ActivatedRoute).snapshot.queryParamMap.get('deviceEntityId');

  protected readonly headerOptions = {
    headerTitleKey: 'connectivity-test.title',
    backButtonDefaultHref: `${this.sitePath}/home`,
    hasAlertsButton: true,
  };
  protected readonly maxLength = CustomValidators.HOSTNAME_MAX_LENGTH;
  protected readonly form = new FormGroup({
    sourceDevice: new FormControl('', { nonNullable: true, validators: [Validators.required] }),
    destinationAddress: new FormControl(this.connectivityTestService.lastDestinationAddress, {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.validateHostnameOrIp],
    }),
  });
  protected sources?: TestSource[];
  protected inProgress = false;
  protected errorKey = '';
  protected readonly loadState = this.screen.readOnce(
    () => forkJoin([this.inventoryDatasource.getOnceRecent(), this.deviceStackDatasource.getOnceRecent()]),
    ([inventory, { deviceStackList }]) => this.setSources(inventory, deviceStackList),
  );

  protected getDestinationError() {
    return CustomValidators.getErrorStr(this.form.controls.destinationAddress.errors);
  }

  protected start() {
    const source = this.sources?.find(({ id }) => id === this.form.value.sourceDevice);
    if (this.form.invalid || this.inProgress || !source) return;
    this.errorKey = '';
    this.inProgress = true;
    this.connectivityTestService.startTest(source.target, this.form.getRawValue().destinationAddress.trim()).subscribe({
      next: () => {
        this.inProgress = false;
        // cancel the test if the user has already left the page
        if (!this.screen.isVisible) this.connectivityTestService.cancelTest();
        else
          void this.navController.navigateForward(`${this.sitePath}/connectivity-test/state`, {
            queryParams: source.target,
          });
      },
      error: () => {
        this.inProgress = false;
        this.errorKey = 'connectivity-test.connectivity-test-failure';
      },
    });
  }

  private setSources(inventory: Inventory, deviceStackList: readonly DeviceStack[]) {
    const devices = inventory
      .getSortedEntities()
      .filter(({ capabilities }) => capabilities.canShowNetworkDiagnostics());
    const stacks = deviceStackList.filter(({ statusInfo }) => statusInfo.isActive);
    this.sources = [
      ...devices.map(device => ({ entity: device, target: { deviceId: device.id } })),
      ...stacks.map(stack => ({ entity: stack, target: { deviceStackId: stack.id } })),
    ]
      .sort((a, b) => compareByName(a.entity, b.entity))
      .map(({ entity, target }) => ({ id: entity.id, value: entity.getName(), target }));
    // if the given device can't run the test, the user has to select another one
    const chosen = this.deviceEntityId ? this.sources.find(({ id }) => id === this.deviceEntityId) : this.sources[0];
    this.form.controls.sourceDevice.setValue(chosen?.id ?? '');
  }
}
