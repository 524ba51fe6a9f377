import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Alert } from '@common/alerts/alert';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { TextLink, TextWithLinksComponent } from './text-with-links.component';

/** The worst that there is to say about a device, a stack or a client: a band across the page that leads to the alert. */
@Component({
  selector: 'app-alert-status',
  imports: [IonItem, IonLabel, TextWithLinksComponent, TranslatePipe],
  template: `
    @if (alert(); as shown) {
      <ion-item button lines="none" [detail]="false" [class]="shown.severity.getColorClass()" (click)="showDetailsClick.emit(shown)">
        <i slot="start" role="img" class="{{ shown.severity.getIconClassWithColor() }}" [attr.aria-label]="shown.severity.getStr() | translate"></i>
        <ion-label>
          <div class="text-bold">{{ title() | translate }}</div>
          <app-text-with-links class="description-grayed" linkIdPrefix="link-show-details" [data]="shown" [text]="'alert-status.text-view-alerts' | translate" [links]="links()" />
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
