import { EnumBase } from '@common/core/enum-base';
import { ApiTrend } from '@common/wire/health';

/** Whether a health score is rising or falling. */
export class TrendEnum extends EnumBase {
  static readonly members: TrendEnum[] = [];

  static readonly INCREASING = this.addMember({
    apiId: ApiTrend.Increasing,
    str: 'trend-enum.INCREASING.str',
    svgIcon: 'chart_trend_up',
    icon: 'qv-trend-improving',
    sortRank: 3,
  });

  static readonly DECREASING = this.addMember({
    apiId: ApiTrend.Decreasing,
    str: 'trend-enum.DECREASING.str',
    svgIcon: 'chart_trend_down',
    icon: 'qv-trend-degrading',
    sortRank: 0,
  });

  static readonly STABLE = this.addMember({
    apiId: ApiTrend.Stable,
    str: 'trend-enum.STABLE.str',
    svgIcon: 'chart_trend_stable',
    icon: 'qv-trend-stable',
    sortRank: 2,
  });

  static readonly UNSTABLE = this.addMember({
    apiId: ApiTrend.Unstable,
    str: 'trend-enum.UNSTABLE.str',
    svgIcon: 'chart_trend_unstable',
    icon: 'qv-trend-unstable',
    sortRank: 1,
  });

  static readonly fallback = this.STABLE;
}
