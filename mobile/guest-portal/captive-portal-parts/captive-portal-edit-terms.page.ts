import { Component } from '@angular/core';
import { InternalPortalSettings } from '@common/guest-portal/internal-portal-settings';

import { CAPTIVE_PORTAL_EDITOR } from '../captive-portal.service';
import { CAPTIVE_PORTAL_PART_BLOCKS } from './captive-portal-part-blocks';
import { CaptivePortalPartPageBase, rangeOf } from './captive-portal-part-page-base';

const TEXTS = 'guest-portal.internal-ack';

@Component({
  selector: 'app-captive-portal-edit-terms',
  imports: [CAPTIVE_PORTAL_PART_BLOCKS],
  providers: [CAPTIVE_PORTAL_EDITOR],
  templateUrl: './captive-portal-part.page.html',
  styleUrl: './captive-portal-part.scss',
})
export class CaptivePortalEditTermsPage extends CaptivePortalPartPageBase {
  protected readonly pageName = 'captive-portal-edit-terms';
  protected readonly title = 'guest-portal.internal-ack.design-editor-terms-and-conditions-title';

  constructor() {
    super();
    const limits = InternalPortalSettings;
    this.edit([
      {
        name: 'termsTitle',
        id: '-title-text',
        kind: 'text',
        label: `${TEXTS}.label-title-text`,
        maxLength: limits.TERMS_TITLE_MAX_LENGTH,
      },
      {
        name: 'termsTitleFontSizeInPx',
        id: '-title-font-size',
        kind: 'range',
        label: `${TEXTS}.label-font-size`,
        options: rangeOf(
          limits.TERMS_TITLE_FONT_SIZE_MIN,
          limits.TERMS_TITLE_FONT_SIZE_MAX,
          limits.TERMS_TITLE_FONT_SIZE_STEP,
        ),
      },
      { name: 'termsTitleFontColor', id: '-title-font-color', kind: 'color', label: `${TEXTS}.label-font-color` },
      { name: 'termsTitleFontFamily', id: '-title-font-family', kind: 'font', label: `${TEXTS}.label-font-family` },
      {
        name: 'termsContent',
        id: '-content',
        kind: 'area',
        label: `${TEXTS}.label-terms-content`,
        maxLength: limits.TERMS_CONTENT_MAX_LENGTH,
      },
      {
        name: 'termsAgreeText',
        id: '-agree-text',
        kind: 'text',
        label: `${TEXTS}.label-agree-text`,
        maxLength: limits.TERMS_AGREE_TEXT_MAX_LENGTH,
      },
      {
        name: 'termsAgreeTextFontColor',
        id: '-agree-text-font-color',
        kind: 'color',
        label: `${TEXTS}.label-font-color`,
      },
      {
        name: 'termsAgreeTextFontFamily',
        id: '-agree-text-font-family',
        kind: 'font',
        label: `${TEXTS}.label-font-family`,
      },
    ]);
  }
}
