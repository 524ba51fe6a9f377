/**
 * String enums that describe network clients: how they are connected and authenticated, what they
 * run, and how they get on or off the watchlist. The values are compared exactly, including case,
 * spaces and punctuation.
 */
export enum ApiClientType {
  Wireless = 'wireless',
  Wired = 'wired',
}

/**
 * The spelling is not uniform: most values look like display names, but `unknown` is in lower case
 * and `webOS` starts with a small letter. Changing a value for display would break the lookup by
 * value.
 */
export enum ApiOperatingSystem {
  Win95 = 'Win 95',
  Win98 = 'Win 98',
  Win2000 = 'Win 2000',
  Win7 = 'Win 7',
  WinVista = 'Win Vista',
  WinXP = 'Win XP',
  WinME = 'Win ME',
  WinCE = 'Win CE',
  WinNT = 'Win NT',
  WindowsPhone7 = 'Windows Phone 7',
  WindowsMobile = 'Windows Mobile',
  Win10 = 'Win 10',
  Win8 = 'Win 8',
  Windows = 'Windows',
  WindowsPhone = 'Windows Phone',
  WinServer = 'Win Server',
  Android = 'Android',
  Apple = 'Apple',
  AppleTV = 'AppleTV',
  IPad = 'iPad',
  IPhone = 'iPhone',
  IPod = 'iPod',
  OSX = 'OS X',
  Linux = 'Linux',
  BlackBerry = 'BlackBerry',
  ChromeOS = 'Chrome OS',
  Kindle = 'Kindle',
  Nintendo3DS = 'Nintendo 3DS',
  NintendoWii = 'Nintendo Wii',
  Nook = 'Nook',
  PSVita = 'PS Vita',
  PS3 = 'PS3',
  PSP = 'PSP',
  RIMTablet = 'RIM Tablet',
  Roku = 'Roku',
  Symbian = 'Symbian',
  Xbox = 'Xbox',
  WebOS = 'webOS',
  Unknown = 'unknown',
}

export enum ApiWiredClientType {
  Edge = 'edge',
  Infrastructure = 'infrastructure',
}

/**
 * An identifier can't start with a digit, so the names get the prefix `Type`, and the dot is
 * dropped: "802.11ac" becomes `Type80211Ac`.
 */
export enum ApiWirelessProtocol {
  Type80211A = '802.11a',
  Type80211B = '802.11b',
  Type80211G = '802.11g',
  Type80211N = '802.11n',
  Type80211Ac = '802.11ac',
  Type80211Ax = '802.11ax',
}

export enum ApiClientAuthenticationType {
  None = 'none',
  Psk = 'psk',
  CaptivePortal = 'captive-portal',
  Type8021X = '802.1x',
}

export enum ApiWatchlistAction {
  AddToWatchlist = 'addToWatchlist',
  RemoveFromWatchlist = 'removeFromWatchlist',
}
