import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface BrandRecord extends EnumRecord {
  iconIdentifier: string;
  appStoreAndroidUrl: string;
  appStoreIosUrl: string;
}

/** The brands under which the application is built. */
export class WhiteLabellingEnum extends EnumBase<BrandRecord> {
  static readonly members: WhiteLabellingEnum[] = [];
  static readonly VANTREL = this.addMember({
    apiId: 'Vantrel',
    iconIdentifier: 'vantrel',
    appStoreAndroidUrl: 'https://play.vantrel.example/vantrel',
    appStoreIosUrl: 'https://apps.vantrel.example/vantrel',
  });
  static readonly CORVALO = this.addMember({
    apiId: 'Corvalo',
    iconIdentifier: 'corvalo',
    appStoreAndroidUrl: 'https://play.vantrel.example/corvalo',
    appStoreIosUrl: 'https://apps.vantrel.example/corvalo',
  });

  static readonly fallback = this.VANTREL;

  getAppStoreAndroidUrl() {
    return this.memberItem.appStoreAndroidUrl;
  }

  getAppStoreIosUrl() {
    return this.memberItem.appStoreIosUrl;
  }
}
