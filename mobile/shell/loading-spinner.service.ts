import { ApplicationRef, createComponent, DOCUMENT, EnvironmentInjector, inject, Injectable } from '@angular/core';
import { textWithEllipsis } from '@common/core/texts';
import { LoadingController } from '@ionic/angular/loading-controller';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, first, firstValueFrom } from 'rxjs';

const INNER_CONTENT_ID = 'loadingSpinnerInnerContent';
const CONTENT_BLOCKED_CLASS = 'content-behind-spinner';

/** Says at the foot of the page that a longer operation runs. The page stays in sight and takes no touch meanwhile. */
@Injectable({ providedIn: 'root' })
export class LoadingSpinnerService {
  private readonly loadingController = inject(LoadingController);
  private readonly translateService = inject(TranslateService);
  private readonly applicationRef = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly page = inject(DOCUMENT).body;
  private readonly isLoading = new BehaviorSubject(false);
  private spinner?: HTMLIonLoadingElement;

  isPresent = false;

  /** Closes by itself after the time-out in ms; 0 keeps it until it is dismissed. */
  async present(message = '', timeout = 30_000): Promise<HTMLIonLoadingElement> {
    this.isLoading.next(true);
    this.blockContent(true);
    try {
      const htmlAttributes = { 'aria-label': this.translateService.instant(message || 'global-common.loading') };
      const spinner = await this.loadingController.create({ cssClass: 'loading-spinner', spinner: null, showBackdrop: false, duration: timeout, htmlAttributes });
      this.spinner = spinner;
      const destroyContent = this.fill(spinner, message);
      void spinner.onDidDismiss().then(() => {
        destroyContent();
        if (this.spinner === spinner) this.end();
      });
      await spinner.present();
      this.isPresent = true;
      return spinner;
    } catch (error) {
      this.end();
      throw error;
    } finally {
      this.isLoading.next(false);
    }
  }

  /** A call that comes while the spinner is still being shown takes it away afterwards. */
  async dismiss(): Promise<boolean> {
    await firstValueFrom(this.isLoading.pipe(first(isLoading => !isLoading)));
    if (!this.isPresent) return true;
    return (await this.spinner?.dismiss().catch(() => false)) ?? true;
  }

  private end() {
    this.isPresent = false;
    this.blockContent(false);
  }

  private blockContent(isBlocked: boolean) {
    setTimeout(() => this.page.classList.toggle(CONTENT_BLOCKED_CLASS, isBlocked));
  }

  private fill(spinner: HTMLIonLoadingElement, message: string) {
    const hostElement = this.page.ownerDocument.createElement('div');
    hostElement.id = INNER_CONTENT_ID;
    spinner.querySelector('.loading-wrapper')?.append(hostElement);
    const content = createComponent(LoadingSpinnerComponent, { hostElement, environmentInjector: this.environmentInjector });
    content.setInput('size', 'xsmall');
    content.setInput('showMessage', Boolean(message));
    if (message) content.setInput('message', textWithEllipsis(this.translateService, message));
    this.applicationRef.attachView(content.hostView);
    return () => content.destroy();
  }
}
