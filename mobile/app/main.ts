import { bootstrapApplication } from '@angular/platform-browser';

import { AppComponent } from './app.component';
import { appConfig } from './app.config';

// Starts in a separate task: for a request that is sent while the script is still running, the browser parses the whole
// script again to record where the request came from. The delay also lets preloaded texts be read first.
setTimeout(() => {
  bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => reportError(error));
});
