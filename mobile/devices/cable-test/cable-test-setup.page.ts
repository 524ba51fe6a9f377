import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { CableTestForm } from '@common/ports/cable-test-form';
import type { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { EthernetPortVisual } from '@common/ports/faceplate/ethernet-port-visual';
import { EthernetPortsPanelComponent } from '@common/ports/faceplate/ethernet-ports-panel.component';
import { ApiSitePermission } from '@common/wire/access';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectPermission } from '@mobile/site/inject-permission';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { CABLE_TEST, CableTestService } from './cable-test.service';

const NOT_SELECTED_PORT_NUMBER = -1;

/** Manages the form of this page. The form is never submitted: `onNext` starts the test. */
class CableTestFormEditionService extends PageFormEditionService<CableTestForm> {}

/** Selects the port whose cable is tested. */
@Component({
  selector: 'app-cable-test',
  imports: [
    PAGE_PARTS,
    EthernetPortsPanelComponent,
    FormattedTextComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    StaticFieldComponent,
  ],
  providers: [CABLE_TEST, DependenciesService, EditionStateService, CableTestFormEditionService],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'device-details.cable-test.title',
          backButtonDefaultHref: devicePath,
          hasAlertsButton: true,
        }"
      />
    </header>
    <ion-content>
      @let groups = form.formGroup.controls;
      <app-page-header [title]="texts + '.title'" />
      <p class="ion-padding-horizontal"><app-formatted-text [text]="description" /></p>
      @if (form.stackMemberFormItems.length) {
        <app-radio-group-block
          [radioItems]="form.stackMemberFormItems"
          [formControl]="groups.stackMemberFormGroup.controls.selectedDevice"
        />
      }
      @for (device of [form.selectedDevice]; track device.id) {
        <lib-ethernet-ports-panel
          [portVisual]="portVisual"
          [device]="device"
          [initialPortNumber]="noPort"
          (selectedPortChange)="choose($event)"
        />
      }
      <app-warning-row [text]="minimumLength" />
      @if (form.formGroup.valid) {
        <app-static-field label="device-details.cable-test.label-diagnostic" [text]="form.selectedPortDisplayName" />
        <app-warning-row iconType="alert" text="device-details.cable-test.warning-port-shutdown" />
      }
    </ion-content>
    <footer class="ion-padding-horizontal">
      <app-button-square
        type="primary"
        title="device-details.cable-test.label-start-test"
        [disabled]="!form.formGroup.valid || isStarting || !isPermitted()"
        (buttonClick)="onNext()"
      />
    </footer>
  `,
})
export class CableTestSetupPage {
  private readonly cableTestService = inject(CableTestService);
  protected readonly isPermitted = injectPermission(ApiSitePermission.CableTestExecuteAll);
  private readonly goTo = injectGoTo();
  private readonly screen = injectScreenVisibility();

  protected readonly portVisual = EthernetPortVisual.CABLE_TEST;
  protected readonly noPort = NOT_SELECTED_PORT_NUMBER;
  protected readonly form = this.createForm();
  protected readonly devicePath = inject(InventoryNavigationService).getDeviceEntityDetailsPathFromDeviceEntity(
    this.form.context.deviceStack ?? this.form.context.device,
  );
  protected readonly texts = `device-details.cable-test.${this.form.context.deviceStack ? 'select-stack-member-port' : 'select-port'}`;
  protected readonly description = {
    textTemplate: `${this.texts}.description`,
    replace: {
      deviceName: {
        text: (this.form.context.deviceStack ?? this.form.context.device).name,
        className: TEXT_BOLD_CLASS,
      },
    },
  };
  protected readonly minimumLength = this.form.getMinCableLengthWarningBannerDescription(TEXT_BOLD_CLASS);
  protected isStarting = false;

  protected choose(port?: EthernetPortStatus) {
    if (port) this.form.formGroup.controls.portFormGroup.controls.port.setValue(port.portNumber!);
  }

  protected onNext() {
    if (this.isStarting) return;
    this.isStarting = true;
    const { selectedDevice, selectedPortDisplayName, selectedPortNumber } = this.form;
    const request = {
      deviceEntityId: selectedDevice.id,
      selectedPortNumber: selectedPortNumber!,
      formattedPortName: selectedPortDisplayName,
      deviceName: this.form.getSelectedDeviceName(true),
    };
    // opens the next page even if the test could not be started: that page reports the failure
    this.cableTestService.start(request).subscribe(() => {
      this.isStarting = false;
      if (this.screen.isVisible) this.goTo('..', 'cable-test-scan');
    });
  }

  private createForm() {
    const inventoryService = inject(InventoryService);
    const deviceStack = inventoryService.getCurrentDeviceStack();
    const context = deviceStack ? { deviceStack } : { device: inventoryService.getCurrentDevice()! };
    return inject(CableTestFormEditionService).init(
      new CableTestForm(inject(DependenciesService), context, inject(InventoryFormatterService)),
    );
  }
}
