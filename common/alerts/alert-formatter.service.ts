import { inject, Injectable } from '@angular/core';
import { EnumBase } from '@common/core/enum-base';
import { ReplacePipe, Replacements } from '@common/core/replace.pipe';
import { TranslateService } from '@ngx-translate/core';

import { AlertTypeEnum } from './alert-type-enum';

/** What the texts of an alert are made of; title and description are keys. */
export interface AlertTexts {
  type?: AlertTypeEnum;
  title: string;
  description: string;
  deviceNameStr: string;
  devicesData: readonly { deviceStackRole?: EnumBase }[];
  stackName?: string;
  clientId?: string;
  clientName?: string;
  wanId?: string;
  wanName?: string;
}

@Injectable({ providedIn: 'root' })
export class AlertFormatterService {
  private readonly translateService = inject(TranslateService);
  private readonly replacePipe = new ReplacePipe();

  getTitle(alert?: AlertTexts) {
    return alert ? this.format(alert.title, this.getReplacements(alert)) : '';
  }

  /** The alert's own names win over the replacements given. */
  getDescription(alert?: AlertTexts, replacements: Replacements = {}) {
    return alert ? this.format(alert.description, { ...replacements, ...this.getReplacements(alert) }) : '';
  }

  getDescriptionExtended(alert?: AlertTexts, replacements: Replacements = {}): string[] {
    const key = alert?.type?.getDescriptionExtended();
    return key ? this.replacePipe.transform(this.translateService.instant(key) as string[], replacements) : [];
  }

  private format(key: string, replacements: Replacements) {
    return key ? this.replacePipe.transform(this.translate(key), replacements) : '';
  }

  private getReplacements(alert: AlertTexts): Replacements {
    const stackRole = alert.devicesData[0]?.deviceStackRole?.getStr();
    return {
      device: alert.deviceNameStr,
      ...(alert.type?.isDeviceStacking() && { stackName: alert.stackName, deviceRole: stackRole && this.translate(stackRole) }),
      clientId: alert.clientId,
      clientName: alert.clientName,
      wanId: alert.wanId,
      wanName: alert.wanName,
    };
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}
