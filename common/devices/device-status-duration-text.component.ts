import { Component, inject, input } from '@angular/core';
import { Duration } from '@common/core/duration';
import { EnumBase } from '@common/core/enum-base';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateService } from '@ngx-translate/core';

/** A device or a stack. */
export interface EntityWithStatus {
  statusInfo: {
    status: EnumBase;
    duration: Duration;
    operationalState: EnumBase;
    isOperationalStateDown: boolean;
  };
}

const replacePipe = new ReplacePipe();
/**
 * Caches the text of each `statusInfo`, because long lists are rendered often. The cache is never outdated, because
 * every response creates new `statusInfo` objects.
 */
const cachedTexts = new WeakMap<EntityWithStatus['statusInfo'], { language: string | null; text: string }>();

/**
 * Shows the status of a device and its duration, for example "Online for 3 days - Updating...". Uses no pipes in its
 * template, to keep long lists fast.
 */
@Component({
  selector: 'lib-device-status-duration-text',
  host: { class: 'word-wrap' },
  template: '{{ getText() }}',
})
export class DeviceStatusDurationTextComponent {
  private readonly translateService = inject(TranslateService);

  readonly deviceEntity = input.required<EntityWithStatus>();

  protected getText() {
    const { statusInfo } = this.deviceEntity();
    const language = this.translateService.getCurrentLang();
    let cached = cachedTexts.get(statusInfo);
    if (cached?.language !== language)
      cachedTexts.set(statusInfo, (cached = { language, text: this.formatText(statusInfo) }));
    return cached.text;
  }

  private formatText({ status, duration, operationalState, isOperationalStateDown }: EntityWithStatus['statusInfo']) {
    const replacements = { deviceStatus: this.translate(status.getStr()) };
    const [before, after] = ['before', 'after'].map(position =>
      replacePipe.transform(this.translate(`devices-list.text-duration.${position}`), replacements),
    );
    const state = isOperationalStateDown ? '' : `- ${this.translate(operationalState.getStr())}`;
    return [`${before}\u00a0${duration.getFormattedStrEx(true)}`, after, state].filter(Boolean).join(' ');
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}
