import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';
import { ApiApplicationCategory } from '@common/wire/policies';

interface ApplicationCategoryRecord extends EnumRecord {
  /** Of the category's series in usage charts. */
  color: string;
}

/** The sort ranks follow the English alphabet. */
export class ApplicationCategoryEnum extends EnumBase<ApplicationCategoryRecord> {
  static readonly members: ApplicationCategoryEnum[] = [];

  static readonly ADULT_CONTENT = this.addMember({
    apiId: ApiApplicationCategory.AdultContent,
    ...textKeys('application-category-enum.ADULT_CONTENT', 'str', 'title', 'description'),
    icon: 'qv-adult',
    svgIcon: 'controls_halt',
    color: '#c40e3d',
    colorClass: 'applications-adult-content',
    sortRank: 0,
  });

  static readonly BUSINESS_AND_ECONOMY = this.addMember({
    apiId: ApiApplicationCategory.BusinessAndEconomy,
    ...textKeys('application-category-enum.BUSINESS_AND_ECONOMY', 'str', 'title', 'description'),
    icon: 'qv-economy',
    svgIcon: 'business_money',
    color: '#6396be',
    colorClass: 'applications-business-and-economy',
    sortRank: 1,
  });

  static readonly EDUCATION = this.addMember({
    apiId: ApiApplicationCategory.Education,
    ...textKeys('application-category-enum.EDUCATION', 'str', 'description'),
    icon: 'qv-education',
    svgIcon: 'core_edit',
    color: '#868a79',
    colorClass: 'applications-education',
    sortRank: 2,
  });

  static readonly EXPLICIT_CONTENT = this.addMember({
    apiId: ApiApplicationCategory.ExplicitContent,
    ...textKeys('application-category-enum.EXPLICIT_CONTENT', 'str', 'title', 'description'),
    icon: 'qv-explicit',
    svgIcon: 'status_circle_alert',
    color: '#4e2c3d',
    colorClass: 'applications-explicit-content',
    sortRank: 3,
  });

  static readonly GAMING = this.addMember({
    apiId: ApiApplicationCategory.Gaming,
    ...textKeys('application-category-enum.GAMING', 'str', 'description'),
    icon: 'qv-gaming',
    svgIcon: 'technology_gamepad',
    color: '#009245',
    colorClass: 'applications-gaming',
    sortRank: 4,
  });

  static readonly GOVERNMENT_AND_POLITICS = this.addMember({
    apiId: ApiApplicationCategory.GovernmentAndPolitics,
    ...textKeys('application-category-enum.GOVERNMENT_AND_POLITICS', 'str', 'title', 'description'),
    icon: 'qv-gov',
    svgIcon: 'location_organization',
    color: '#13529e',
    colorClass: 'applications-government-and-politics',
    sortRank: 5,
  });

  static readonly INSTANT_MESSAGING_AND_EMAIL = this.addMember({
    apiId: ApiApplicationCategory.InstantMessagingAndEmail,
    ...textKeys('application-category-enum.INSTANT_MESSAGING_AND_EMAIL', 'str', 'title', 'description'),
    icon: 'qv-imemail',
    svgIcon: 'navigation_chat_option',
    color: '#71628f',
    colorClass: 'applications-instant-messaging-and-email',
    sortRank: 6,
  });

  static readonly KIDS_AND_FAMILY = this.addMember({
    apiId: ApiApplicationCategory.KidsAndFamily,
    ...textKeys('application-category-enum.KIDS_AND_FAMILY', 'str', 'title', 'description'),
    icon: 'qv-family',
    svgIcon: 'misc_gremlin',
    color: '#009c9e',
    colorClass: 'applications-kids-and-family',
    sortRank: 7,
  });

  static readonly LIFESTYLE = this.addMember({
    apiId: ApiApplicationCategory.Lifestyle,
    ...textKeys('application-category-enum.LIFESTYLE', 'str', 'description'),
    icon: 'qv-lifestyle',
    svgIcon: 'controls_deploy',
    color: '#ed156e',
    colorClass: 'applications-lifestyle',
    sortRank: 8,
  });

  static readonly MALICIOUS_AND_RISK = this.addMember({
    apiId: ApiApplicationCategory.MaliciousAndRisk,
    ...textKeys('application-category-enum.MALICIOUS_AND_RISK', 'str', 'title', 'description'),
    icon: 'qv-ninja',
    svgIcon: 'business_threats',
    color: '#434345',
    colorClass: 'applications-malicious-and-risk',
    sortRank: 9,
  });

