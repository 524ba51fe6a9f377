import { Component, input, output } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { PastilleComponent } from '@mobile/blocks/pastille.component';
import { TranslatePipe } from '@ngx-translate/core';

/** The layout of a step that only explains something. */
@Component({
  selector: 'app-initial-setup-content',
  imports: [ButtonSquareComponent, IonContent, PageHeaderComponent, PastilleComponent, TranslatePipe],
  template: `
    <ion-content [id]="pageName() + '-page-content'">
      <app-page-header [title]="pageHeader()" />
      <!-- innerHTML is safe here: the text comes from the translations and contains bold words -->
      <p class="under-heading" [innerHTML]="description() | translate"></p>
      <app-pastille [icon]="pastilleIcon()" />
    </ion-content>
    <footer>
      <app-button-square
        type="primary"
        [id]="pageName() + '-page-next-button'"
        title="initial-setup-buttons.continue"
        (buttonClick)="continueClick.emit()"
      />
    </footer>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class InitialSetupContentComponent {
  readonly pageName = input.required<string>();
  readonly pageHeader = input('');
  readonly description = input('');
  readonly pastilleIcon = input<string>();

  readonly continueClick = output();
}
