import { Component, inject } from '@angular/core';
import { appVersion } from '@mobile/app/app-version';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { PlatformService } from '@mobile/shell/platform.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

@Component({
  selector: 'app-about',
  imports: [PAGE_PARTS],
  template: `
    <header>
      <app-header [headerOptions]="{ headerTitleKey: 'about.title', backButtonDefaultHref: '/site-list' }" />
    </header>
    <ion-content>
      <p>
        {{ 'about.text-app-version.before' | translate }} <strong>{{ version | translate }}</strong>
        {{ 'about.text-app-version.after' | translate }}
      </p>
      <app-section-separator text="about.label-legal" />
      <ul role="list" class="rows">
        @for (document of documents; track document.address) {
          <li>
            <button type="button" class="plain-row" (click)="open(document.address)">
              <div>{{ document.label | translate }}</div>
              <i aria-hidden="true" class="qv-new-window"></i>
            </button>
          </li>
        }
      </ul>
    </ion-content>
  `,
  styles: `
    p {
      margin: 0;
      padding: var(--qv-space-3) var(--qv-edge);
    }
    i {
      color: var(--qv-accent);
      font-size: 1.25rem;
    }
  `,
})
export class AboutPage {
  private readonly phoneBrowser = inject(PhoneBrowser);
  private readonly translateService = inject(TranslateService);

  protected readonly version = inject(PlatformService).isMobileOnBrowser
    ? 'about.version-in-browser'
    : appVersion.version;
  protected readonly documents = [
    { label: 'about.link-end-user-license', address: 'terms-url' },
    { label: 'about.link-data-privacy-policy', address: 'privacy-url' },
  ];

  protected open(address: string) {
    this.phoneBrowser.open(this.translateService.instant(address));
  }
}
