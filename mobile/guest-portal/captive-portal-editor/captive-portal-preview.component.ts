import { Component, input, output } from '@angular/core';
import type { InternalPortalSettings } from '@common/guest-portal/internal-portal-settings';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * A preview of the page that guests see. A tap on a part of it opens the page to edit that part.
 *
 * The settings are only used as text and as single style properties, so that they can't inject markup or styles.
 */
@Component({
  selector: 'app-captive-portal-preview',
  imports: [TranslatePipe],
  template: `
    @let page = settings();
    <div class="portal" [class.readonly]="readonly()" [style.background-color]="page.backgroundColor">
      <button
        type="button"
        class="background"
        [attr.aria-label]="'guest-portal.internal-ack.design-editor-background-title' | translate"
        (click)="editPart.emit('captive-portal-edit-background')"
      ></button>
      <button
        type="button"
        class="part"
        data-testid="welcome-message"
        (click)="editPart.emit('captive-portal-edit-welcome-message')"
      >
        <span
          class="welcome"
          [style.color]="page.welcomeMsgFontColor"
          [style.font-family]="page.welcomeMsgFontFamily"
          [style.font-size.px]="page.welcomeMsgFontSizeInPx"
          >{{ page.welcomeMsgText }}</span
        >
      </button>
      @if (logo()) {
        <img alt="" [src]="logo()" />
      }
      <button type="button" class="part" data-testid="terms" (click)="editPart.emit('captive-portal-edit-terms')">
        <span
          class="title"
          [style.color]="page.termsTitleFontColor"
          [style.font-family]="page.termsTitleFontFamily"
          [style.font-size.px]="page.termsTitleFontSizeInPx"
          >{{ page.termsTitle }}</span
        >
        <span class="terms">{{ page.termsContent }}</span>
        <span
          class="agree"
          [style.color]="page.termsAgreeTextFontColor"
          [style.font-family]="page.termsAgreeTextFontFamily"
          ><i aria-hidden="true" class="qv-checkmark"></i>{{ page.termsAgreeText }}</span
        >
      </button>
      <button
        type="button"
        class="part"
        data-testid="accept-button"
        (click)="editPart.emit('captive-portal-edit-accept-button')"
      >
        <span
          class="accept"
          [style.color]="page.acceptBtnFontColor"
          [style.font-family]="page.acceptBtnFontFamily"
          [style.background-color]="page.acceptBtnBackgroundColor"
          [style.border-radius.px]="page.acceptBtnBorderRadiusInPx"
          >{{ page.acceptBtnText }}</span
        >
      </button>
    </div>
  `,
  styleUrl: './captive-portal-preview.component.scss',
})
export class CaptivePortalPreviewComponent {
  readonly settings = input.required<InternalPortalSettings>();
  readonly readonly = input(false);

  /** The path of the page for the selected part. */
  readonly editPart = output<string>();

  protected logo() {
    return toPicture(this.settings().logoImageFile);
  }
}

/** Accepts only data URLs, so that the preview never requests anything from another server. */
export function toPicture(address?: string) {
  return address?.startsWith('data:image/') ? address : undefined;
}
