import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Alert } from '@common/alerts/alert';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { TextLink, TextWithLinksComponent } from './text-with-links.component';

/** What is wrong with a device, a stack or a client, above its details. */
@Component({
  selector: 'app-alert-status',
  imports: [TextWithLinksComponent, TranslatePipe],
  template: `
    @if (alert(); as shown) {
      <section class="{{ shown.severity.getColorClass() }}">
        <h2><i role="img" class="{{ shown.severity.getIconClassWithColor() }}" [attr.aria-label]="shown.severity.getStr() | translate"></i>{{ title() | translate }}</h2>
        <app-text-with-links linkIdPrefix="link-show-details" [data]="shown" [text]="'alert-status.text-view-alerts' | translate" [links]="links()" />
      </section>
    }
  `,
  styles: `
    section {
      margin: var(--qv-space-4);
      padding: var(--qv-space-3) var(--qv-space-4);
      border: 1px solid currentColor;
      border-radius: var(--qv-radius-m);
      background: var(--qv-surface);
    }
    h2 {
      display: flex;
      gap: var(--qv-space-2);
      margin-bottom: var(--qv-space-1);
      color: var(--qv-text);
      font-size: var(--qv-text-body);
    }
    app-text-with-links {
      color: var(--qv-text);
      font-size: var(--qv-text-small);
    }
  `,
})
export class AlertStatusComponent {
  private readonly translateService = inject(TranslateService);

  /** The most severe one that is active. */
  readonly alert = input<Alert>();
  readonly hasMultipleMostSevereAlert = input(false);
  readonly showDetailsClick = output<Alert>();

  protected readonly title = computed(() => {
    const alert = this.alert();
    if (!this.hasMultipleMostSevereAlert()) return alert?.type?.getStrActiveNoEntity() ?? '';
    return alert?.stackId ? 'alert-status.text-multiple-devices-problems' : 'alert-status.text-device-multiple-problems';
  });
  private readonly linkText = toSignal<string>(this.translateService.stream('alert-status.link-alerts'));
  protected readonly links = computed((): TextLink<Alert>[] => [{ id: 'linkAlerts', text: this.linkText() ?? '', onclick: alert => this.showDetailsClick.emit(alert) }]);
}
