import { bootstrapApplication } from '@angular/platform-browser';

import { AppComponent } from './app.component';
import { appConfig } from './app.config';

// In a turn of its own: a request that is sent while the script itself still runs makes the browser parse all of it again,
// to note where the request came from. Texts that have come by then are read first.
setTimeout(() => {
  bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => reportError(error));
});
