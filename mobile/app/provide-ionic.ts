import { DOCUMENT, inject, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken, provideComponentInputBinding } from '@ionic/angular/common';
import { initialize, type IonicConfig } from '@ionic/core/components';

/**
 * Does the same as `provideIonicAngular`, but without loading the code of the overlay components. The first screen
 * doesn't need them, and they would be a tenth of the code that it loads.
 */
export const provideIonic = (config: IonicConfig & { useSetInputAPI?: boolean }) =>
  makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    provideAppInitializer(() => {
      // without this class, Ionic's styles hide every component until it is hydrated
      inject(DOCUMENT).documentElement.classList.add('ion-ce');
      initialize(config);
    }),
    provideComponentInputBinding(),
    AngularDelegate,
  ]);
