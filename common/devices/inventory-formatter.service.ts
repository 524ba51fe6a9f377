import { inject, Injectable } from '@angular/core';
import { AppLocale } from '@common/core/app-locale';
import { EthernetPortConfig } from '@common/ports/ethernet-port-config';
import { TranslateService } from '@ngx-translate/core';
import { Observable, tap } from 'rxjs';

import { DeviceBase } from './device-base';
import { DeviceStackList } from './device-stack-list';
import { DeviceStackRoleEnum } from './device-stack-role-enum';
import { DeviceStackDatasource } from './device-stack.datasource';
import type { InventoryDevice } from './inventory-device';
import { SignalQualityEnum } from './signal-quality-enum';
import { SignalToNoiseRatio } from './signal-to-noise-ratio';

type Translate = Pick<TranslateService, 'instant'>;

/** Formats the names of stack members and ports for display, for example "(Conductor) Switch A". */
@Injectable({ providedIn: 'root' })
export class InventoryFormatterService {
  private readonly translateService = inject(TranslateService);
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private deviceStackList?: DeviceStackList;

  /** For example "Office stack, (Conductor) Switch A". */
  static formatMemberStackRoleName(
    translate: Translate,
    deviceName: string,
    stackName?: string,
    role?: DeviceStackRoleEnum,
  ) {
    return stackName && role
      ? `${stackName}, ${this.formatStackMemberInformationWithRole(translate, deviceName, role)}`
      : deviceName;
  }

  /** For example "(Conductor) Switch A". */
  static formatStackMemberInformationWithRole(translate: Translate, information: string, role?: DeviceStackRoleEnum) {
    return role
      ? AppLocale.inBrackets(translate.instant(role.getStr()) as string, { after: information })
      : information;
  }

  /** For example "(Conductor) Port 7", or "Port 7" outside of stacks. */
  static getPortLabel(translate: Translate, port: EthernetPortConfig, device?: DeviceBase) {
    return this.formatStackMemberInformationWithRole(translate, port.defaultName, device?.deviceStackRole);
  }

  /** For example "Conductor, port 7", or "Port 7" outside of stacks. */
  static getPortOfMemberName(
    translate: Pick<TranslateService, 'instant' | 'getCurrentLang'>,
    { config, deviceStackRole }: InventoryDevice,
    { defaultName }: EthernetPortConfig,
  ): string {
    if (!config.deviceStackId || !deviceStackRole || !defaultName) return defaultName;
    // German nouns are always capitalised
    const inSentence =
      translate.getCurrentLang() === 'de' ? defaultName : defaultName[0].toLowerCase() + defaultName.slice(1);
    return `${translate.instant(deviceStackRole.getStr())}, ${inSentence}`;
  }

  /**
   * Polls the stacks, which this service needs to format the names of stack members. `SitePage` subscribes while a site
   * is open.
   */
  initSiteSubscription(): Observable<DeviceStackList> {
    return this.deviceStackDatasource.getPeriodicallyNonNull().pipe(tap(list => (this.deviceStackList = list)));
  }

  findStack(stackId?: string) {
    return this.deviceStackList?.findStack(stackId);
  }

  getMemberRoleAndName(deviceId?: string): string {
    const { member } = this.findMember(deviceId);
    if (!member) return '';
    const { device, role } = member;
    return InventoryFormatterService.formatStackMemberInformationWithRole(this.translateService, device.name, role);
  }

  getMemberRoleName(_stackId: string | undefined, deviceId?: string) {
    return this.getMemberRoleAndName(deviceId);
  }

  getMemberStackRoleName(deviceId?: string): string {
    const { stack, member } = this.findMember(deviceId);
    if (!member) return '';
    const { device, role } = member;
    return InventoryFormatterService.formatMemberStackRoleName(this.translateService, device.name, stack?.name, role);
  }

  /** For example "Conductor, Office stack". */
  getMemberRoleStack(deviceId?: string): string {
    const { stack, member } = this.findMember(deviceId);
    return [member?.role && this.translateService.instant(member.role.getStr()), stack?.name]
      .filter(Boolean)
      .join(', ');
  }

  getFormattedNameInPort(port: EthernetPortConfig, withStack = true): string {
    const { directlyConnectedDeviceId: deviceId } = port;
    return (
      (withStack ? this.getMemberStackRoleName(deviceId) : this.getMemberRoleAndName(deviceId)) ||
      port.getDirectlyConnectedDeviceName()
    );
  }

  /** For example "(Port 7) Printer". */
  getPortDisplayName(port: EthernetPortConfig, hasOwnName = true): string {
    return hasOwnName && port.name ? AppLocale.inBrackets(port.defaultName, { after: port.name }) : port.defaultName;
  }

  /** For example "Good (35 dB)". */
  getSignalQualityFormattedValue(quality: SignalQualityEnum, ratio: SignalToNoiseRatio): string {
    return AppLocale.inBrackets(`${ratio.getValue()} ${ratio.getFormattedUnit()}`, {
      before: this.translateService.instant(quality.getStr()) as string,
    });
  }

  private findMember(deviceId?: string) {
    const stack = deviceId ? this.deviceStackList?.findStackByDeviceId(deviceId) : undefined;
    return { stack, member: stack?.memberList.find(member => member.deviceId === deviceId) };
  }
}
