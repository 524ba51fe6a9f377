import { HttpHeaders } from '@angular/common/http';
import { inject, Injectable, InjectionToken } from '@angular/core';
import { defer, map, Observable, of } from 'rxjs';

import { ApiHeaderEnum } from './http-constants';
import { WhiteLabellingEnum } from './white-labelling-enum';

export interface EnvironmentConfig {
  whiteLabellingName: string;
}

export const EnvironmentConfig = new InjectionToken<EnvironmentConfig>('EnvironmentConfig');

@Injectable({ providedIn: 'root' })
export class EnvironmentConfigService {
  readonly whiteLabelling = WhiteLabellingEnum.fromId(
    inject(EnvironmentConfig, { optional: true })?.whiteLabellingName,
  );
  readonly isPartnerPortal = this.whiteLabelling !== WhiteLabellingEnum.VANTREL;
}

/** What an environment settles. */
export interface SettingsParams {
  restApiUrl: string;
  healthApiUrl: string;
  ssoFqdn: string;
  ssoRedirectUrl: string;
  /** Where the link of a password-reset e-mail leads back to. */
  ssoResetRedirectUrl: string;
  /** The identifier under which the sign-on service knows this application. */
  ssoClientId: string;
  /** Lets the application create accounts before anybody is signed in. Never logged, never in the source. */
  ssoAdminToken: string;
  locale?: string;
}

export interface FeatureFlags {
  federatedSSO: boolean;
}

/** Tells all about the environment that the application talks to. The phone stands in with its own variant. */
@Injectable({ providedIn: 'root' })
export class ConfigService {
  static readonly CURRENT_API_VERSION = 18;

  private readonly environmentConfigService = inject(EnvironmentConfigService);
  private headers?: HttpHeaders;

  readonly ssoUserMgmtUrl = this.getSsoEndpoint('/kwz/api/v1/scim');
  readonly ssoResetPwdUrl = this.getSsoEndpoint('/kwz/api/v1/reset_password');
  readonly ssoChangePwdUrl = this.getSsoEndpoint('/kwz/api/v1/change_password');
  readonly ssoAdminTokenUrl = this.getSsoEndpoint('/kwz/api/v1/session_token');
  readonly ssoBasePath = this.getSsoEndpoint('/as');
  readonly ssoOtpValidatePath = this.getSsoEndpoint('/kwz/api/v1/mfa/validate/full');
  readonly ssoMfaEnrollPath = this.getSsoEndpoint('/kwz/api/v1/mfa/enroll');
  readonly ssoFederatedPath = this.getSsoEndpoint('/oa2/federated');
  readonly ssoMfaLostPath = this.getSsoEndpoint('/kwz/api/v1/mfa/lost');
  readonly ssoMfaVerifyPath = this.getSsoEndpoint('/kwz/api/v1/mfa/enroll/verify');

  /** Built on first use, so not before the facts of the platform are known. */
  get httpHeaders() {
    return (this.headers ??= new HttpHeaders({
      [ApiHeaderEnum.apiVersion]: String(this.getCurrentApiVersion()),
      [ApiHeaderEnum.clientPlatform]: this.getPlatformType(),
      [ApiHeaderEnum.clientType]: String(this.environmentConfigService.whiteLabelling.getApiId()),
    }));
  }

  getPlatformType(): string {
    return 'web';
  }

  getCurrentApiVersion() {
    return ConfigService.CURRENT_API_VERSION;
  }

  getRestApiUrl() {
    return this.getSettingsParamsAttribute('restApiUrl');
  }

  getHealthApiUrl() {
    return this.getSettingsParamsAttribute('healthApiUrl');
  }

  getSsoFqdn() {
    return this.getSettingsParamsAttribute('ssoFqdn');
  }

  getSsoRedirectUrl() {
    return this.getSettingsParamsAttribute('ssoRedirectUrl');
  }

  /** Asked anew for each subscriber, since another environment can be chosen while the application runs. */
  getSsoEndpoint(path: string): Observable<string> {
    return defer(() => this.getSsoFqdn()).pipe(map(host => `${host}${path}`));
  }

  /** Yields the setting of the environment in use once. */
  getSettingsParamsAttribute(_name: keyof SettingsParams): Observable<string> {
    return of('');
  }

  getLocale(callback: (locale?: string) => void) {
    callback();
  }

  getFeatureFlags(): Observable<FeatureFlags> {
    return of({ federatedSSO: false });
  }

  getConfigText(callback: (text: string) => void) {
    callback('No debug override');
  }

  saveConfigText(_text: string): Promise<void> {
    return Promise.resolve();
  }
}
