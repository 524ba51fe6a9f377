import { ApiMobilePlatform } from '@common/wire/application';

import { EnumBase } from './enum-base';

export class MobilePlatformEnum extends EnumBase {
  static readonly members: MobilePlatformEnum[] = [];
  static readonly ANDROID = this.addMember({ apiId: ApiMobilePlatform.Android });
  static readonly IOS = this.addMember({ apiId: ApiMobilePlatform.Ios });
}
