import { Component, computed, input, output } from '@angular/core';
import { Alert } from '@common/alerts/alert';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';

/** The worst that there is to say about a device, a stack or a client: a band across the page that leads to the alert. */
@Component({
  selector: 'app-alert-status',
  imports: [IonItem, IonLabel, TranslatePipe],
  template: `
    @if (alert(); as shown) {
      <ion-item button lines="none" [detail]="false" [class]="shown.severity.getColorClass()" (click)="showDetailsClick.emit(shown)">
        <i slot="start" role="img" class="{{ shown.severity.getIconClassWithColor() }}" [attr.aria-label]="shown.severity.getStr() | translate"></i>
        <ion-label>
          <div class="text-bold">{{ title() | translate }}</div>
          <p class="description-grayed">{{ 'alert-status.text-view-alerts' | translate: { linkAlerts: 'alert-status.link-alerts' | translate } }}</p>
        </ion-label>
      </ion-item>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    ion-item {
      --background: var(--qv-fair-wash);
      border-block: 1px solid var(--qv-fair-edge);
      color: var(--qv-text);
    }
    .major-alert,
    .critical-alert {
      --background: var(--qv-poor-wash);
      border-color: var(--qv-poor-edge);
    }
    .informational-alert {
      --background: var(--qv-well);
      border-color: var(--qv-line);
    }
  `,
})
export class AlertStatusComponent {
  /** The most severe one that is active. */
  readonly alert = input<Alert>();
  readonly hasMultipleMostSevereAlert = input(false);
  readonly showDetailsClick = output<Alert>();

  protected readonly title = computed(() => {
    const alert = this.alert();
    if (!this.hasMultipleMostSevereAlert()) return alert?.type?.getStrActiveNoEntity() ?? '';
    return alert?.stackId ? 'alert-status.text-multiple-devices-problems' : 'alert-status.text-device-multiple-problems';
  });
}
