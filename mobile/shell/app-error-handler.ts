import { ErrorHandler, inject, Injectable, Injector, NgZone } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';

import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { ReplacePipe } from '@common/core/replace.pipe';

import { InactiveClientError } from './inactive-client-error';

/** Receives what nothing else caught: explains what the person should know, logs the rest. */
@Injectable({ providedIn: 'root' })
export class AppErrorHandler implements ErrorHandler {
  // The framework needs its error handler before the services of the application.
  private readonly injector = inject(Injector);

  handleError(error: unknown) {
    // A failure that nobody awaited comes wrapped in one whose message quotes it, addresses and all.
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
