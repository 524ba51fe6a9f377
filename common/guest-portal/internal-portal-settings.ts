import { parseUrl } from '@common/core/parse-url';

export type InternalPortalBody = Partial<Omit<InternalPortalSettings, 'prepareData'>>;

/** The texts and design of the page on which guests accept the terms. Sizes are in pixels. */
export class InternalPortalSettings {
  static readonly WELCOME_MSG_TEXT_MAX_LENGTH = 64;
  static readonly WELCOME_MSG_FONT_SIZE_MIN = 16;
  static readonly WELCOME_MSG_FONT_SIZE_MAX = 64;
  static readonly WELCOME_MSG_FONT_SIZE_STEP = 2;
  /**
   * Maximum length of the data URL. Despite the name of the constant, the unit is characters, not bits. `to-logo.ts`
   * also limits the longest side of the picture.
   */
  static readonly LOGO_IMAGE_MAXIMUM_SIZE_IN_BITS = 30_000;
  static readonly TERMS_TITLE_MAX_LENGTH = 128;
  static readonly TERMS_TITLE_FONT_SIZE_MIN = 12;
  static readonly TERMS_TITLE_FONT_SIZE_MAX = 24;
  static readonly TERMS_TITLE_FONT_SIZE_STEP = 2;
  static readonly TERMS_CONTENT_MAX_LENGTH = 16_384;
  static readonly TERMS_AGREE_TEXT_MAX_LENGTH = 128;
  static readonly ACCEPT_BUTTON_TEXT_MAX_LENGTH = 32;
  static readonly ACCEPT_BUTTON_BORDER_RADIUS_MIN = 0;
  static readonly ACCEPT_BUTTON_BORDER_RADIUS_MAX = 20;
  static readonly ACCEPT_BUTTON_BORDER_RADIUS_STEP = 1;
  static readonly REDIRECT_URL_MAX_LENGTH = 1023;
  static readonly FONT_FAMILY_OPTIONS = [
    'Arial',
    'Courier',
    'Georgia',
    'Helvetica',
    'Times New Roman',
    'Trebuchet MS',
    'Verdana',
  ] as const;

  backgroundColor?: string;
  welcomeMsgText?: string;
  welcomeMsgFontSizeInPx?: number;
  welcomeMsgFontColor?: string;
  welcomeMsgFontFamily?: string;
  /** The logo as a data URL. Empty if there is no logo. */
  logoImageFile?: string;
  termsTitle?: string;
  termsTitleFontSizeInPx?: number;
  termsTitleFontColor?: string;
  termsTitleFontFamily?: string;
  termsContent?: string;
  termsAgreeText?: string;
  termsAgreeTextFontColor?: string;
  termsAgreeTextFontFamily?: string;
  acceptBtnText?: string;
  acceptBtnBorderRadiusInPx?: number;
  acceptBtnBackgroundColor?: string;
  acceptBtnFontColor?: string;
  acceptBtnFontFamily?: string;
  /**
   * The URL to which guests are redirected after accepting the terms. If empty, they continue to the page that they
   * have requested.
   */
  redirectUrl = '';

  constructor(reply?: InternalPortalBody | null) {
    Object.assign(this, reply, { redirectUrl: reply?.redirectUrl ?? '' });
  }

  prepareData() {
    return {
      ...this,
      kind: 'captivePortalSettings',
      redirectUrl: parseUrl(this.redirectUrl)?.href ?? this.redirectUrl,
    };
  }
}
