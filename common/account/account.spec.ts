import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConfigService } from '@common/backend/config.service';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { MobilePlatformEnum } from '@common/core/mobile-platform-enum';
import { PreferredLanguageEnum } from '@common/core/preferred-language-enum';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';

import { MarketingFlagsDatasource } from './marketing-flags.datasource';
import { PushRegistration } from './push-registration';
import { TessupClientService } from './tessup-client.service';
import { ThemingModeEnum } from './theming-mode-enum';
import { UserProfile } from './user-profile';
import { UsersDatasource } from './users.datasource';

const asSent = (body: unknown): unknown => JSON.parse(JSON.stringify(body));

describe('UserProfile', () => {
  it('sends back the received values, with defaults for missing ones', () => {
    const notificationSettings = {
      watchlistMobileNotificationsEnabled: true,
      deviceOverloadEmailNotificationsEnabled: true,
    };
    const profile = new UserProfile({
      notificationSettings,
      themingMode: 'sepia',
      preferredLanguage: 'zh-hk',
      countryCode: 'CA',
    });
    profile.notificationSettingsMapping[3].isMobileEnabled = false;
    profile.notificationSettingsMapping[3].isEmailEnabled = true;
    const body = asSent(profile.prepareData()) as { notificationSettings: Record<string, boolean> };
    expect(body).toMatchObject({ themingMode: 'sepia', preferredLanguage: 'zh-hk', countryCode: 'CA' });
    expect(Object.keys(body.notificationSettings)).toHaveLength(12);
    expect(Object.entries(body.notificationSettings).flatMap(([name, isOn]) => (isOn ? name : []))).toEqual([
      'deviceOverloadEmailNotificationsEnabled',
      'watchlistEmailNotificationsEnabled',
      'notificationsOnRiseEnabled',
    ]);
  });

  it('sends the values that the user has changed', () => {
    const profile = new UserProfile({ themingMode: 'sepia', preferredLanguage: 'zh-hk' });
    profile.preferredLanguage = PreferredLanguageEnum.DE;
    profile.themingMode = ThemingModeEnum.DARK;
    expect(profile.prepareData()).toMatchObject({ themingMode: 'dark', preferredLanguage: 'de' });
  });

  it('sends no notification flags if it has received none', () => {
    expect(asSent(new UserProfile().prepareData())).toEqual({ notificationSettings: {}, themingMode: 'default' });
  });

  it.each([
    [{}, true, false],
    [{ yorbId: 'y' }, false, true],
    [{ yorbId: 'y', yorbSingleCustomerId: 'c' }, false, false],
    [{ isCredentialManagedExternally: true }, false, false],
  ])('%j can delete the account: %s; has several customers: %s', (record, canDelete, isMultiCustomer) => {
    const profile = new UserProfile(record);
    expect([profile.canDeleteAccount(), profile.isYorbMultiCustomerUser()]).toEqual([canDelete, isMultiCustomer]);
  });
});

describe('account requests', () => {
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()],
    });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of('https://cloud'));
    http = TestBed.inject(HttpTestingController);
  });

  afterEach(() => http.verify());

  it('saves the profile without a user ID in the URL', () => {
    let saved: UserProfile | undefined;
    TestBed.inject(UsersDatasource)
      .update(new UserProfile({ id: 'u' }))
      .subscribe(profile => (saved = profile));
    http.expectOne({ method: 'PUT', url: 'https://cloud/api/users' }).flush({ id: 'u', email: 'a@b' });
    expect(saved?.getName()).toBe('a@b');
    // the response is cached for the next page
    TestBed.inject(UsersDatasource)
      .getOnceRecent()
      .subscribe(({ user }) => expect(user).toBe(saved));
  });

  it('regards a tour as finished if the request fails', () => {
    let isActive: boolean | undefined;
    TestBed.inject(UsersDatasource)
      .isTourAvailable('home')
      .subscribe(answer => (isActive = answer));
    const request = http.expectOne('https://cloud/api/users/tour?action=isTourAvailable');
    expect(request.request.body).toEqual({ tourName: 'home' });
    request.flush(null, { status: 500, statusText: 'Broken' });
    expect(isActive).toBe(false);
  });

  it('loads the marketing flags again after a change', () => {
    const datasource = TestBed.inject(MarketingFlagsDatasource);
    const url = 'https://cloud/api/users/marketingFlags';
    datasource.getOnceRecent().subscribe();
    http.expectOne({ method: 'GET', url }).flush({ promotionalOffersEmailEnabled: false });
    datasource.update({ promotionalOffersEmailEnabled: true }).subscribe();
    http.expectOne({ method: 'PUT', url }).flush({ promotionalOffersEmailEnabled: true });
    datasource.getOnceRecent().subscribe();
    http.expectOne({ method: 'GET', url });
  });

  it('registers a phone, and reports a lost response', () => {
    const issues: string[] = [];
    TestBed.inject(ConnectivityIssueService)
      .getConnectivityIssueObservable()
      .subscribe(issue => issues.push(issue));
    const registration = new PushRegistration('uuid', 'push', MobilePlatformEnum.IOS, '18', '3.2.1', 'en-us');
    TestBed.inject(TessupClientService)
      .setFcmRegistrationToken(registration)
      .subscribe({ error: () => {} });
    const request = http.expectOne('https://cloud/api/mobileDevice');
    expect(request.request.body).toMatchObject({
      kind: 'mobileDevice',
      devicePlatform: 'ios',
      fcmRegistrationToken: 'push',
    });
    request.error(new ProgressEvent('error'));
    expect(issues).toEqual(['HOST_UNREACHABLE']);
  });
});
