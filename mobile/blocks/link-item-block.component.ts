/*
 * Draws a row whose contents stand once in the template `row`, while the inputs choose the element
 * around them: a link if there are `anchorProps`, otherwise a `div` if the row is read-only,
 * otherwise a button. The button has no click handler of its own, so a tap bubbles up to the host
 * element, where the parent can listen for it.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonRouterLinkWithHref } from '@ionic/angular/ion-router-link';
import { TranslatePipe } from '@ngx-translate/core';

import type { AnchorProps } from './anchor-props';

/** A link that a page shows as a row. */
export interface LinkItem {
  testId: string;
  icon: string;
  /** Translation key. */
  label: string;
  anchorProps: AnchorProps;
}

/** A row that opens another page. Without `anchorProps`, the page handles the tap itself. */
@Component({
  selector: 'app-link-item-block',
  imports: [IonRouterLinkWithHref, NgTemplateOutlet, RouterLink, TranslatePipe],
  host: { style: 'display: block' },
  template: `
    @if (anchorProps(); as anchor) {
      <a
        class="link-row"
        [attr.data-testid]="testId()"
        [routerLink]="anchor.routerLink"
        [relativeTo]="anchor.relativeTo ?? null"
        [queryParams]="anchor.queryParams"
      >
        <ng-container [ngTemplateOutlet]="row" />
      </a>
    } @else if (readonly()) {
      <div class="link-row" [attr.data-testid]="testId()"><ng-container [ngTemplateOutlet]="row" /></div>
    } @else {
      <button type="button" class="link-row" [attr.data-testid]="testId()">
        <ng-container [ngTemplateOutlet]="row" />
      </button>
    }
    <ng-template #row>
      @if (iconName()) {
        <i aria-hidden="true" [class]="iconName()"></i>
      }
      <div>
        <div class="text-bold">{{ label() | translate }}</div>
        @if (descriptiveLabel()) {
          <p class="description-grayed">{{ descriptiveLabel() | translate }}</p>
        }
        <ng-content />
      </div>
      @if (!readonly()) {
        <i aria-hidden="true" class="qv-carat-right"></i>
      }
    </ng-template>
  `,
})
export class LinkItemBlockComponent {
  readonly iconName = input<string>();
  readonly label = input('');
  /**
   * A translation key, like `label`. Null, undefined and an empty string leave out the paragraph.
   */
  readonly descriptiveLabel = input<string | null>();
  /**
   * Hides the arrow and turns a row without `anchorProps` into a `div`. A row with `anchorProps`
   * stays a link even then.
   */
  readonly readonly = input<boolean>();
  readonly anchorProps = input<AnchorProps>();
  /**
   * Set on the inner link, `div` or button, not on the host element.
   */
  readonly testId = input<string>();
}
