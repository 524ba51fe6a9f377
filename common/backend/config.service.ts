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

/** The URLs and credentials of an environment, such as production or a test system. */
export interface SettingsParams {
  restApiUrl: string;
  healthApiUrl: string;
  ssoFqdn: string;
  ssoRedirectUrl: string;
  /** The URL to which the link in a password-reset e-mail redirects. */
  ssoResetRedirectUrl: string;
  /** ID of this application at the sign-on service. */
  ssoClientId: string;
  /**
   * Allows the application to create accounts while no user is signed in. Never log it or add it to the source code.
   */
  ssoAdminToken: string;
  locale?: string;
}

export interface FeatureFlags {
  federatedSSO: boolean;
}

/**
 * The settings of the environment to which the application connects. This base class has none: `MobileConfigService`
 * loads them.
 */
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

  /** Created on first use, because the platform isn't known when the application starts. */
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

  /** Reads the host for each subscriber, because the environment can change while the application runs. */
  getSsoEndpoint(path: string): Observable<string> {
    return defer(() => this.getSsoFqdn()).pipe(map(host => `${host}${path}`));
  }

  /** Emits the value of a setting once. */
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
