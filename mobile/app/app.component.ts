import { Component, inject, Injector, NgZone } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { isInternalPath } from '@common/core/internal-path';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateSingleton } from '@common/core/translate-singleton';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { ThemingService } from '@mobile/shell/theming.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { filter, skip } from 'rxjs';

const NEXT_FRAME_MS = 50;

declare global {
  interface Window {
    /** Lets native code open a page of the application. */
    navigateToRouteUrl?: (address: string) => void;
  }
}

/**
 * The root component, which contains the page stack. As soon as the first screen is displayed, it starts the services
 * that this screen doesn't need.
 */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, TranslatePipe],
  template: `
    <ion-app [class]="theme()">
      <ion-router-outlet [swipeGesture]="false" (stackDidChange)="startServices()" />
      <div class="for-screen-readers" aria-live="polite">
        @for (text of announcements(); track text) {
          <p>{{ text.messageKey | translate: text.templateReplaceMapping }}</p>
        }
      </div>
    </ion-app>
  `,
})
export class AppComponent {
  private readonly injector = inject(Injector);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly logger = inject(Logger);
  private readonly zone = inject(NgZone);

  protected readonly announcements = inject(NotificationDisplayService).announcements;

  private hasStartedServices = false;

  private readonly themingService = inject(ThemingService);
  /** Undefined until a screen sets a theme. Until then, the dark theme of `index.html` applies. */
  protected readonly theme = toSignal(this.themingService.theme.pipe(skip(1)));

  constructor() {
    window.navigateToRouteUrl = address =>
      this.zone.run(() => isInternalPath(address) && void this.navController.navigateRoot(address));
    TranslateSingleton.getInstance(inject(TranslateService), new ReplacePipe());
    this.router.events
      .pipe(filter(event => event instanceof NavigationStart))
      .subscribe(({ url }) => this.logger.trace(`New route url: ${url.split('?')[0]}`));
  }

  protected async startServices() {
    if (this.hasStartedServices) return;
    this.hasStartedServices = true;
    try {
      // let the browser draw the first screen before more code is loaded
      await new Promise(resolve => setTimeout(resolve, NEXT_FRAME_MS));
      // sub-pages don't set a theme: set it here if the application has started with a sub-page
      if (!this.theme()) this.themingService.enableLightTheme();
      const { AppLifecycleService } = await import('./app-lifecycle.service');
      await this.injector.get(AppLifecycleService).start();
    } catch (error) {
      this.logger.error(describeError(error));
    }
  }
}
