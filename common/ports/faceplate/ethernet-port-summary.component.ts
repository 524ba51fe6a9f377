import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, OnChanges, TemplateRef } from '@angular/core';
import { AppLocale } from '@common/core/app-locale';
import { isAbsent, numericCompare } from '@common/core/comparators';
import type { Throughput } from '@common/core/throughput';
import type { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import type { WiredNetwork } from '@common/networks/wired-network';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import type { EthernetPortConfig } from '../ethernet-port-config';
import type { EthernetPortStatus, PortIconInfo } from '../ethernet-port-status';
import { EthernetPortTaggingEnum } from '../ethernet-port-tagging-enum';
import type { TrunkPort } from '../trunk-port';
import { EthernetPortVisual } from './ethernet-port-visual';

/** Templates from the page: help for an unsupported SFP module, and a link to the connected device. */
export interface PortSummaryTemplates {
  sfp?: TemplateRef<unknown>;
  autoConfiguredLink?: TemplateRef<unknown>;
}

/** Texts are translation keys, except for names and numbers. */
interface PortSummary {
  title: string;
  name: string;
  status?: { contentClass: string; labels: string[] };
  icon?: PortIconInfo;
  tagging?: { icon: string; text: string };
  downstreamThroughput?: Throughput;
  upstreamThroughput?: Throughput;
  connected?: PortIconInfo;
  other?: PortIconInfo;
  hasTransceiverHelp?: boolean;
  transceiver?: string[];
  trunkMembers?: string;
}

/** Shows the status and details of the selected port, or of the link aggregation that it belongs to. */
@Component({
  selector: 'lib-ethernet-port-summary',
  imports: [NgTemplateOutlet, TranslatePipe],
  templateUrl: './ethernet-port-summary.component.html',
  styleUrls: ['./port-states.scss', './ethernet-port-summary.component.scss'],
})
export class EthernetPortSummaryComponent implements OnChanges {
  private readonly translateService = inject(TranslateService);

  readonly portVisual = input.required<EthernetPortVisual>();
  readonly showPortNaming = input(true);
  readonly device = input<InventoryDevice>();
  readonly deviceStack = input<DeviceStack | null>();
  readonly port = input<EthernetPortStatus | null>();
  /** Whether the members of a link aggregation start on a new line below their heading. */
  readonly showSplitLineTrunk = input(true);
  readonly wiredNetwork = input<WiredNetwork | null>();
  readonly changeTrigger = input<unknown>();
  readonly sfpHelpAutoconfiguredLinkTemplates = input<PortSummaryTemplates>();

  protected summary?: PortSummary;

  protected readonly isPowerRefused = (icon = '') => icon === 'qv-poe-denied' || icon === 'qv-poe-fault';

  /** Keeps the previous summary while no port is selected. */
  ngOnChanges() {
    const [device, port] = [this.device(), this.port()];
    if (device && port) this.summary = this.initContent(device, port);
  }

  private initContent(device: InventoryDevice, port: EthernetPortStatus): PortSummary | undefined {
    const trunk = (this.deviceStack() ?? device).config.trunkPorts.findTrunkPort(port.trunkNumber);
    switch (this.portVisual()) {
      case EthernetPortVisual.STATUS:
        return {
          ...this.getNames(device, port),
          ...this.getStatus(device, port, trunk),
          ...this.getDetails(device, port),
        };
      case EthernetPortVisual.NETWORK:
        return {
          ...this.getNames(device, port),
          ...this.getStatus(device, port, trunk),
          tagging: this.getTagging(trunk ?? port),
        };
      case EthernetPortVisual.LINK_AGG:
        return trunk && { ...this.getNames(device, trunk), trunkMembers: this.getTrunkMembers(device, trunk) };
      default:
        return undefined;
    }
  }

  /** For example "3, 4". */
  private getTrunkMembers({ config }: InventoryDevice, { trunkNumber }: TrunkPort) {
    return config.getTrunkPortMembers(trunkNumber).map(Number).sort(numericCompare).join(', ');
  }

  private getNames(device: InventoryDevice, named: EthernetPortConfig) {
    return {
      title: device.capabilities.has.switching
        ? InventoryFormatterService.getPortOfMemberName(this.translateService, device, named)
        : '',
      name: named.getName(),
    };
  }

  private getStatus({ isOverTheAirConnectivity }: InventoryDevice, port: EthernetPortStatus, trunk?: TrunkPort) {
    const trunkLabel = trunk?.getTrunkStatusLabel();
    return {
      status: {
        contentClass: trunk?.getTrunkStatusClass() || port.getPortStatusClass(isOverTheAirConnectivity),
        labels: trunkLabel ? [trunkLabel] : port.getPortStatusLabels(isOverTheAirConnectivity),
      },
    };
  }

  private getDetails(device: InventoryDevice, port: EthernetPortStatus) {
    const { downstreamThroughput, upstreamThroughput, transceiverSummary } = port;
    return {
      icon: port.getPortIconDescriptionInfo(),
      connected: port.getAutoConfiguredIconInfo(device.isSameStack(port.directlyConnectedStackId)),
      other: port.getOtherIconInfo(device.isPoePoweredPort(port)),
      ...(port.isActive && port.isLinkUp && { downstreamThroughput, upstreamThroughput }),
      hasTransceiverHelp: transceiverSummary?.isPartiallyCompliant,
      transceiver: transceiverSummary?.transceiverSummaryList,
    };
  }

  private getTagging(port: EthernetPortConfig) {
    const network = this.wiredNetwork();
    const tagging = port.getTaggingForNetwork(network ?? undefined);
    if (!tagging) return undefined;
    const hasVlan = tagging === EthernetPortTaggingEnum.TAGGED && !isAbsent(network?.vlanId);
    const name = this.translate(tagging.getStr());
    const text = hasVlan
      ? AppLocale.inBrackets(`${this.translate('network-overview.label-vlan-id')} ${network?.vlanId}`, { before: name })
      : name;
    return { icon: tagging.getAbbreviation(), text };
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}
