/**
 * Endpoints for the phone application itself: the supported API versions, the countries, and the registration of
 * phones.
 */
import Type from 'typebox';
import { ApiMobilePlatform } from '@common/wire/application';
import { ApiCountryCode } from '@common/wire/countries';
import { isSupported } from '../model/places';
import type { Rest } from './rest';
import { oneOf } from '../validation';

const API_VERSION = 18;

/**
 * Shared by the version check, which needs no account, and the registration. A phone may leave out
 * its push token and platform, but not its kind, application version and language.
 */
const MobileDevice = Type.Object({
  kind: Type.Literal('mobileDevice'),
  deviceUuid: Type.Optional(Type.String()),
  fcmRegistrationToken: Type.Optional(Type.String()),
  devicePlatform: Type.Optional(oneOf(ApiMobilePlatform)),
  devicePlatformVersion: Type.Optional(Type.String()),
  appVersion: Type.String(),
  locale: Type.String(),
});

export function application(rest: Rest): void {
  // The setting moves the minimum version: 18 − 2 = 16 if the application is supported, otherwise
  // 18 + 1 = 19, which puts version 18 below the minimum.
  rest.anonymous.post('portalManager', { body: MobileDevice }, ({ cloud }) => ({
    restApiMinimumVersion: cloud.settings.isApplicationSupported ? API_VERSION - 2 : API_VERSION + 1,
    restApiCurrentVersion: API_VERSION + 1,
    isApiSupported: cloud.settings.isApplicationSupported,
  }));

  rest.anonymous.get('country', () => ({
    countryCode: ApiCountryCode.US,
    supportedCountryCodes: Object.values(ApiCountryCode).filter(isSupported),
  }));

  // The registration is keyed by the account's email, not by the optional deviceUuid.
  rest.account.post('mobileDevice', { body: MobileDevice }, ({ model, account, body }) =>
    model.phones.set(account.email, body),
  );
}
