import { Component, computed, input, output } from '@angular/core';
import { Alert } from '@common/alerts/alert';
import { TranslatePipe } from '@ngx-translate/core';

/** A banner with the most severe alert of a device, a stack or a client. Tapping it opens the alert. */
@Component({
  selector: 'app-alert-status',
  imports: [TranslatePipe],
  template: `
    @if (alert(); as shown) {
      <button
        type="button"
        class="plain-row {{ shown.severity.getColorClass() }}"
        id="link-show-details-linkAlerts"
        (click)="showDetailsClick.emit(shown)"
      >
        <i
          role="img"
          class="{{ shown.severity.getIconClassWithColor() }}"
          [attr.aria-label]="shown.severity.getStr() | translate"
        ></i>
        <div>
          <div class="text-bold">{{ title() | translate }}</div>
          <p class="description-grayed">
            {{ 'alert-status.text-view-alerts' | translate: { linkAlerts: 'alert-status.link-alerts' | translate } }}
          </p>
        </div>
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      border-block: 1px solid var(--qv-fair-edge);
      background-color: var(--qv-fair-wash);
      color: var(--qv-text);
    }
    .major-alert,
    .critical-alert {
      border-color: var(--qv-poor-edge);
      background-color: var(--qv-poor-wash);
    }
    .informational-alert {
      border-color: var(--qv-line);
      background-color: var(--qv-well);
    }
  `,
})
export class AlertStatusComponent {
  /** The most severe active alert. */
  readonly alert = input<Alert>();
  readonly hasMultipleMostSevereAlert = input(false);
  readonly showDetailsClick = output<Alert>();

  protected readonly title = computed(() => {
    const alert = this.alert();
    if (!this.hasMultipleMostSevereAlert()) return alert?.type?.getStrActiveNoEntity() ?? '';
    return alert?.stackId
      ? 'alert-status.text-multiple-devices-problems'
      : 'alert-status.text-device-multiple-problems';
  });
}
