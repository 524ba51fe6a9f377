/*
 * Turns the translation keys of an `Alert` into displayable text. A key is first translated and
 * its placeholders are then filled by `ReplacePipe`, with names that come from the alert itself. A
 * missing alert or an empty key ends in an empty result.
 */
import { inject, Injectable } from '@angular/core';
import { ReplacePipe, Replacements } from '@common/core/replace.pipe';
import { TranslateService } from '@ngx-translate/core';

import type { Alert } from './alert';

@Injectable({ providedIn: 'root' })
export class AlertFormatterService {
  private readonly translateService = inject(TranslateService);
  private readonly replacePipe = new ReplacePipe();

  getTitle(alert?: Alert) {
    return alert ? this.format(alert.title, this.getReplacements(alert)) : '';
  }

  /**
   * Returns the translated description. Placeholders for names are filled from the alert, all others from
   * `replacements`.
   */
  getDescription(alert?: Alert, replacements: Replacements = {}) {
    // The alert's values are spread last and therefore win. A name that is undefined in the alert
    // also hides the caller's value of the same key.
    return alert ? this.format(alert.description, { ...replacements, ...this.getReplacements(alert) }) : '';
  }

  getDescriptionExtended(alert?: Alert, replacements: Replacements = {}): string[] {
    const key = alert?.type?.getDescriptionExtended();
    // The translation is a list of paragraphs, hence the cast. Only the caller's replacements are
    // applied here, not the names from the alert.
    return key ? this.replacePipe.transform(this.translateService.instant(key) as string[], replacements) : [];
  }

  private format(key: string, replacements: Replacements) {
    // An unknown alert type has an empty key, which must not reach the translate service.
    return key ? this.replacePipe.transform(this.translate(key), replacements) : '';
  }

  private getReplacements(alert: Alert): Replacements {
    // The role of the first device stands for the alert. It is a key itself and needs its own
    // translation before it can be filled in.
    const stackRole = alert.devicesData[0]?.deviceStackRole?.getStr();
    return {
      device: alert.deviceNameStr,
      ...(alert.type?.isDeviceStacking() && {
        stackName: alert.stackName,
        deviceRole: stackRole && this.translate(stackRole),
      }),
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
