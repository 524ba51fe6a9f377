import { ApiLanguage } from '@common/wire/application';

import { EnumBase, EnumRecord } from './enum-base';

interface LanguageRecord extends EnumRecord {
  /** Used in the names of the translation files and in the translation key of the language's name. */
  languageIdentifier: string;
}

const language = (apiId: ApiLanguage, languageIdentifier: string = apiId) => ({
  apiId,
  languageIdentifier,
  str: `preferred-language-enum.${languageIdentifier.toUpperCase()}.str`,
});

export class PreferredLanguageEnum extends EnumBase<LanguageRecord> {
  static readonly members: PreferredLanguageEnum[] = [];
  static readonly DE = this.addMember(language(ApiLanguage.De));
  static readonly EN = this.addMember(language(ApiLanguage.En));
  static readonly FR = this.addMember(language(ApiLanguage.Fr));
  static readonly ES = this.addMember(language(ApiLanguage.Es));
  static readonly IT = this.addMember(language(ApiLanguage.It));
  static readonly JA = this.addMember(language(ApiLanguage.Ja));
  static readonly KO = this.addMember(language(ApiLanguage.Ko));
  static readonly PT = this.addMember(language(ApiLanguage.Pt));
  static readonly ZH = this.addMember(language(ApiLanguage.Zh));
  static readonly ZH_TW = this.addMember(language(ApiLanguage.ZhTw, 'zt'));

  static override fromId(id?: string) {
    return this.findById(this.validateEnumId(id));
  }

  static override fromApiId(apiId?: string) {
    return this.findByApiId(this.validateEnumId(apiId));
  }

  /** Replaces the IDs for Hong Kong and Macao with that of Traditional Chinese. Returns any other ID unchanged. */
  static validateEnumId(id?: string) {
    return id === ApiLanguage.ZhHk || id === ApiLanguage.ZhMo ? ApiLanguage.ZhTw : id;
  }

  get languageIdentifier() {
    return this.memberItem.languageIdentifier;
  }
}
