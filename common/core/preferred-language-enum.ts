import { ApiLanguage } from '@common/wire/application';

import { EnumBase, EnumRecord } from './enum-base';

interface LanguageRecord extends EnumRecord {
  /** Names the language's files. */
  languageIdentifier: string;
}

export class PreferredLanguageEnum extends EnumBase<LanguageRecord> {
  static readonly members: PreferredLanguageEnum[] = [];
  static readonly DE = this.addMember({ apiId: ApiLanguage.De, languageIdentifier: 'de', str: 'preferred-language-enum.DE.str' });
  static readonly EN = this.addMember({ apiId: ApiLanguage.En, languageIdentifier: 'en', str: 'preferred-language-enum.EN.str' });
  static readonly FR = this.addMember({ apiId: ApiLanguage.Fr, languageIdentifier: 'fr', str: 'preferred-language-enum.FR.str' });
  static readonly ES = this.addMember({ apiId: ApiLanguage.Es, languageIdentifier: 'es', str: 'preferred-language-enum.ES.str' });
  static readonly IT = this.addMember({ apiId: ApiLanguage.It, languageIdentifier: 'it', str: 'preferred-language-enum.IT.str' });
  static readonly JA = this.addMember({ apiId: ApiLanguage.Ja, languageIdentifier: 'ja', str: 'preferred-language-enum.JA.str' });
  static readonly KO = this.addMember({ apiId: ApiLanguage.Ko, languageIdentifier: 'ko', str: 'preferred-language-enum.KO.str' });
  static readonly PT = this.addMember({ apiId: ApiLanguage.Pt, languageIdentifier: 'pt', str: 'preferred-language-enum.PT.str' });
  static readonly ZH = this.addMember({ apiId: ApiLanguage.Zh, languageIdentifier: 'zh', str: 'preferred-language-enum.ZH.str' });
  static readonly ZH_TW = this.addMember({ apiId: ApiLanguage.ZhTw, languageIdentifier: 'zt', str: 'preferred-language-enum.ZT.str' });

  static override fromId(id?: string) {
    return this.findById(this.validateEnumId(id));
  }

  static override fromApiId(apiId?: string) {
    return this.findByApiId(this.validateEnumId(apiId));
  }

  /** Hong Kong and Macao read traditional Chinese. */
  static validateEnumId(id?: string) {
    return id === ApiLanguage.ZhHk || id === ApiLanguage.ZhMo ? ApiLanguage.ZhTw : id;
  }

  get languageIdentifier() {
    return this.memberItem.languageIdentifier;
  }
}
