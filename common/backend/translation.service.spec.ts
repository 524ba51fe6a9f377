import { TestBed } from '@angular/core/testing';
import { AppLocale } from '@common/core/app-locale';
import { Countries } from '@common/core/countries';
import { DataSize } from '@common/core/data-size';
import { PreferredLanguageEnum } from '@common/core/preferred-language-enum';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { defer, firstValueFrom, of, throwError } from 'rxjs';

import { TranslationLoader } from './translation-loader';
import { TranslationService } from './translation.service';

describe('TranslationService', () => {
  let files: Record<string, object>;
  const loaded: string[] = [];
  const load = (name: string) =>
    defer(() => (loaded.push(name), files[name] ? of(files[name]) : throwError(() => new Error(name))));
  let service: TranslationService;
  let texts: TranslateService;

  beforeEach(async () => {
    files = {
      en: { hello: 'Hello', 'data-bytes-type': { units: ['B', 'kB'] } },
      fr: { hello: 'Bonjour', 'data-bytes-type': { units: ['o', 'ko'] } },
      'countries-timezones/en': { regulatoryDomainList: { DE: 'Germany' } },
      'countries-timezones/fr': { regulatoryDomainList: { DE: 'Allemagne' } },
    };
    AppLocale.setLocale('en-us');
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: TranslationLoader, useValue: { getTranslation: load } }],
    });
    service = TestBed.inject(TranslationService);
    texts = TestBed.inject(TranslateService);
    loaded.length = 0;
    await service.initTranslation();
  });

  const speaks = () => [texts.instant('hello'), Countries.getCountryName('DE'), DataSize.units[0]];

  it('loads each file once at start and again when the language changes', async () => {
    expect(loaded).toEqual(['en', 'countries-timezones/en']);
    await firstValueFrom(service.setTranslation(PreferredLanguageEnum.EN), { defaultValue: undefined });
    expect(loaded).toHaveLength(2);
    await firstValueFrom(service.setTranslation(PreferredLanguageEnum.FR));
    expect([document.documentElement.lang, ...speaks()]).toEqual(['fr', 'Bonjour', 'Allemagne', 'o']);
  });

  it('returns to the locale of the phone, whose region decides between 3:00 PM and 15:00', async () => {
    vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
    for (const language of [PreferredLanguageEnum.FR, PreferredLanguageEnum.EN])
      await firstValueFrom(service.setTranslation(language));
    expect(AppLocale.getLocaleName()).toBe('en-gb');
    vi.restoreAllMocks();
  });

  it('uses English if a language has no file', async () => {
    await firstValueFrom(service.setTranslation(PreferredLanguageEnum.DE));
    expect([texts.getCurrentLang(), ...speaks()]).toEqual(['de', 'Hello', 'Germany', 'B']);
  });

  it('reports a failure and still applies the next change', async () => {
    const { en, fr } = files;
    files = { 'countries-timezones/fr': files['countries-timezones/fr'] };
    await expect(firstValueFrom(service.setTranslation(PreferredLanguageEnum.FR))).rejects.toThrow();
    files = { ...files, en, fr, 'countries-timezones/en': {} };
    await firstValueFrom(service.setTranslation(PreferredLanguageEnum.EN));
    await firstValueFrom(service.setTranslation(PreferredLanguageEnum.FR));
    expect(texts.instant('hello')).toBe('Bonjour');
  });
});
