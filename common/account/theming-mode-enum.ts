import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiThemingMode } from '@common/wire/application';

interface ThemingModeRecord extends EnumRecord {
  className: string;
}

export class ThemingModeEnum extends EnumBase<ThemingModeRecord> {
  static readonly members: ThemingModeEnum[] = [];
  static readonly DEFAULT = this.addRanked({
    apiId: ApiThemingMode.Default,
    className: 'default',
    str: 'theming-mode-enum.DEFAULT.str',
  });
  static readonly LIGHT = this.addRanked({
    apiId: ApiThemingMode.Light,
    className: 'light-theme',
    str: 'theming-mode-enum.LIGHT.str',
  });
  static readonly DARK = this.addRanked({
    apiId: ApiThemingMode.Dark,
    className: 'dark-theme',
    str: 'theming-mode-enum.DARK.str',
  });

  static readonly fallback = this.DEFAULT;

  get className() {
    return this.memberItem.className;
  }
}
