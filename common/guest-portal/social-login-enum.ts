import { EnumBase, EnumRecord } from '@common/core/enum-base';
import type { SvgIconName } from '@common/core/svg-icon-name';
import { ApiSocialLogin } from '@common/wire/networks';

interface SocialLoginRecord extends EnumRecord {
  isAsian?: boolean;
}

/** Social networks that guests can use to sign in to an external portal. */
export class SocialLoginEnum extends EnumBase<SocialLoginRecord> {
  static readonly members: SocialLoginEnum[] = [];
  static readonly FACEBOOK = this.addMember({
    apiId: ApiSocialLogin.Facebook,
    str: 'social-login-enum.FACEBOOK.str',
    ...pictureOf('social_facebook'),
  });
  static readonly TWITTER = this.addMember({
    apiId: ApiSocialLogin.Twitter,
    str: 'social-login-enum.TWITTER.str',
    ...pictureOf('social_twitter'),
  });
  static readonly LINKED_IN = this.addMember({
    apiId: ApiSocialLogin.Linkedin,
    str: 'social-login-enum.LINKED_IN.str',
    ...pictureOf('social_linkedin'),
  });
  static readonly WEIBO = this.addMember({
    apiId: ApiSocialLogin.Weibo,
    str: 'social-login-enum.WEIBO.str',
    ...pictureOf('social_weibo'),
    isAsian: true,
  });
  static readonly WECHAT = this.addMember({
    apiId: ApiSocialLogin.Wechat,
    str: 'social-login-enum.WECHAT.str',
    ...pictureOf('social_wechat'),
    isAsian: true,
  });
  /** Can't be selected any more, but remains in portals that already use it. */
  static readonly INSTAGRAM = this.addMember({
    apiId: ApiSocialLogin.Instagram,
    str: 'social-login-enum.INSTAGRAM.str',
  });

  static getAvailableSocialLogins(withAsian: boolean) {
    return this.members.filter(member => member !== this.INSTAGRAM && (withAsian || !member.isAsian()));
  }

  isAsian() {
    return this.memberItem.isAsian ?? false;
  }
}

function pictureOf(icon: SvgIconName) {
  return { icon, svgIcon: icon };
}
