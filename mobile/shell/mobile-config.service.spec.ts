import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';

import { SecurityService } from '@common/backend/security.service';
import { environment } from '@mobile/app/environment';
import { PhoneFiles } from '@mobile/native/phone-files';
import { PhoneStorage } from '@mobile/native/phone-storage';

import { MobileConfigService } from './mobile-config.service';
import { PlatformService } from './platform.service';

describe('MobileConfigService', () => {
  let stored: Record<string, unknown>;
  let file: string | undefined;
  const clearTokens = vi.fn(() => of(undefined));

  function setUp(platform = { isIos: false, isAndroid: true }) {
    TestBed.configureTestingModule({
      providers: [
        MobileConfigService,
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: PlatformService, useValue: platform },
        { provide: SecurityService, useValue: { clearTokens } },
        {
          provide: PhoneStorage,
          useValue: {
            get: async (key: string) => stored[key],
            set: async (key: string, value: unknown) => (stored[key] = value),
          },
        },
        {
          provide: PhoneFiles,
          useValue: {
            read: async () => file ?? Promise.reject(new Error('no file')),
            write: async (_path: string, text: string) => (file = text),
          },
        },
      ],
    });
    return TestBed.inject(MobileConfigService);
  }

  beforeEach(() => {
    stored = {};
    file = undefined;
  });

  it.each([
    { why: 'nothing is stored', stored: {}, id: 'default', restApiUrl: environment.restApiUrl },
    {
      why: 'the stored id is unknown',
      stored: { debugEnvironment: 'gone' },
      id: 'default',
      restApiUrl: environment.restApiUrl,
    },
    {
      why: 'a debug environment is selected',
      stored: { useDebugFile: false, debugEnvironment: 'AlphaUsers' },
      id: 'AlphaUsers',
      restApiUrl: 'https://alpha.staging.vantrel.example',
    },
    {
      why: 'the file sets one URL',
      stored: { useDebugFile: true },
      file: '{"restApiUrl":"https://own.example"}',
      id: 'custom',
      restApiUrl: 'https://own.example',
    },
    { why: 'the file is missing', stored: { useDebugFile: true }, id: 'default', restApiUrl: environment.restApiUrl },
    {
      why: 'the file is no JSON',
      stored: { useDebugFile: true },
      file: 'No debug override',
      id: 'default',
      restApiUrl: environment.restApiUrl,
    },
  ])('uses $id when $why', async ({ id, restApiUrl, ...given }) => {
    const service = setUp();
    ({ stored } = given);
    file = given.file;
    expect(await service.getEnvironment()).toMatchObject({ id, restApiUrl, ssoFqdn: environment.ssoFqdn });
    expect(await firstValueFrom(service.getRestApiUrl())).toBe(restApiUrl);
  });

  it('deletes the tokens when another service is selected, and uses the saved file', async () => {
    const service = setUp();
    service.saveEnvironment('custom');
    expect(clearTokens).toHaveBeenCalledOnce();
    await service.saveConfigText('{"locale":"fr"}');
    expect(stored).toEqual({ useDebugFile: true, debugEnvironment: 'custom' });
    expect(await new Promise(resolve => service.getLocale(resolve))).toBe('fr');

    await service.saveConfigText('{"locale":"de"}');
    expect(await new Promise(resolve => service.getLocale(resolve))).toBe('de');
    expect(await new Promise(resolve => service.getConfigText(resolve))).toBe('{"locale":"de"}');

    service.saveEnvironment('QALAB');
    service.setDebugConfigById('QALAB');
    expect(stored).toEqual({ useDebugFile: false, debugEnvironment: 'QALAB' });
    file = '{"locale":"it"}';
    expect(await new Promise(resolve => service.getConfigText(resolve))).toBe('{"locale":"it"}');
  });

  it('sends the next request to the service that was selected last', async () => {
    const service = setUp();
    for (const [id, restApiUrl] of [
      ['default', environment.restApiUrl],
      ['QALAB', 'https://qalab.vantrel.example'],
      ['AlphaUsers', 'https://alpha.staging.vantrel.example'],
    ]) {
      service.saveEnvironment(id);
      expect(await firstValueFrom(service.getRestApiUrl())).toBe(restApiUrl);
      expect(await firstValueFrom(service.getRestApiUrl())).toBe(restApiUrl);
    }
  });

  it('never sends the administrative token of the build to another sign-on service', async () => {
    const service = setUp();
    const http = TestBed.inject(HttpTestingController);
    const token = firstValueFrom(service.getSettingsParamsAttribute('ssoAdminToken'));
    (await vi.waitFor(() => http.expectOne(environment.secretsUrl))).flush({ administrativeToken: 'given-by-hand' });
    expect(await token).toBe('given-by-hand');

    service.saveEnvironment('custom');
    file = '{"ssoFqdn":"https://sso.other.example"}';
    expect(await firstValueFrom(service.getSettingsParamsAttribute('ssoAdminToken'))).toBe('');
    http.verify();
  });

  it('names the platform in its requests', () => {
    expect(setUp({ isIos: true, isAndroid: false }).httpHeaders.get('X-CVN-CLIENT-PLATFORM')).toBe('ios');
  });
});
