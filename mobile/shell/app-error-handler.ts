import { ErrorHandler, inject, Injectable, Injector, NgZone } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';

import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { ReplacePipe } from '@common/core/replace.pipe';

import { InactiveClientError } from './inactive-client-error';

/** Handles uncaught errors: tells the user if a client is no longer connected, and logs all other errors. */
@Injectable({ providedIn: 'root' })
export class AppErrorHandler implements ErrorHandler {
  // Get services only when an error occurs: Angular creates the error handler before them.
  private readonly injector = inject(Injector);

  handleError(error: unknown) {
    // zone.js wraps an unhandled rejection in another error, whose message can contain URLs: use the original error.
    const cause = (error as { rejection?: unknown } | undefined)?.rejection ?? error;
    if (cause instanceof InactiveClientError) this.injector.get(NgZone).run(() => this.explain(cause));
    else if (cause) this.injector.get(Logger).error(describeError(cause));
  }

  private async explain(error: InactiveClientError) {
    const text = this.injector.get(TranslateService).instant(error.getMessageId()) as string;
    error.setTranslatedMessage(new ReplacePipe().transform(text, error.getMessageTokenValues()));
    const navController = this.injector.get(NavController);
    await navController.navigateBack(error.getRedirectUrl(), { animated: false });
    await navController.navigateForward('/error', { animated: false, state: { error } });
  }
}
