import { bootstrapApplication } from '@angular/platform-browser';

import { AppComponent } from './app.component';
import { appConfig } from './app.config';

// Starts the application in a separate task. If requests were sent while the script is still running for the first
// time, the browser would parse the whole script again to record where each request came from. The delay also gives the
// browser time to read the preloaded texts first.
setTimeout(() => {
  bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => reportError(error));
});
