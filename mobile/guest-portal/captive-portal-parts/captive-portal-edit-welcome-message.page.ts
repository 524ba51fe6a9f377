import { Component } from '@angular/core';
import { InternalPortalSettings } from '@common/guest-portal/internal-portal-settings';

import { CAPTIVE_PORTAL_EDITOR } from '../captive-portal.service';
import { CAPTIVE_PORTAL_PART_BLOCKS } from './captive-portal-part-blocks';
import { CaptivePortalPartPageBase, rangeOf } from './captive-portal-part-page-base';

const TEXTS = 'guest-portal.internal-ack';

@Component({
  selector: 'app-captive-portal-edit-welcome-message',
  imports: [CAPTIVE_PORTAL_PART_BLOCKS],
  providers: [CAPTIVE_PORTAL_EDITOR],
  templateUrl: './captive-portal-part.page.html',
  styleUrl: './captive-portal-part.scss',
})
export class CaptivePortalEditWelcomeMessagePage extends CaptivePortalPartPageBase {
  protected readonly pageName = 'captive-portal-edit-welcome-message';
  protected readonly title = 'guest-portal.internal-ack.design-editor-welcome-message-title';

  constructor() {
    super();
    const limits = InternalPortalSettings;
    this.edit([
      {
        name: 'welcomeMsgText',
        id: '-text',
        kind: 'text',
        label: `${TEXTS}.label-text`,
        maxLength: limits.WELCOME_MSG_TEXT_MAX_LENGTH,
      },
      {
        name: 'welcomeMsgFontSizeInPx',
        id: '-font-size',
        kind: 'range',
        label: `${TEXTS}.label-font-size`,
        options: rangeOf(
          limits.WELCOME_MSG_FONT_SIZE_MIN,
          limits.WELCOME_MSG_FONT_SIZE_MAX,
          limits.WELCOME_MSG_FONT_SIZE_STEP,
        ),
      },
      { name: 'welcomeMsgFontColor', id: '-font-color', kind: 'color', label: `${TEXTS}.label-font-color` },
      { name: 'welcomeMsgFontFamily', id: '-font-family', kind: 'font', label: `${TEXTS}.label-font-family` },
    ]);
  }
}
