import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiThemingMode } from '@common/wire/application';

interface ThemingModeRecord extends EnumRecord {
  className: string;
}

export class ThemingModeEnum extends EnumBase<ThemingModeRecord> {
  static readonly members: ThemingModeEnum[] = [];
  static readonly DEFAULT = this.addMember({ apiId: ApiThemingMode.Default, className: 'default', str: 'theming-mode-enum.DEFAULT.str', sortRank: 0 });
  static readonly LIGHT = this.addMember({ apiId: ApiThemingMode.Light, className: 'light-theme', str: 'theming-mode-enum.LIGHT.str', sortRank: 1 });
  static readonly DARK = this.addMember({ apiId: ApiThemingMode.Dark, className: 'dark-theme', str: 'theming-mode-enum.DARK.str', sortRank: 2 });

  static readonly usual = this.DEFAULT;

  get className() {
    return this.memberItem.className;
  }
}
