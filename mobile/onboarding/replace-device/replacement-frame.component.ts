import { Component, input, output } from '@angular/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The layout of a page that explains a step of the replacement, with a single button. */
@Component({
  selector: 'app-replacement-frame',
  imports: [PAGE_PARTS],
  template: `
    <header [id]="pageName() + '-page-header'">
      <app-header
        [headerOptions]="{
          headerTitleKey: titleKey(),
          hideBackButton: !canGoBack(),
          backButtonDefaultHref: backTo(),
          hasAlertsButton: hasAlertsButton(),
        }"
      />
    </header>
    <ion-content [id]="pageName() + '-page-content'">
      <app-page-header [title]="heading()" [iconClass]="icon()" />
      <ng-content />
      @for (line of lines(); track $index) {
        <p class="under-heading">{{ line }}</p>
      }
    </ion-content>
    <footer>
      <app-button-square
        type="primary"
        [id]="buttonId()"
        [title]="button()"
        [disabled]="!canContinue()"
        (buttonClick)="buttonClick.emit()"
      />
    </footer>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ReplacementFrameComponent {
  readonly pageName = input.required<string>();
  readonly titleKey = input('replace-device.title');
  readonly hasAlertsButton = input(true);
  readonly canGoBack = input(true);
  /** Where "Back" leads if the page was opened by its URL. */
  readonly backTo = input<string>();
  /** The heading and the lines are translated texts. */
  readonly heading = input('');
  readonly lines = input<readonly string[]>([]);
  readonly icon = input<string>();
  readonly button = input.required<string>();
  readonly buttonId = input('');
  readonly canContinue = input(true);

  readonly buttonClick = output();
}
