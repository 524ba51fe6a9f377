import { EnumBase } from '@common/core/enum-base';
import { ApiOperatingSystem } from '@common/wire/clients';

// prettier-ignore
export class OperatingSystemEnum extends EnumBase {
  static readonly members: OperatingSystemEnum[] = [];
  static readonly WIN_95 = this.addMember({ apiId: ApiOperatingSystem.Win95, str: 'operating-system-enum.WIN_95.str', icon: 'qv-os-windows7' });
  static readonly WIN_98 = this.addMember({ apiId: ApiOperatingSystem.Win98, str: 'operating-system-enum.WIN_98.str', icon: 'qv-os-windows7' });
  static readonly WIN_2000 = this.addMember({ apiId: ApiOperatingSystem.Win2000, str: 'operating-system-enum.WIN_2000.str', icon: 'qv-os-windows7' });
  static readonly WIN_7 = this.addMember({ apiId: ApiOperatingSystem.Win7, str: 'operating-system-enum.WIN_7.str', icon: 'qv-os-windows7' });
  static readonly WIN_VISTA = this.addMember({ apiId: ApiOperatingSystem.WinVista, str: 'operating-system-enum.WIN_VISTA.str', icon: 'qv-os-windows7' });
  static readonly WIN_XP = this.addMember({ apiId: ApiOperatingSystem.WinXP, str: 'operating-system-enum.WIN_XP.str', icon: 'qv-os-windows7' });
  static readonly WIN_ME = this.addMember({ apiId: ApiOperatingSystem.WinME, str: 'operating-system-enum.WIN_ME.str', icon: 'qv-os-windows7' });
  static readonly WIN_CE = this.addMember({ apiId: ApiOperatingSystem.WinCE, str: 'operating-system-enum.WIN_CE.str', icon: 'qv-os-windows7' });
  static readonly WIN_NT = this.addMember({ apiId: ApiOperatingSystem.WinNT, str: 'operating-system-enum.WIN_NT.str', icon: 'qv-os-windows7' });
  static readonly WIN_PHONE_7 = this.addMember({ apiId: ApiOperatingSystem.WindowsPhone7, str: 'operating-system-enum.WIN_PHONE_7.str', icon: 'qv-os-windows7' });
  static readonly WIN_MOBILE = this.addMember({ apiId: ApiOperatingSystem.WindowsMobile, str: 'operating-system-enum.WIN_MOBILE.str', icon: 'qv-os-windows7' });
  static readonly WIN_10 = this.addMember({ apiId: ApiOperatingSystem.Win10, str: 'operating-system-enum.WIN_10.str', icon: 'qv-os-windows8' });
  static readonly WIN_8 = this.addMember({ apiId: ApiOperatingSystem.Win8, str: 'operating-system-enum.WIN_8.str', icon: 'qv-os-windows8' });
  static readonly WINDOWS = this.addMember({ apiId: ApiOperatingSystem.Windows, str: 'operating-system-enum.WINDOWS.str', icon: 'qv-os-windows8' });
  static readonly WIN_PHONE = this.addMember({ apiId: ApiOperatingSystem.WindowsPhone, str: 'operating-system-enum.WIN_PHONE.str', icon: 'qv-os-windows8' });
  static readonly WIN_SERVER = this.addMember({ apiId: ApiOperatingSystem.WinServer, str: 'operating-system-enum.WIN_SERVER.str', icon: 'qv-os-windows8' });
  static readonly ANDROID = this.addMember({ apiId: ApiOperatingSystem.Android, str: 'operating-system-enum.ANDROID.str', icon: 'qv-os-android' });
  static readonly APPLE = this.addMember({ apiId: ApiOperatingSystem.Apple, str: 'operating-system-enum.APPLE.str', icon: 'qv-os-apple' });
  static readonly APPLE_TV = this.addMember({ apiId: ApiOperatingSystem.AppleTV, str: 'operating-system-enum.APPLE_TV.str', icon: 'qv-os-apple' });
  static readonly IPAD = this.addMember({ apiId: ApiOperatingSystem.IPad, str: 'operating-system-enum.IPAD.str', icon: 'qv-os-apple' });
  static readonly IPHONE = this.addMember({ apiId: ApiOperatingSystem.IPhone, str: 'operating-system-enum.IPHONE.str', icon: 'qv-os-apple' });
  static readonly IPOD = this.addMember({ apiId: ApiOperatingSystem.IPod, str: 'operating-system-enum.IPOD.str', icon: 'qv-os-apple' });
  static readonly OS_X = this.addMember({ apiId: ApiOperatingSystem.OSX, str: 'operating-system-enum.OS_X.str', icon: 'qv-os-apple' });
  static readonly LINUX = this.addMember({ apiId: ApiOperatingSystem.Linux, str: 'operating-system-enum.LINUX.str', icon: 'qv-os-linux' });
  static readonly BLACKBERRY = this.addMember({ apiId: ApiOperatingSystem.BlackBerry, str: 'operating-system-enum.BLACKBERRY.str', icon: 'qv-os-blackberry' });
  static readonly CHROME_OS = this.addMember({ apiId: ApiOperatingSystem.ChromeOS, str: 'operating-system-enum.CHROME_OS.str', icon: 'qv-os-chrome' });
  static readonly KINDLE = this.addMember({ apiId: ApiOperatingSystem.Kindle, str: 'operating-system-enum.KINDLE.str', icon: 'qv-os-other' });
  static readonly NINTENDO_3DS = this.addMember({ apiId: ApiOperatingSystem.Nintendo3DS, str: 'operating-system-enum.NINTENDO_3DS.str', icon: 'qv-os-other' });
  static readonly NINTENDO_WII = this.addMember({ apiId: ApiOperatingSystem.NintendoWii, str: 'operating-system-enum.NINTENDO_WII.str', icon: 'qv-os-other' });
  static readonly NOOK = this.addMember({ apiId: ApiOperatingSystem.Nook, str: 'operating-system-enum.NOOK.str', icon: 'qv-os-other' });
  static readonly PS_VITA = this.addMember({ apiId: ApiOperatingSystem.PSVita, str: 'operating-system-enum.PS_VITA.str', icon: 'qv-os-playstation' });
  static readonly PS3 = this.addMember({ apiId: ApiOperatingSystem.PS3, str: 'operating-system-enum.PS3.str', icon: 'qv-os-playstation' });
  static readonly PSP = this.addMember({ apiId: ApiOperatingSystem.PSP, str: 'operating-system-enum.PSP.str', icon: 'qv-os-playstation' });
  static readonly RIM_TABLET = this.addMember({ apiId: ApiOperatingSystem.RIMTablet, str: 'operating-system-enum.RIM_TABLET.str', icon: 'qv-os-other' });
  static readonly ROKU = this.addMember({ apiId: ApiOperatingSystem.Roku, str: 'operating-system-enum.ROKU.str', icon: 'qv-os-other' });
  static readonly SYMBIAN = this.addMember({ apiId: ApiOperatingSystem.Symbian, str: 'operating-system-enum.SYMBIAN.str', icon: 'qv-os-other' });
  static readonly XBOX = this.addMember({ apiId: ApiOperatingSystem.Xbox, str: 'operating-system-enum.XBOX.str', icon: 'qv-os-xbox' });
  static readonly WEBOS = this.addMember({ apiId: ApiOperatingSystem.WebOS, str: 'operating-system-enum.WEBOS.str', icon: 'qv-os-other' });
  static readonly UNKNOWN = this.addMember({ apiId: ApiOperatingSystem.Unknown, str: 'operating-system-enum.UNKNOWN.str', icon: 'qv-os-other' });

  static readonly fallback = this.UNKNOWN;
}
