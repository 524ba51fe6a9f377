import english from '../../assets/i18n/core/en.json';

import { AppLocale } from './app-locale';
import { moment } from './dates';
import { DayEnum } from './day-enum';
import { PreferredLanguageEnum } from './preferred-language-enum';

describe('AppLocale', () => {
  afterEach(() => AppLocale.setLocale('en-us'));

  it.each([
    ['fr-CA', 'fr-ca', PreferredLanguageEnum.FR],
    ['sv-SE', 'en-us', PreferredLanguageEnum.EN],
    ['zh-Hant-TW', 'zh-tw', PreferredLanguageEnum.ZH_TW],
    ['zh-HK', 'zh-hk', PreferredLanguageEnum.ZH_TW],
    ['zh-CN', 'zh-cn', PreferredLanguageEnum.ZH],
    ['en', 'en', PreferredLanguageEnum.EN],
  ])('converts the language tag %s to the locale %s', (tag, name, language) => {
    AppLocale.setLocale(tag);
    expect(AppLocale.getLocaleName()).toBe(name);
    expect(AppLocale.getPreferredLanguage()).toBe(language);
  });

  it.each(PreferredLanguageEnum.members.map(language => [language.languageIdentifier, language] as const))(
    '%s has a name',
    (_, language) => {
      const [, name] = language.getStr().split('.');
      expect((english['preferred-language-enum'] as Record<string, { str?: string }>)[name]?.str).toBeTruthy();
    },
  );

  it('emits each change once', () => {
    const names: string[] = [];
    const subscription = AppLocale.getLocaleObservable().subscribe(name => names.push(name));
    ['en-US', 'de', 'de'].forEach(tag => AppLocale.setLocale(tag));
    subscription.unsubscribe();
    expect(names).toEqual(['en-us', 'de']);
  });

  it('uses the 12-hour format in the same locales as Moment.js', () => {
    for (const name of [...moment.locales(), 'en-us', 'en-za', 'de-de', 'ko-kr', 'es-es']) {
      AppLocale.setLocale(name);
      expect([name, AppLocale.isLocale12HourFormat()]).toEqual([
        name,
        ['h:mm A', 'A h:mm'].includes(moment.localeData().longDateFormat('LT')),
      ]);
    }
  });

  it('translates the names of days', () => {
    AppLocale.setLocale('es-ES');
    expect([DayEnum.MONDAY.getStr(), DayEnum.MONDAY.getStrWithinText()]).toEqual(['Lunes', 'lunes']);
    AppLocale.setLocale('de-DE');
    expect([DayEnum.MONDAY.getStr(), DayEnum.SUNDAY.getStr(), `${DayEnum.MONDAY}`]).toEqual([
      'Montag',
      'Sonntag',
      'Montag',
    ]);
    AppLocale.setLocale('zh-tw');
    expect(DayEnum.SUNDAY.getAbbreviation()).toBe('週日');
  });
});
