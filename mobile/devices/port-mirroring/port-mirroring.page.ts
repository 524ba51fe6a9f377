import { Component, inject, OnDestroy } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { EthernetPortVisual } from '@common/ports/faceplate/ethernet-port-visual';
import { EthernetPortsPanelComponent } from '@common/ports/faceplate/ethernet-ports-panel.component';
import { PortMirroringConfig } from '@common/ports/port-mirroring-config';
import { PortMirroringDirectionTypeEnum } from '@common/ports/port-mirroring-direction-type-enum';
import { PortMirroringSourceTypeEnum } from '@common/ports/port-mirroring-source-type-enum';
import { ApiSitePermission } from '@common/wire/access';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { SelectBlockComponent, SelectItem } from '@mobile/blocks/fields/select-block.component';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectPermission } from '@mobile/site/inject-permission';
import { InventoryService } from '@mobile/site/inventory.service';
import { injectMainPage } from '@mobile/site/main-page';
import { TranslateService } from '@ngx-translate/core';
import { Subscription, timer } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Gives the ports panel time to apply the selected ports before the panel is disabled. */
const LOCK_DELAY_MS = 100;

/** Copies the traffic of some ports, or of a network, to another port for analysis. */
@Component({
  selector: 'app-port-mirroring',
  imports: [PAGE_PARTS, EthernetPortsPanelComponent, FormsModule, RadioGroupBlockComponent, SelectBlockComponent],
  templateUrl: './port-mirroring.page.html',
})
export class PortMirroringPage implements OnDestroy {
  private readonly inventoryService = inject(InventoryService);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  protected readonly canUpdate = injectPermission(ApiSitePermission.InventoryUpdateAll);
  private readonly submitService = inject(SubmitService);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);
  protected readonly mainPage = injectMainPage();

  protected readonly portVisual = EthernetPortVisual.PORT_MIRRORING_EDIT;
  protected readonly sourceTypes = PortMirroringSourceTypeEnum;
  protected readonly maxSourcePorts = PortMirroringConfig.MAX_SOURCE_MIRRORING_PORTS;
  protected readonly sourceTypeItems = PortMirroringSourceTypeEnum.members.map(value => ({
    value,
    id: String(value.id),
    label: value.getStr(),
  }));
  protected readonly directionTypeItems = PortMirroringDirectionTypeEnum.members.map(value => ({
    value,
    id: String(value.id),
    label: value.getStr(),
  }));

  protected readonly deviceStack = this.inventoryService.getCurrentDeviceStack();
  private readonly members =
    this.deviceStack?.memberList.filter(({ device }) => device.capabilities.canShowPortMirroring) ?? [];
  protected readonly memberItems = this.members.map(({ device, role }) => {
    return {
      value: device.id,
      id: device.id,
      label: [role && (this.translateService.instant(role.getStr()) as string), device.name].filter(Boolean).join(', '),
    };
  });

  /** An editable copy of the selected device. */
  protected selectedDevice?: InventoryDevice;
  protected destinationItems: SelectItem[] = [];
  protected networkItems?: SelectItem[];
  protected changeTrigger = 0;
  /** Whether mirroring is active. The settings are then locked. */
  protected isMirroringEnabled = false;
  private isSaving = false;
  private readonly subscriptions = new Subscription();

  constructor() {
    const running = this.members.findLast(({ device }) => device.config.hasActivePortMirroring);
    const device = this.deviceStack
      ? (running ?? this.members.at(0))?.device
      : this.inventoryService.getCurrentDevice();
    if (device) this.select(device);
    this.subscriptions.add(
      this.wiredNetworkDatasource.getOnceRecent().subscribe({
        next: container => {
          this.networkItems = container
            .getWiredNetworks()
            .flatMap(({ active, id, name }) => (active ? [{ id, value: name }] : []));
          this.proposeNetwork();
        },
        error: (error: unknown) => this.logger.error(describeError(error)),
      }),
    );
  }

  protected get portMirroringConfig() {
    return this.selectedDevice?.config.portMirroringConfig;
  }

  /** Whether mirroring can be started. The networks must have loaded, because the user selects one of them. */
  protected get isMirroringConfigValid() {
    return !!this.networkItems && !!this.portMirroringConfig?.isMirroringConfigValid();
  }

  ngOnDestroy() {
    this.subscriptions.unsubscribe();
  }

  protected onSelectedDeviceChange(deviceId: string) {
    const member = this.members.find(({ device }) => device.id === deviceId);
    if (member) this.select(member.device);
  }

  protected onDestinationPortChanged(portNumber: unknown) {
    const config = this.portMirroringConfig!;
    config.destinationPortNumber = Number(portNumber);
    config.sourcePortNumbers = config.sourcePortNumbers.filter(source => source !== config.destinationPortNumber);
    this.changeTrigger++;
  }

  protected startMirroring() {
    if (this.isMirroringConfigValid) void this.saveChange(true);
  }

  protected stopMirroring() {
    void this.saveChange(false);
  }

  private select(device: InventoryDevice) {
    const copy = copyToEdit(device);
    const config = copy.config.portMirroringConfig;
    this.selectedDevice = copy;
    this.isMirroringEnabled = false;
    this.subscriptions.add(timer(LOCK_DELAY_MS).subscribe(() => (this.isMirroringEnabled = config.isEnabled)));
    const destinations = copy.config.ethernetPorts.filter(port => port.canUseAsPortMirroringDestination);
    this.destinationItems = destinations.map(({ portNumber, defaultName }) => ({
      id: String(portNumber),
      value: defaultName,
    }));
    if (destinations.length && !destinations.some(({ portNumber }) => portNumber === config.destinationPortNumber))
      config.destinationPortNumber = destinations[0].portNumber;
    config.sourcePortNumbers = config.sourcePortNumbers.filter(source => source !== config.destinationPortNumber);
    this.proposeNetwork();
  }

  private proposeNetwork() {
    const config = this.portMirroringConfig;
    if (config && this.networkItems?.length) config.sourceNetworkId ||= this.networkItems[0].id;
  }

  /** Starts or stops mirroring. If the request fails, restores the previous state. */
  private async saveChange(isEnabled: boolean) {
    if (this.isSaving) return;
    this.isSaving = true;
    const device = this.selectedDevice!;
    const config = device.config.portMirroringConfig;
    config.isEnabled = isEnabled;
    const isSaved = await this.submitService.submitAndGoBack({
      request: this.inventoryDatasource.typedUpdate(device),
      message: 'device-details.port-mirroring.text-configuring',
      name: device.name,
      failure: 'device-details.not-saved',
      staysOpen: true,
    });
    if (!isSaved) config.isEnabled = !isEnabled;
    this.inventoryService.forceRefresh();
    this.isMirroringEnabled = config.isEnabled;
    this.isSaving = false;
  }
}
