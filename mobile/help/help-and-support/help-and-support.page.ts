import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonList } from '@ionic/angular/ion-list';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

/** Leads to the help outside of the application. */
@Component({
  selector: 'app-help-and-support',
  imports: [HeaderComponent, IonContent, IonHeader, IonList, LinkItemBlockComponent, TranslatePipe],
  template: `
    <ion-header><app-header [headerOptions]="{ headerTitleKey: 'help-support.title', backButtonDefaultHref: '/' }" /></ion-header>
    <ion-content>
      <section>
        <h2>{{ 'help-support.contact.help-title' | translate }}</h2>
        <p>{{ 'help-support.contact.help-text' | translate }}</p>
      </section>
      <ion-list inset>
        <app-link-item-block iconName="qv-help-circled" label="help-support.contact.help-center" (click)="open('online-help-url')" />
        <app-link-item-block iconName="qv-community" label="help-support.community" (click)="open('community-url')" />
      </ion-list>
      <section>
        <h2>{{ 'help-support.contact.title' | translate }}</h2>
        <p>{{ 'help-support.contact.text' | translate }}</p>
      </section>
      <ion-list inset><app-link-item-block iconName="qv-headphone" label="help-support.contact.support-center" (click)="open('contact-support-url')" /></ion-list>
    </ion-content>
  `,
  styles: `
    section {
      margin: var(--qv-space-5) var(--qv-space-4) 0;
    }
    p {
      margin: var(--qv-space-2) 0 0;
      color: var(--qv-muted);
    }
  `,
})
export class HelpAndSupportPage {
  private readonly phoneBrowser = inject(PhoneBrowser);
  private readonly translateService = inject(TranslateService);

  protected open(address: string) {
    this.phoneBrowser.open(this.translateService.instant(address));
  }
}
