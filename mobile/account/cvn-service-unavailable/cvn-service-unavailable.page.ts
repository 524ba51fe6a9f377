import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { appIsPaused } from '@common/backend/app-is-paused';
import { pollPeriodically } from '@common/backend/poll-periodically';
import { HealthCheckDatasource } from '@common/backend/health-check.datasource';
import { ServiceHealthStatus } from '@common/backend/service-health-status';
import { AppLocale } from '@common/core/app-locale';
import { NavController } from '@ionic/angular/nav-controller';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { PhoneApp } from '@mobile/native/phone-app';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { Theme, ThemingService } from '@mobile/shell/theming.service';
import { EMPTY, filter, merge, startWith, switchMap } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Shows the operators' messages about an outage, and closes when the outage is over. */
@Component({
  selector: 'app-cvn-service-unavailable',
  imports: [PAGE_PARTS, EmptyStateComponent],
  template: `
    <header>
      <app-header
        [headerOptions]="{ headerTitleKey: theme() === lightTheme ? 'title.main' : '', hideBackButton: true }"
      />
    </header>
    <ion-content>
      <app-empty-state iconClass="qv-web-no" title="service-unavailable.title-mobile">
        @for (message of messages; track $index) {
          <p>{{ message }}</p>
        }
      </app-empty-state>
    </ion-content>
  `,
  styles: `
    p {
      max-width: 22rem;
      margin: 0;
      color: var(--qv-muted);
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
    const resumed = inject(PhoneApp).isActive.pipe(
      // request the status at once if the page was opened by its URL, because the navigation state is empty then
      startWith(!this.health),
      filter(Boolean),
      switchMap(() => healthCheckDatasource.getOnce()),
    );
    // a poll without a response says nothing about the outage, so the page stays open
    const polled = pollPeriodically(() => (appIsPaused.value ? EMPTY : healthCheckDatasource.getOnce())).pipe(
      filter(Boolean),
    );
    injectScreenVisibility().whileVisible(() => merge(resumed, polled).subscribe(health => this.handleHealth(health)));
  }

  private handleHealth(health?: ServiceHealthStatus) {
    if (health?.isPortalInOutage) this.messages = this.messagesOf(health);
    else void this.navController.navigateRoot('/site-list');
  }

  private messagesOf(health?: ServiceHealthStatus): string[] {
    return new ServiceHealthStatus(health).getMessages(AppLocale.getLocaleName()) ?? [];
  }
}
