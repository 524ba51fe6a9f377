import { bootstrapApplication } from '@angular/platform-browser';

import { AppComponent } from './app.component';
import { appConfig } from './app.config';

// Starts the application in a separate task, which is faster: if the first task of the script sent requests, the
// browser would parse the whole script twice. The delay also gives the browser time to read the preloaded texts.
setTimeout(() => {
  bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => reportError(error));
});
