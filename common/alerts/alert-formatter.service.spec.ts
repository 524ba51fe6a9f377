import { TestBed } from '@angular/core/testing';
import { EnumBase } from '@common/core/enum-base';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';

import english from '../../assets/i18n/alerts/en.json';

import { AlertFormatterService, AlertTexts } from './alert-formatter.service';
import { AlertTypeEnum } from './alert-type-enum';

class RoleEnum extends EnumBase {
  static readonly members: RoleEnum[] = [];
  static readonly CONDUCTOR = this.addMember({ id: 'conductor', str: 'role.conductor' });
}

function alertOf(type: AlertTypeEnum | undefined, more: Partial<AlertTexts> = {}): AlertTexts {
  return { type, title: type?.getStrActive() ?? '', description: type?.getDescriptionActive() ?? '', deviceNameStr: 'Lobby', devicesData: [], ...more };
}

describe('AlertFormatterService', () => {
  let formatter: AlertFormatterService;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const translateService = TestBed.inject(TranslateService);
    translateService.setTranslation('en', { ...english, role: { conductor: 'Conductor' } });
    translateService.use('en');
    formatter = TestBed.inject(AlertFormatterService);
  });

  it.each([
    ['devices', alertOf(AlertTypeEnum.DEVICE_DOWN, { deviceNameStr: 'Lobby, Office' }), 'Lobby, Office is offline'],
    ['the role in a stack', alertOf(AlertTypeEnum.STACK_MEMBER_DOWN, { stackName: 'Rack', devicesData: [{ deviceStackRole: RoleEnum.CONDUCTOR }] }), 'Conductor, Lobby of Rack is offline'],
    ['a stack without a name', alertOf(AlertTypeEnum.STACK_DOWN), ' is offline'],
    ['a client', alertOf(AlertTypeEnum.WATCHLIST_ENTITY_DOWN, { clientName: 'Till' }), 'Till is offline'],
    ['an unknown type', alertOf(undefined), ''],
    ['no alert', undefined, ''],
  ])('names %s in the title', (_, alert, title) => {
    expect(formatter.getTitle(alert)).toBe(title);
  });

  it("adds replacements to the description, but for the alert's own names", () => {
    const request = alertOf(AlertTypeEnum.YORB_TAKEOVER_REQUEST);
    expect(formatter.getDescription(request, { yorbName: 'Yorb', yorbUserName: 'Ada' })).toContain('Ada from Yorb is asking');
    const cleared = alertOf(AlertTypeEnum.DEVICE_NOT_UPDATED, { description: AlertTypeEnum.DEVICE_NOT_UPDATED.getDescriptionCleared() });
    expect(formatter.getDescription(cleared, { device: 'Other' })).toMatch(/^Lobby now runs/);
  });

  it('lists the extended description of the types that have one', () => {
    expect(formatter.getDescriptionExtended(alertOf(AlertTypeEnum.YORB_TAKEOVER_REQUEST))).toHaveLength(2);
    expect(formatter.getDescriptionExtended(alertOf(AlertTypeEnum.DEVICE_DOWN))).toEqual([]);
  });
});
