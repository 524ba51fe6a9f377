import { Component } from '@angular/core';
import { CustomValidators } from '@common/core/custom-validators';
import { InternalPortalSettings } from '@common/guest-portal/internal-portal-settings';

import { CAPTIVE_PORTAL_EDITOR } from '../captive-portal.service';
import { CAPTIVE_PORTAL_PART_BLOCKS } from './captive-portal-part-blocks';
import { CaptivePortalPartPageBase, rangeOf } from './captive-portal-part-page-base';

const TEXTS = 'guest-portal.internal-ack';

@Component({
  selector: 'app-captive-portal-edit-accept-button',
  imports: [CAPTIVE_PORTAL_PART_BLOCKS],
  providers: [CAPTIVE_PORTAL_EDITOR],
  templateUrl: './captive-portal-part.page.html',
  styleUrl: './captive-portal-part.scss',
})
export class CaptivePortalEditAcceptButtonPage extends CaptivePortalPartPageBase {
  protected readonly pageName = 'captive-portal-edit-accept-button';
  protected readonly title = 'guest-portal.internal-ack.design-editor-accept-button-title';

  constructor() {
    super();
    const limits = InternalPortalSettings;
    this.edit([
      {
        name: 'acceptBtnText',
        id: '-text',
        kind: 'text',
        label: `${TEXTS}.label-text`,
        maxLength: limits.ACCEPT_BUTTON_TEXT_MAX_LENGTH,
      },
      {
        name: 'redirectUrl',
        id: 'captive-portal-edit-redirect-url',
        kind: 'text',
        label: `${TEXTS}.label-redirect-url`,
        maxLength: limits.REDIRECT_URL_MAX_LENGTH,
        validators: [
          CustomValidators.validateBasicCharsetControl,
          CustomValidators.maxSize(limits.REDIRECT_URL_MAX_LENGTH),
          CustomValidators.validateUrl,
        ],
      },
      {
        name: 'acceptBtnBorderRadiusInPx',
        id: '-border-radius',
        kind: 'range',
        label: `${TEXTS}.label-border-radius`,
        options: rangeOf(
          limits.ACCEPT_BUTTON_BORDER_RADIUS_MIN,
          limits.ACCEPT_BUTTON_BORDER_RADIUS_MAX,
          limits.ACCEPT_BUTTON_BORDER_RADIUS_STEP,
        ),
      },
      {
        name: 'acceptBtnBackgroundColor',
        id: '-background-color',
        kind: 'color',
        label: `${TEXTS}.label-background-color`,
      },
      { name: 'acceptBtnFontColor', id: '-font-color', kind: 'color', label: `${TEXTS}.label-font-color` },
      { name: 'acceptBtnFontFamily', id: '-font-family', kind: 'font', label: `${TEXTS}.label-font-family` },
    ]);
  }
}
