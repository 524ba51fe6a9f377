import { Component, computed, input, output } from '@angular/core';
import { injectSitePath } from '@mobile/site/inject-site-path';

import { PAGE_PARTS } from '../../../blocks/page-parts';

/** The layout of pages that change an account of the site: the content, and the buttons below. */
@Component({
  selector: 'app-site-account-frame',
  imports: [PAGE_PARTS],
  host: { '[attr.title]': 'null', style: 'display: contents' },
  template: `
    <header [id]="name() + '-page-header'"><app-header [headerOptions]="headerOptions()" /></header>
    <ion-content [id]="name() + '-page-content'"
      ><div class="content ion-padding-horizontal"><ng-content /></div
    ></ion-content>
    <footer class="ion-padding-horizontal">
      <app-button-square
        type="primary"
        [id]="name() + '-apply-button'"
        [title]="action()"
        [disabled]="isDisabled()"
        (buttonClick)="apply.emit()"
      />
      @if (canCancel()) {
        <app-button-square [id]="name() + '-cancel-button'" title="global-common.cancel" (buttonClick)="leave.emit()" />
      }
    </footer>
  `,
  styles: `
    .content {
      padding-block: var(--qv-space-4);
    }
  `,
})
export class SiteAccountFrameComponent {
  private readonly parentAddress = injectSitePath('administration');

  readonly name = input.required<string>();
  readonly title = input.required<string>();
  readonly action = input.required<string>();
  readonly isDisabled = input(false);
  readonly canCancel = input(true);

  readonly apply = output();
  readonly leave = output();

  protected readonly headerOptions = computed(() => ({
    headerTitleKey: this.title(),
    hasAlertsButton: true,
    backButtonDefaultHref: this.parentAddress,
  }));
}
