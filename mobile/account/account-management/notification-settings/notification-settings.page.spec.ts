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
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideIonicAngular(), provideTranslateService()] });
    http = TestBed.inject(HttpTestingController);
    const fixture = TestBed.createComponent(NotificationSettingsPage);
    http.expectOne('/api/users').flush(user);
    fixture.detectChanges();
    const element: HTMLElement = fixture.nativeElement;
    const toggles = () => [...element.querySelectorAll<HTMLIonToggleElement>('ion-toggle')];
    const toggle = (place: number, checked: boolean) => {
      toggles()[place].dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
      fixture.detectChanges();
      return http.expectOne(({ method }) => method === 'PUT');
    };
    return { fixture, toggles, toggle };
  }

  it('shows no kinds when the service holds no settings', () => {
    expect(open({ id: '1' }).toggles().length).toBe(2);
  });

  it('sends the kinds as they stand while nothing is notified, and hears only the newest answer', () => {
    const notificationSettings = { notificationsOnRiseEnabled: true, watchlistEmailNotificationsEnabled: true };
    const { fixture, toggle, toggles } = open({ id: '1', notificationSettings, preferredLanguage: 'fr' });
    const off = toggle(0, false);
    expect(off.request.body).toMatchObject({
      notificationSettings: { notificationsOnRiseEnabled: false, notificationsOnClearEnabled: false, watchlistEmailNotificationsEnabled: true },
      preferredLanguage: 'fr',
    });
    expect(toggles().length).toBe(2);

    const on = toggle(1, true);
    expect(off.cancelled).toBe(true);
    on.flush({ id: '1', notificationSettings: { notificationsOnClearEnabled: true, deviceProblemMobileNotificationsEnabled: true } });
    fixture.detectChanges();
    expect(toggles().map(({ checked }) => checked)).toEqual([false, true, false, false, true, false, false, false, false, false, false, false]);
  });

  it('takes back a switch that could not be saved', () => {
    vi.useFakeTimers();
    const { fixture, toggle, toggles } = open({ id: '1', notificationSettings: { notificationsOnRiseEnabled: true } });
    toggle(1, true).flush(null, { status: 403, statusText: 'No' });
    vi.advanceTimersByTime(2_000);
    fixture.detectChanges();
    vi.useRealTimers();
    expect(toggles()[1].checked).toBe(false);
  });
});
