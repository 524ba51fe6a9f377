import { provideHttpClient } from '@angular/common/http';
import { ChangeDetectionStrategy, Component, provideZoneChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { IonApp, IonRouterOutlet, provideIonicAngular } from '@ionic/angular';
import { provideRouter } from '@angular/router';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  changeDetection: ChangeDetectionStrategy.Default,
  template: '<ion-app><ion-router-outlet [swipeGesture]="false" /></ion-app>',
})
class AppComponent {}

bootstrapApplication(AppComponent, { providers: [provideZoneChangeDetection({ eventCoalescing: true }), provideHttpClient(), provideIonicAngular({}), provideRouter([])] }).catch((error: unknown) => reportError(error));
