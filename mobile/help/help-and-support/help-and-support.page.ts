import { Component, inject } from '@angular/core';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Links to help outside the application. */
@Component({
  selector: 'app-help-and-support',
  imports: [PAGE_PARTS, LinkItemBlockComponent],
  template: `
    <header>
      <app-header [headerOptions]="{ headerTitleKey: 'help-support.title', backButtonDefaultHref: '/' }" />
    </header>
    <ion-content>
      <app-section-separator text="help-support.contact.help-title">
        <p class="under-heading">{{ 'help-support.contact.help-text' | translate }}</p>
        <app-link-item-block
          iconName="qv-help-circled"
          label="help-support.contact.help-center"
          (click)="open('online-help-url')"
        />
        <app-link-item-block iconName="qv-community" label="help-support.community" (click)="open('community-url')" />
      </app-section-separator>
      <app-section-separator text="help-support.contact.title">
        <p class="under-heading">{{ 'help-support.contact.text' | translate }}</p>
        <app-link-item-block
          iconName="qv-headphone"
          label="help-support.contact.support-center"
          (click)="open('contact-support-url')"
        />
      </app-section-separator>
    </ion-content>
  `,
})
export class HelpAndSupportPage {
  private readonly phoneBrowser = inject(PhoneBrowser);
  private readonly translateService = inject(TranslateService);

  protected open(address: string) {
    this.phoneBrowser.open(this.translateService.instant(address));
  }
}
