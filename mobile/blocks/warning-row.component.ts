import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { FormattedText } from '@common/core/formatted-text';
import { IonRouterLinkWithHref } from '@ionic/angular/ion-router-link';
import { TranslatePipe } from '@ngx-translate/core';

import type { AnchorProps } from './anchor-props';
import { FormattedTextComponent } from './formatted-text.component';

export interface WarningRowAnchor {
  text: string;
  anchorProps: AnchorProps;
}

export interface WarningRowOptions {
  testId?: string;
  text?: string | FormattedText;
  type?: string;
  asError?: boolean;
  padding?: string;
  anchor?: WarningRowAnchor;
  useDefaultIconColor?: boolean;
}

const ICONS: Partial<Record<string, string>> = {
  alert: 'qv-alert',
  info: 'qv-info-circled',
  blocked: 'qv-client-blocked',
};

/** A line with information, a warning or an error, and an optional link. */
@Component({
  selector: 'app-warning-row',
  imports: [FormattedTextComponent, IonRouterLinkWithHref, RouterLink, TranslatePipe],
  host: { '[attr.data-testid]': 'row().testId' },
  template: `
    @let content = row();
    <div class="plain-row" [class]="content.padding" [class.as-error]="content.asError">
      <i
        aria-hidden="true"
        class="icon-content {{ icon() }}"
        [class.warning-icon]="content.useDefaultIconColor"
        [class.error-icon]="content.asError"
      ></i>
      <div class="text">
        <div class="label description-grayed warning-message"><app-formatted-text [text]="content.text" /></div>
        <ng-content />
        @if (content.anchor; as anchor) {
          <a
            class="warning-row-anchor link-text"
            [routerLink]="anchor.anchorProps.routerLink"
            [relativeTo]="anchor.anchorProps.relativeTo ?? null"
            [queryParams]="anchor.anchorProps.queryParams"
            >{{ anchor.text | translate }}</a
          >
        }
      </div>
    </div>
  `,
  styleUrl: './warning-row.component.scss',
})
export class WarningRowComponent {
  readonly testId = input('');
  readonly text = input<string | FormattedText>();
  readonly iconType = input('info');
  readonly padding = input('ion-padding');
  readonly asError = input(false);
  readonly useDefaultIconColor = input(true);
  readonly anchor = input<WarningRowAnchor>();
  /** Replaces all other inputs. */
  readonly options = input<WarningRowOptions>();

  protected readonly row = computed((): WarningRowOptions => {
    const options = this.options();
    if (options)
      return {
        type: 'info',
        padding: 'padding-small ion-padding-vertical',
        useDefaultIconColor: true,
        ...present(options),
      };
    return {
      testId: this.testId(),
      text: this.text(),
      type: this.iconType(),
      padding: this.padding(),
      asError: this.asError(),
      useDefaultIconColor: this.useDefaultIconColor(),
      anchor: this.anchor(),
    };
  });

  protected readonly icon = computed(() => ICONS[this.row().type ?? ''] ?? '');
}

function present(options: WarningRowOptions): WarningRowOptions {
  return Object.fromEntries(Object.entries(options).filter(([, value]) => value !== undefined));
}
