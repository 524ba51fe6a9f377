import { ApplicationRef, createComponent, DOCUMENT, EnvironmentInjector, inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { textWithEllipsis } from '@common/core/texts';
import { InterruptedWritesService } from '@common/backend/interrupted-writes.service';
import { LoadingController } from '@ionic/angular/loading-controller';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, filter, first, firstValueFrom, merge, Subscription } from 'rxjs';

import { PlatformService } from './platform.service';

const INNER_CONTENT_ID = 'loadingSpinnerInnerContent';
const CONTENT_BLOCKED_CLASS = 'content-behind-spinner';

/**
 * Shows a spinner at the bottom of the page during a longer operation. The page stays visible, but taps and the phone's
 * back button are disabled. The spinner closes when another page opens, for example from a notification, and when the
 * connection is lost during a write.
 */
@Injectable({ providedIn: 'root' })
export class LoadingSpinnerService {
  private readonly loadingController = inject(LoadingController);
  private readonly translateService = inject(TranslateService);
  private readonly applicationRef = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly page = inject(DOCUMENT).body;
  private readonly platformService = inject(PlatformService);
  private readonly isLoading = new BehaviorSubject(false);
  private spinner?: HTMLIonLoadingElement;
  private backButton = Subscription.EMPTY;

  isPresent = false;

  constructor() {
    const leaving = inject(Router).events.pipe(filter(event => event instanceof NavigationStart));
    merge(leaving, inject(InterruptedWritesService).interruption).subscribe(() => void this.dismiss());
  }

  /** Shows the spinner until `dismiss` is called, but for at most `timeout` ms. 0 means no limit. */
  async present(message = '', timeout = 30_000): Promise<HTMLIonLoadingElement> {
    this.isLoading.next(true);
    this.backButton.unsubscribe();
    this.backButton = this.platformService.disableBackButton();
    this.blockContent(true);
    try {
      const htmlAttributes = { 'aria-label': this.translateService.instant(message || 'global-common.loading') };
      const spinner = await this.loadingController.create({
        cssClass: 'loading-spinner',
        spinner: null,
        showBackdrop: false,
        duration: timeout,
        htmlAttributes,
      });
      // close the previous spinner: `dismiss` closes only the latest
      this.close(this.spinner);
      this.spinner = spinner;
      const destroyContent = this.fill(spinner, message);
      void spinner.onDidDismiss().then(() => {
        destroyContent();
        if (this.spinner === spinner) this.end();
      });
      await spinner.present();
      if (this.spinner === spinner) this.isPresent = true;
      else this.close(spinner);
      return spinner;
    } catch (error) {
      this.end();
      throw error;
    } finally {
      this.isLoading.next(false);
    }
  }

  /** Closes the spinner. If it is still opening, waits for that first. */
  async dismiss(): Promise<boolean> {
    await firstValueFrom(this.isLoading.pipe(first(isLoading => !isLoading)));
    if (!this.isPresent) return true;
    return (await this.spinner?.dismiss().catch(() => false)) ?? true;
  }

  private close(spinner?: HTMLIonLoadingElement) {
    void spinner?.dismiss().catch(() => false);
  }

  private end() {
    this.isPresent = false;
    this.spinner = undefined;
    this.backButton.unsubscribe();
    this.blockContent(false);
  }

  private blockContent(isBlocked: boolean) {
    setTimeout(() => this.page.classList.toggle(CONTENT_BLOCKED_CLASS, isBlocked));
  }

  private fill(spinner: HTMLIonLoadingElement, message: string) {
    const hostElement = this.page.ownerDocument.createElement('div');
    hostElement.id = INNER_CONTENT_ID;
    spinner.querySelector('.loading-wrapper')?.append(hostElement);
    const content = createComponent(LoadingSpinnerComponent, {
      hostElement,
      environmentInjector: this.environmentInjector,
    });
    content.setInput('size', 'xsmall');
    content.setInput('showMessage', Boolean(message));
    if (message) content.setInput('message', textWithEllipsis(this.translateService, message));
    this.applicationRef.attachView(content.hostView);
    return () => content.destroy();
  }
}
