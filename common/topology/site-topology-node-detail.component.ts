import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { naturalCompare } from '@common/core/comparators';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceWithAlerts } from '@common/devices/device-with-alerts';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { TopologyNode } from './site-graph-topology';

/** The details of a node in the topology: its status, addresses and problems. */
@Component({
  selector: 'lib-site-topology-node-detail',
  imports: [NgTemplateOutlet, TranslatePipe],
  template: `
    @if (node().device; as device) {
      <ng-container [ngTemplateOutlet]="ofDevice" [ngTemplateOutletContext]="{ device, heading: getHeading(device) }" />
    }
    @if (node().deviceStack; as stack) {
      <h2 class="label-title">{{ stack.name }}</h2>
      <p>{{ getMemberCount(stack) }}</p>
      <ng-container [ngTemplateOutlet]="ofState" [ngTemplateOutletContext]="{ entity: stack }" />
      @if (getAlert(stack); as alert) {
        <p class="status problem">
          <i aria-hidden="true" class="{{ alert.icon }} {{ alert.colorClass }}"></i>{{ alert.text | translate }}
        </p>
      }
      @for (member of stack.memberList; track member.deviceId) {
        <ng-container
          [ngTemplateOutlet]="ofDevice"
          [ngTemplateOutletContext]="{ device: member.device, heading: getRole(member.device) }"
        />
      }
    }
    @if (node().wiredClient; as client) {
      <h2 class="label-title">{{ client.name }}</h2>
      <p>{{ client.ipAddress }}</p>
      @if (client.macAddress.toString().toLowerCase() !== client.name.toLowerCase()) {
        <p>{{ client.macAddress.toString().toLowerCase() }}</p>
      }
    }

    <ng-template #ofState let-entity="entity">
      @let state = getState(entity);
      <p class="status"><i aria-hidden="true" class="{{ state.icon }} {{ state.colorClass }}"></i>{{ state.text }}</p>
    </ng-template>

    <ng-template #ofDevice let-device="device" let-heading="heading">
      <h2 class="label-title">{{ heading }}</h2>
      @if (device.config.deviceStackId) {
        <p>{{ device.name }}</p>
      }
      <ng-container [ngTemplateOutlet]="ofState" [ngTemplateOutletContext]="{ entity: device }" />
      <div class="block">
        @for (line of getLines(device); track $index) {
          <p>{{ line | translate }}</p>
        }
      </div>
      @if (getProblems(device); as problems) {
        <p class="status problem">
          <i aria-hidden="true" class="{{ problems.icon }} {{ problems.colorClass }}"></i>{{ problems.text }}
        </p>
      }
      @if (device.statusInfo.isActive) {
        <p class="block">{{ getClients(device) }}</p>
      }
    </ng-template>
  `,
  styles: `
    p {
      margin: 0;
    }
    * + .label-title {
      margin-top: var(--qv-space-4);
    }
    .block {
      margin-block: var(--qv-space-3);
    }
    .status {
      display: flex;
      align-items: center;
      gap: var(--qv-space-2);
    }
    .problem {
      font-weight: var(--qv-bold);
    }
  `,
})
export class SiteTopologyNodeDetailComponent {
  private readonly translateService = inject(TranslateService);
  private readonly pluralService = inject(PluralService);
  private readonly inventoryFormatterService = inject(InventoryFormatterService);

  readonly node = input.required<TopologyNode>();
  readonly explodeStack = input(false);

  protected getHeading(device: InventoryDevice) {
    if (!device.config.deviceStackId) return device.name;
    return this.explodeStack() ? this.inventoryFormatterService.getMemberRoleStack(device.id) : this.getRole(device);
  }

  protected getRole({ deviceStackRole, name }: InventoryDevice) {
    return deviceStackRole ? this.translate(deviceStackRole.getStr()) : name;
  }

  protected getState({ statusInfo: { health, operationalState } }: DeviceWithAlerts) {
    const texts = [health.getStr(), operationalState.getStr()].filter(Boolean).map(key => this.translate(key));
    return { text: texts.join(', '), icon: health.getIcon(), colorClass: health.getColorClass() };
  }

  protected getLines({ ipAddress, macAddress, serialNumber, name, modelStr, config }: InventoryDevice) {
    const showsSerialNumber = !!config.deviceStackId || serialNumber !== name;
    return [
      ipAddress.isValid() ? ipAddress.getCIDRAddressStr() : '',
      macAddress.toString().toLowerCase(),
      showsSerialNumber ? serialNumber : '',
      modelStr,
    ].filter(Boolean);
  }

  protected getProblems(device: InventoryDevice) {
    const problems = device.getProblems().map(({ text, severity }) => ({ text: this.translate(text), severity }));
    if (!problems.length) return undefined;
    const isMajor = problems.some(({ severity }) => severity.getSortRank() <= AlertSeverityEnum.MAJOR.getSortRank());
    const severity = isMajor ? AlertSeverityEnum.MAJOR : AlertSeverityEnum.MINOR;
    problems.sort((a, b) => b.severity.getSortRank() - a.severity.getSortRank() || naturalCompare(a.text, b.text));
    return {
      text: problems.map(({ text }) => text).join(', '),
      icon: severity.getIcon(),
      colorClass: severity.getColorClass(),
    };
  }

  protected getAlert(stack: DeviceStack) {
    const alert = this.explodeStack() ? stack.getStackSpecificMostSevereAlert() : stack.getMostSevereAlert();
    if (!alert) return undefined;
    const isOneOfMany = !this.explodeStack() && stack.hasMultipleMostSevereAlert;
    const text = isOneOfMany
      ? 'alert-status.text-multiple-devices-problems'
      : (alert.type?.getStrActiveNoEntity() ?? '');
    return { text, icon: alert.severity.getIcon(), colorClass: alert.severity.getColorClass() };
  }

  protected getClients(device: InventoryDevice) {
    const clientCount = device.getClientsCount();
    return selectPlural(
      this.pluralService.createPluralMapping('devices-topology.detail-connected-clients', { clientCount }),
      clientCount,
    );
  }

  protected getMemberCount({ memberList }: DeviceStack) {
    return `${memberList.length} ${selectPlural(this.pluralService.createPluralMapping('devices-topology.detail-devices'), memberList.length)}`;
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}