  static readonly NEWS_AND_MEDIA = this.addMember({
    apiId: ApiApplicationCategory.NewsAndMedia,
    ...textKeys('application-category-enum.NEWS_AND_MEDIA', 'str', 'title', 'description'),
    icon: 'qv-news',
    svgIcon: 'misc_article',
    color: '#f7941e',
    colorClass: 'applications-news-and-media',
    sortRank: 10,
  });

  /** What the listed categories don't account for; the service never sends it. */
  static readonly OTHER = this.addMember({
    id: 'other',
    ...textKeys('application-category-enum.OTHER', 'str', 'description'),
    icon: 'qv-other',
    svgIcon: 'status_unknown',
    color: '#8B8D8D',
    colorClass: 'applications-other',
    sortRank: 11,
  });

  static readonly PRODUCTIVITY = this.addMember({
    apiId: ApiApplicationCategory.Productivity,
    ...textKeys('application-category-enum.PRODUCTIVITY', 'str', 'description'),
    icon: 'qv-productivity',
    svgIcon: 'navigation_list',
    color: '#f15a24',
    colorClass: 'applications-productivity',
    sortRank: 12,
  });

  static readonly SHOPPING = this.addMember({
    apiId: ApiApplicationCategory.Shopping,
    ...textKeys('application-category-enum.SHOPPING', 'str', 'description'),
    icon: 'qv-shopping',
    svgIcon: 'misc_cart',
    color: '#7a2a90',
    colorClass: 'applications-shopping',
    sortRank: 13,
  });

  static readonly SOCIAL_NETWORK = this.addMember({
    apiId: ApiApplicationCategory.SocialNetwork,
    ...textKeys('application-category-enum.SOCIAL_NETWORK', 'str', 'title', 'description'),
    icon: 'qv-socialnetwork',
    svgIcon: 'chart_inherit',
    color: '#92c83e',
    colorClass: 'applications-social-network',
    sortRank: 14,
  });

  static readonly SPORTS_AND_RECREATION = this.addMember({
    apiId: ApiApplicationCategory.SportsAndRecreation,
    ...textKeys('application-category-enum.SPORTS_AND_RECREATION', 'str', 'title', 'description'),
    icon: 'qv-sports',
    svgIcon: 'location_bike',
    color: '#ffcf01',
    colorClass: 'applications-sports-and-recreation',
    sortRank: 15,
  });

  static readonly STREAMING = this.addMember({
    apiId: ApiApplicationCategory.Streaming,
    ...textKeys('application-category-enum.STREAMING', 'str', 'description'),
    icon: 'qv-streaming',
    svgIcon: 'controls_circle_play',
    color: '#2e3192',
    colorClass: 'applications-streaming',
    sortRank: 16,
  });

  static readonly UNKNOWN = this.addMember({
    apiId: ApiApplicationCategory.Unknown,
    ...textKeys('application-category-enum.UNKNOWN', 'str', 'description'),
    icon: 'qv-unknown',
    svgIcon: 'status_unknown',
    color: '#006c43',
    colorClass: 'applications-uncategorized',
    sortRank: 17,
  });

  static readonly UTILITIES = this.addMember({
    apiId: ApiApplicationCategory.Utilities,
    ...textKeys('application-category-enum.UTILITIES', 'str', 'description'),
    icon: 'qv-utilities',
    svgIcon: 'navigation_tools',
    color: '#999999',
    colorClass: 'applications-utilities',
    sortRank: 18,
  });

  static readonly WEB = this.addMember({
    apiId: ApiApplicationCategory.Web,
    ...textKeys('application-category-enum.WEB', 'str', 'description'),
    icon: 'qv-web',
    svgIcon: 'technology_cloud',
    color: '#2899d5',
    colorClass: 'applications-web',
    sortRank: 19,
  });

  static readonly WIRED = this.addMember({
    apiId: ApiApplicationCategory.Wired,
    ...textKeys('application-category-enum.WIRED', 'str', 'description'),
    icon: 'qv-wire',
    svgIcon: 'technology_wired',
    color: '#000000',
    colorClass: 'applications-wired',
    sortRank: 20,
  });

  override getTitle() {
    return this.memberItem.title ?? this.getStr();
  }

  getColor() {
    return this.memberItem.color;
  }
}
