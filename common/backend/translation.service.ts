import { DOCUMENT, inject, Injectable } from '@angular/core';
import { AppLocale } from '@common/core/app-locale';
import { Countries } from '@common/core/countries';
import { DataSize } from '@common/core/data-size';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { PreferredLanguageEnum } from '@common/core/preferred-language-enum';
import { Throughput } from '@common/core/throughput';
import { Timezone, TimezoneDescription } from '@common/core/timezone';
import { TranslateService } from '@ngx-translate/core';
import {
  AsyncSubject,
  catchError,
  first,
  firstValueFrom,
  map,
  Observable,
  of,
  Subject,
  switchMap,
  throwError,
} from 'rxjs';

import { TranslationLoader } from './translation-loader';

interface CountriesAndTimezones {
  regulatoryDomainList?: Record<string, string>;
  timezones?: Record<string, TimezoneDescription>;
}

/** Sets the language of the application according to its locale, at start and after every change. */
@Injectable({ providedIn: 'root' })
export class TranslationService {
  private readonly translateService = inject(TranslateService);
  private readonly loader = inject(TranslationLoader);
  private readonly logger = inject(Logger);
  private readonly page = inject(DOCUMENT).documentElement;
  /** Emits after every change of the language: `undefined`, or the error if the change failed. */
  private readonly translationChanged = new Subject<unknown>();

  /**
   * Resolves when the texts have loaded. The names of countries and time zones are loaded afterwards, because the first
   * page doesn't need them.
   */
  async initTranslation(): Promise<boolean> {
    const initial = AppLocale.getPreferredLanguage();
    await firstValueFrom(this.loadTexts(initial));
    AppLocale.getLocaleObservable()
      .pipe(
        switchMap((_, index) => {
          const language = AppLocale.getPreferredLanguage();
          const hasTexts = index === 0 && language === initial;
          return (hasTexts ? this.loadCountries(language) : this.updateTranslation(language)).pipe(
            catchError((error: unknown) => of(error)),
          );
        }),
      )
      .subscribe(this.translationChanged);
    return true;
  }

  /**
   * Switches to the language of the account, and emits once when that is done. Until the user signs out, the
   * application also starts in that language.
   */
  setTranslation(language: PreferredLanguageEnum): Observable<void> {
    // if possible, use the phone's locale: it includes the region, which determines the time format (3:00 PM or 15:00)
    const isOfPhone = language === AppLocale.getPreferredLanguage(AppLocale.getLocale(navigator.language));
    const locale = isOfPhone ? navigator.language : String(language.getId());
    if (isOfPhone) this.clearLanguage();
    else localStorage.setItem(LANGUAGE_STORAGE_KEY, locale);
    if (language === AppLocale.getPreferredLanguage()) return of(undefined);
    const done = new AsyncSubject<void>();
    this.translationChanged
      .pipe(
        first(),
        map(failure => {
          if (failure) throw failure;
        }),
      )
      .subscribe(done);
    AppLocale.setLocale(locale);
    return done;
  }

  clearLanguage() {
    localStorage.removeItem(LANGUAGE_STORAGE_KEY);
  }

  updateTranslation(language: PreferredLanguageEnum): Observable<void> {
    return this.loadTexts(language).pipe(switchMap(() => this.loadCountries(language)));
  }

  private loadTexts({ languageIdentifier }: PreferredLanguageEnum): Observable<void> {
    this.logger.info(`Loading language (${languageIdentifier}) settings...`);
    return this.loader.getTranslation(languageIdentifier).pipe(
      catchError(() => {
        this.logger.info(
          `There is no language file for [${languageIdentifier}] - Default language [${DEFAULT_LANGUAGE}] will be used`,
        );
        return this.loader.getTranslation(DEFAULT_LANGUAGE);
      }),
      catchError((error: unknown) => {
        this.logger.error(`Language file is missing or corrupted. Error: ${describeError(error)}`);
        return throwError(() => error);
      }),
      map(texts => {
        this.translateService.setTranslation(languageIdentifier, texts);
        this.translateService.use(languageIdentifier);
        // for the pronunciation of screen readers, and for hyphenation
        this.page.lang = AppLocale.getLocaleName();
        DataSize.units = this.unitsOf('data-bytes-type.units') ?? DataSize.units;
        Throughput.units = this.unitsOf('troughput-type.units') ?? Throughput.units;
      }),
    );
  }

  private loadCountries(language: PreferredLanguageEnum): Observable<void> {
    return this.loader.getTranslation(`countries-timezones/${language.languageIdentifier}`).pipe(
      catchError(() => {
        this.logger.error(
          `Could not load countries and timezones local data for [${language.getId()}] - retry with default english data.`,
        );
        return this.loader.getTranslation(`countries-timezones/${DEFAULT_LANGUAGE}`);
      }),
      catchError((error: unknown) => {
        this.logger.error(
          `Could not load countries and timezones local data for : ${DEFAULT_LANGUAGE}, Error: ${describeError(error)}`,
        );
        return throwError(() => error);
      }),
      map(data => {
        const { regulatoryDomainList, timezones } = data as CountriesAndTimezones;
        Countries.names = regulatoryDomainList ?? {};
        Timezone.timezones = timezones ?? {};
      }),
    );
  }

  private unitsOf(key: string): string[] | undefined {
    const units: unknown = this.translateService.instant(key);
    return Array.isArray(units) ? units : undefined;
  }
}

/** The key of the language in the local storage. `index.html` reads it before the application has loaded. */
const LANGUAGE_STORAGE_KEY = 'vantrel.language';
const DEFAULT_LANGUAGE = PreferredLanguageEnum.EN.languageIdentifier;
