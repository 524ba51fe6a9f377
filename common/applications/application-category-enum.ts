import { EnumBase, textKeys } from '@common/core/enum-base';
import type { SvgIconName } from '@common/core/svg-icon-name';
import { ApiApplicationCategory } from '@common/wire/policies';

/** The categories of applications, in the alphabetical order of their English names. */
// prettier-ignore
export class ApplicationCategoryEnum extends EnumBase {
  static readonly members: ApplicationCategoryEnum[] = [];

  static readonly ADULT_CONTENT = this.addRanked(category('ADULT_CONTENT', ApiApplicationCategory.AdultContent, 'qv-adult', 'controls_halt', '#c40e3d'));
  static readonly BUSINESS_AND_ECONOMY = this.addRanked(category('BUSINESS_AND_ECONOMY', ApiApplicationCategory.BusinessAndEconomy, 'qv-economy', 'business_money', '#6396be'));
  static readonly EDUCATION = this.addRanked(category('EDUCATION', ApiApplicationCategory.Education, 'qv-education', 'core_edit', '#868a79'));
  static readonly EXPLICIT_CONTENT = this.addRanked(category('EXPLICIT_CONTENT', ApiApplicationCategory.ExplicitContent, 'qv-explicit', 'status_circle_alert', '#4e2c3d'));
  static readonly GAMING = this.addRanked(category('GAMING', ApiApplicationCategory.Gaming, 'qv-gaming', 'technology_gamepad', '#009245'));
  static readonly GOVERNMENT_AND_POLITICS = this.addRanked(category('GOVERNMENT_AND_POLITICS', ApiApplicationCategory.GovernmentAndPolitics, 'qv-gov', 'location_organization', '#13529e'));
  static readonly INSTANT_MESSAGING_AND_EMAIL = this.addRanked(category('INSTANT_MESSAGING_AND_EMAIL', ApiApplicationCategory.InstantMessagingAndEmail, 'qv-imemail', 'navigation_chat_option', '#71628f'));
  static readonly KIDS_AND_FAMILY = this.addRanked(category('KIDS_AND_FAMILY', ApiApplicationCategory.KidsAndFamily, 'qv-family', 'misc_gremlin', '#009c9e'));
  static readonly LIFESTYLE = this.addRanked(category('LIFESTYLE', ApiApplicationCategory.Lifestyle, 'qv-lifestyle', 'controls_deploy', '#ed156e'));
  static readonly MALICIOUS_AND_RISK = this.addRanked(category('MALICIOUS_AND_RISK', ApiApplicationCategory.MaliciousAndRisk, 'qv-ninja', 'business_threats', '#434345'));
  static readonly NEWS_AND_MEDIA = this.addRanked(category('NEWS_AND_MEDIA', ApiApplicationCategory.NewsAndMedia, 'qv-news', 'misc_article', '#f7941e'));
  /** Combines the categories with little data usage in charts. The service never sends this category. */
  static readonly OTHER = this.addRanked({ id: 'other', ...category('OTHER', undefined, 'qv-other', 'status_unknown', '#8B8D8D') });
  static readonly PRODUCTIVITY = this.addRanked(category('PRODUCTIVITY', ApiApplicationCategory.Productivity, 'qv-productivity', 'navigation_list', '#f15a24'));
  static readonly SHOPPING = this.addRanked(category('SHOPPING', ApiApplicationCategory.Shopping, 'qv-shopping', 'misc_cart', '#7a2a90'));
  static readonly SOCIAL_NETWORK = this.addRanked(category('SOCIAL_NETWORK', ApiApplicationCategory.SocialNetwork, 'qv-socialnetwork', 'chart_inherit', '#92c83e'));
  static readonly SPORTS_AND_RECREATION = this.addRanked(category('SPORTS_AND_RECREATION', ApiApplicationCategory.SportsAndRecreation, 'qv-sports', 'location_bike', '#ffcf01'));
  static readonly STREAMING = this.addRanked(category('STREAMING', ApiApplicationCategory.Streaming, 'qv-streaming', 'controls_circle_play', '#2e3192'));
  static readonly UNKNOWN = this.addRanked(category('UNKNOWN', ApiApplicationCategory.Unknown, 'qv-unknown', 'status_unknown', '#006c43'));
  static readonly UTILITIES = this.addRanked(category('UTILITIES', ApiApplicationCategory.Utilities, 'qv-utilities', 'navigation_tools', '#999999'));
  static readonly WEB = this.addRanked(category('WEB', ApiApplicationCategory.Web, 'qv-web', 'technology_cloud', '#2899d5'));
  static readonly WIRED = this.addRanked(category('WIRED', ApiApplicationCategory.Wired, 'qv-wire', 'technology_wired', '#000000'));

  override getTitle() {
    return this.memberItem.title ?? this.getStr();
  }

  override getColorClass() {
    return `applications-${this === ApplicationCategoryEnum.UNKNOWN ? 'uncategorized' : this.getId()}`;
  }
}

/** Returns the properties of a category. A name of one word needs no `title`, because it would be the same as `str`. */
function category(
  member: string,
  apiId: ApiApplicationCategory | undefined,
  icon: string,
  svgIcon: SvgIconName,
  color: string,
) {
  const texts = textKeys(
    `application-category-enum.${member}`,
    'str',
    'description',
    ...(member.includes('_') ? (['title'] as const) : []),
  );
  return { apiId, icon, svgIcon, color, ...texts };
}
