/*
 * Tests the titles and descriptions that `AlertFormatterService` builds, with the real English
 * alert texts instead of mocks, so a new wording in `en.json` can break an expectation here.
 * `alertOf` creates alerts through the real `Alert` constructor, and a formatter injected anew
 * before each test resolves their keys.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';

import english from '../../assets/i18n/alerts/en.json';

import { Alert, AlertProperties, AlertRecord } from './alert';
import { AlertFormatterService } from './alert-formatter.service';

/**
 * A given `devices` replaces the default device as a whole. `more` is spread last, so it can
 * override even `type` or the complete properties.
 */
function alertOf(type: string, alertTypeProperties: AlertProperties = {}, more: AlertRecord = {}) {
  return new Alert({
    type,
    alertTypeProperties: { devices: [{ deviceName: 'Lobby' }], ...alertTypeProperties },
    ...more,
  });
}

describe('AlertFormatterService', () => {
  let formatter: AlertFormatterService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const translateService = TestBed.inject(TranslateService);
    translateService.setTranslation('en', {
      ...english,
      'device-stack-role-enum': { CONDUCTOR: { str: 'Conductor' } },
    });
    translateService.use('en');
    formatter = TestBed.inject(AlertFormatterService);
  });

  // The rows are built while the tests are collected, before `beforeEach` runs, so an alert must
  // not need the translate service. A missing stack name becomes empty text, which leaves the
  // leading space in ' is offline'.
  it.each([
    [
      'devices',
      alertOf('deviceDown', { devices: [{ deviceName: 'Lobby' }, { deviceName: 'Office' }] }),
      'Lobby, Office is offline',
    ],
    [
      'the role in a stack',
      alertOf('stackMemberDown', {
        stackName: 'Rack',
        devices: [{ deviceName: 'Lobby', deviceStackRole: 'conductor' }],
      }),
      'Conductor, Lobby of Rack is offline',
    ],
    ['a stack without a name', alertOf('stackDown'), ' is offline'],
    ['a client', alertOf('watchlistEntityDown', { clientName: 'Till' }), 'Till is offline'],
    ['an unknown type', alertOf('other'), ''],
    ['no alert', undefined, ''],
  ])('names %s in the title', (_, alert, title) => {
    expect(formatter.getTitle(alert)).toBe(title);
  });

  it('adds replacements to the description, but prefers names from the alert', () => {
    expect(
      formatter.getDescription(alertOf('yorbTakeoverRequest'), { yorbName: 'Yorb', yorbUserName: 'Ada' }),
    ).toContain('Ada from Yorb is asking');
    // `clearedTime: 1` selects the cleared description. The alert's own device 'Lobby' must win
    // over 'Other'.
    expect(formatter.getDescription(alertOf('deviceNotUpdated', {}, { clearedTime: 1 }), { device: 'Other' })).toMatch(
      /^Lobby now runs/,
    );
  });

  it('lists the extended description of the types that have one', () => {
    // This text is an array of two paragraphs, not a single string.
    expect(formatter.getDescriptionExtended(alertOf('yorbTakeoverRequest'))).toHaveLength(2);
    expect(formatter.getDescriptionExtended(alertOf('deviceDown'))).toEqual([]);
  });
});
