import { Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { HealthCheckDatasource } from '@common/backend/health-check.datasource';
import { ServiceHealthStatus } from '@common/backend/service-health-status';
import { AppLocale } from '@common/core/app-locale';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { PhoneApp } from '@mobile/native/phone-app';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { Theme, ThemingService } from '@mobile/shell/theming.service';
import { filter, startWith, switchMap } from 'rxjs';

/** Shows what the operators say of an outage, and gives way once it is over. */
@Component({
  selector: 'app-cvn-service-unavailable',
  imports: [HeaderComponent, IonContent, IonHeader, PageHeaderComponent],
  template: `
    <ion-header><app-header [headerOptions]="{ headerTitleKey: theme() === lightTheme ? 'title.main' : '', hideBackButton: true }" /></ion-header>
    <ion-content class="ion-padding">
      <i aria-hidden="true" class="qv-web-no"></i>
      <app-page-header title="service-unavailable.title-mobile" />
      @for (message of messages; track $index) {
        <p>{{ message }}</p>
      }
    </ion-content>
  `,
  styles: `
    i {
      display: block;
      margin-top: 12vh;
      color: var(--qv-muted);
      font-size: 4.5rem;
      text-align: center;
    }
    p {
      max-width: 24rem;
      margin-inline: auto;
      color: var(--qv-muted);
      text-align: center;
    }
  `,
})
export class CvnServiceUnavailablePage {
  private readonly navController = inject(NavController);
  private readonly health = injectNavigationState<{ health: ServiceHealthStatus }>().health;

  protected readonly lightTheme = Theme.LightTheme;
  protected readonly theme = toSignal(inject(ThemingService).theme);
  protected messages = this.messagesOf(this.health);

  constructor() {
    const healthCheckDatasource = inject(HealthCheckDatasource);
    inject(PhoneApp)
      .isActive.pipe(
        // whoever comes here by an address alone has not heard of an outage yet
        startWith(!this.health),
        filter(Boolean),
        switchMap(() => healthCheckDatasource.getOnce()),
        takeUntilDestroyed(),
      )
      .subscribe(health => {
        if (health?.isPortalInOutage) this.messages = this.messagesOf(health);
        else void this.navController.navigateRoot('/site-list');
      });
  }

  private messagesOf(health?: ServiceHealthStatus): string[] {
    return new ServiceHealthStatus(health).getMessages(AppLocale.getLocaleName()) ?? [];
  }
}
