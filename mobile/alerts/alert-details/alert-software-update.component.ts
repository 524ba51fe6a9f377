import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Alert } from '@common/alerts/alert';
import { FormattedText, TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import { MaintenanceFormatter } from '@common/sites/maintenance-formatter';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { NavigationService } from '@mobile/site/navigation.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

/** The new software version, and when it will be installed automatically. */
@Component({
  selector: 'app-alert-software-update',
  imports: [FormattedTextComponent, IonButton, TranslatePipe, WarningRowComponent],
  template: `
    <h2>{{ 'alert-details.software-update.section-title' | translate }}</h2>
    <app-formatted-text [text]="description()" />
    @if (banner(); as text) {
      <app-warning-row padding="" [useDefaultIconColor]="false" [text]="text" />
    }
    @if (alert().isActive) {
      <ion-button
        fill="clear"
        data-testid="view-software-link"
        (click)="navController.navigateForward(softwareUpdatePath)"
        >{{ 'alert-details.software-update.manage-software-updates-link' | translate }}</ion-button
      >
    }
    @if (alert().isCleared && alert().maintenanceInfo?.totalDeviceCount) {
      <ion-button
        fill="clear"
        data-testid="view-devices-link"
        (click)="navigationService.navigateToInventory('device-list')"
        >{{ 'software-update.view-devices-link' | translate }}</ion-button
      >
    }
  `,
  styles: `
    :host {
      display: block;
      margin-top: var(--qv-space-5);
    }
    h2 {
      margin-bottom: var(--qv-space-2);
    }
    app-warning-row {
      margin-top: var(--qv-space-3);
    }
    ion-button {
      display: block;
      width: fit-content;
      margin: 0;
      --padding-start: 0;
    }
  `,
})
export class AlertSoftwareUpdateComponent {
  private readonly maintenanceFormatter = inject(MaintenanceFormatter);
  protected readonly navigationService = inject(NavigationService);
  protected readonly navController = inject(NavController);

  private readonly language = toSignal(inject(TranslateService).onLangChange);

  readonly alert = input.required<Alert>();

  protected readonly softwareUpdatePath = injectSitePath('administration', 'software-update');

  protected readonly description = computed((): FormattedText | undefined => {
    const { isActive, maintenanceInfo, newSoftwareVersion, partialUpdate } = this.alert();
    if (!maintenanceInfo) return undefined;
    return {
      textTemplate: `alert-details.software-update.software-${isActive ? 'available' : 'updated'}${partialUpdate ? '-some-devices' : ''}-description`,
      replace: { version: bold(newSoftwareVersion) },
    };
  });

  protected readonly banner = computed((): FormattedText | undefined => {
    const { isActive, maintenanceInfo } = this.alert();
    if (!isActive || !maintenanceInfo?.isInstallationPlanned) return undefined;
    this.language();
    return {
      textTemplate: `alert-details.software-update.${maintenanceInfo.hasBeenRescheduled ? 'update-rescheduled' : 'automatic-update'}-banner-message`,
      replace: {
        dateTime: bold(this.maintenanceFormatter.getPlannedInstallationDateCalendarFormatted(maintenanceInfo)),
      },
    };
  });
}

const bold = (text = '') => ({ text, className: TEXT_BOLD_CLASS });
