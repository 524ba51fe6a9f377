import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { UserRecord } from '@common/account/user-profile';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';

import { NotificationSettingsPage } from './notification-settings.page';

describe('NotificationSettingsPage', () => {
  let http: HttpTestingController;

  function open(user: UserRecord) {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideIonicAngular(), provideTranslateService()],
    });
    http = TestBed.inject(HttpTestingController);
    const fixture = TestBed.createComponent(NotificationSettingsPage);
    http.expectOne('/api/users').flush(user);
    fixture.detectChanges();
    const element: HTMLElement = fixture.nativeElement;
    const toggles = () => [...element.querySelectorAll<HTMLIonToggleElement>('ion-toggle')];
    const toggle = (index: number, checked: boolean) => {
      toggles()[index].dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
      fixture.detectChanges();
    };
    return { fixture, toggles, toggle };
  }

  /** Responds to the GET request that precedes each save, and returns the PUT request that follows it. */
  const sent = (stored: UserRecord) => {
    http.expectOne(({ method }) => method === 'GET').flush(stored);
    return http.expectOne(({ method }) => method === 'PUT');
  };

  it('shows no notification types if the server has no settings', () => {
    expect(open({ id: '1' }).toggles().length).toBe(2);
  });

  it("sends only the user's change, and keeps what was changed on another phone", async () => {
    const notificationSettings = { notificationsOnRiseEnabled: true, watchlistEmailNotificationsEnabled: true };
    const { fixture, toggle, toggles } = open({ id: '1', notificationSettings, preferredLanguage: 'fr' });
    toggle(0, false);
    const changedElsewhere = { ...notificationSettings, deviceOverloadEmailNotificationsEnabled: true };
    const off = sent({ id: '1', notificationSettings: changedElsewhere, preferredLanguage: 'de', countryCode: 'CH' });
    expect(Object.keys(off.request.body as object)).toEqual(['notificationSettings']);
    expect(off.request.body).toMatchObject({
      notificationSettings: {
        notificationsOnRiseEnabled: false,
        notificationsOnClearEnabled: false,
        watchlistEmailNotificationsEnabled: true,
        deviceOverloadEmailNotificationsEnabled: true,
      },
    });
    expect(toggles().length).toBe(2);

    toggle(1, true);
    off.flush({ id: '1', notificationSettings });
    await new Promise(resolve => setTimeout(resolve));
    sent({ id: '1', notificationSettings }).flush({
      id: '1',
      notificationSettings: {
        notificationsOnRiseEnabled: false,
        notificationsOnClearEnabled: true,
        deviceProblemMobileNotificationsEnabled: true,
      },
    });
    await new Promise(resolve => setTimeout(resolve));
    fixture.detectChanges();
    expect(toggles().map(({ checked }) => checked)).toEqual([
      false,
      true,
      false,
      false,
      true,
      false,
      false,
      false,
      false,
      false,
      false,
      false,
    ]);
  });

  it("resets a toggle that couldn't be saved", async () => {
    vi.useFakeTimers();
    const { fixture, toggle, toggles } = open({ id: '1', notificationSettings: { notificationsOnRiseEnabled: true } });
    toggle(1, true);
    sent({ id: '1', notificationSettings: { notificationsOnRiseEnabled: true } }).flush(null, {
      status: 403,
      statusText: 'No',
    });
    await vi.advanceTimersByTimeAsync(2_000);
    fixture.detectChanges();
    vi.useRealTimers();
    expect(toggles()[1].checked).toBe(false);
  });
});
