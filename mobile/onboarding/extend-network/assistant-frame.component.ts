import { Component, input } from '@angular/core';
import { injectSitePath } from '@mobile/site/inject-site-path';

import { PAGE_PARTS } from '../../blocks/page-parts';

/**
 * The layout of the pages that explain how to add devices. The content consists of the buttons in the footer and,
 * optionally, an element with the attribute `assistant-body`, which appears above them.
 */
@Component({
  selector: 'app-assistant-frame',
  imports: [PAGE_PARTS],
  template: `
    <header [id]="pageName() + '-page-header'">
      <app-header [headerOptions]="{ headerTitleKey: 'extend-devices-list.title', backButtonDefaultHref: listPath }" />
    </header>
    <ion-content [id]="pageName() + '-page-content'">
      @if (header()) {
        <app-page-header [title]="header()" [iconClass]="icon()" />
      }
      @for (line of lines(); track $index) {
        <p class="under-heading">{{ line }}</p>
      }
      <ng-content select="[assistant-body]" />
    </ion-content>
    <footer><ng-content /></footer>
  `,
  styles: `
    :host {
      display: contents;
    }
    footer:empty {
      display: none;
    }
  `,
})
export class AssistantFrameComponent {
  protected readonly listPath = injectSitePath('tabs', 'inventory', 'device-list');

  readonly pageName = input.required<string>();
  readonly header = input('');
  readonly icon = input<string>();
  readonly lines = input<readonly string[]>([]);
}
