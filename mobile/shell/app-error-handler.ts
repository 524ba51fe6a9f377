import { ErrorHandler, inject, Injectable, Injector, NgZone } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';

import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { ReplacePipe } from '@common/core/replace.pipe';

import { InactiveClientError } from './inactive-client-error';

/** Handles uncaught errors: explains those that concern the user, and logs the rest. */
@Injectable({ providedIn: 'root' })
export class AppErrorHandler implements ErrorHandler {
  // Angular creates the error handler before the services of the application.
  private readonly injector = inject(Injector);

  handleError(error: unknown) {
    // An unhandled rejection is wrapped in an error whose message quotes it, including URLs: use only the cause.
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
