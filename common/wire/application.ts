/**
 * String enums for the application itself: platform, branding, language, theme and tours.
 */
export enum ApiClientPlatform {
  Android = 'android',
  Ios = 'ios',
  Web = 'web',
}

export enum ApiMobilePlatform {
  Android = 'android',
  Ios = 'ios',
}

export enum ApiWhiteLabelling {
  Vantrel = 'Vantrel',
  Corvalo = 'Corvalo',
}

/**
 * A regional variant such as `zh-tw` is a value of its own. A lookup with `memberOf` doesn't fall
 * back from an unknown variant to `zh`.
 */
export enum ApiLanguage {
  De = 'de',
  En = 'en',
  Es = 'es',
  Fr = 'fr',
  It = 'it',
  Ja = 'ja',
  Ko = 'ko',
  Pt = 'pt',
  Zh = 'zh',
  ZhTw = 'zh-tw',
  ZhHk = 'zh-hk',
  ZhMo = 'zh-mo',
}

export enum ApiThemingMode {
  Default = 'default',
  Light = 'light',
  Dark = 'dark',
}

export enum ApiTourAction {
  DeactivateTour = 'deactivateTour',
  IsTourAvailable = 'isTourAvailable',
}
