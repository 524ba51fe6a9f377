import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService, TranslateStore } from '@ngx-translate/core';

import { TranslationStore } from './translation-store';

describe('TranslationStore', () => {
  it.each([
    ['home.title', 'Home'],
    ['home.forms', { other: 'Homes' }],
    ['hints', ['Look up']],
    ['home', 'home'],
    ['Lobby', 'Lobby'],
    ['valueOf', 'valueOf'],
    ['home.constructor', 'home.constructor'],
  ])('translates "%s" to %j, and keeps names that users have entered', (key, text) => {
    TestBed.configureTestingModule({
      providers: [provideTranslateService({ lang: 'en' }), { provide: TranslateStore, useClass: TranslationStore }],
    });
    const texts = TestBed.inject(TranslateService);
    texts.setTranslation('en', { home: { title: 'Home', forms: { other: 'Homes' } }, hints: ['Look up'] });
    expect([texts.instant(key), texts.instant(key)]).toEqual([text, text]);
  });
});
