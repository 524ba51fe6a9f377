import { parseUrl } from '@common/core/parse-url';

import { RadiusSettingsBase, RadiusSettingsReply } from './radius-settings-base';
import { SocialLoginEnum } from './social-login-enum';

export interface ExternalPortalReply extends RadiusSettingsReply {
  socialWifiIdentifier?: string;
  serverHost?: string;
  serverUrlPath?: string;
  serverPort?: number;
  useHttps?: boolean;
  redirectUrl?: string;
  whitelistedDomains?: string[];
  socialLogins?: string[];
  socialLoginDomainsMap?: Record<string, string[]>;
  isAuthenticationRequired?: boolean;
  canDisableAuthentication?: boolean;
  radiusProfileId?: string;
}

const SCHEME = /^https?:\/\//i;

/** A guest portal on an external server. */
export class ExternalPortalSettings extends RadiusSettingsBase {
  static readonly SERVER_URL_MAX_LENGTH = 255;
  static readonly REDIRECT_URL_MAX_LENGTH = 1023;
  static readonly DEFAULT_SERVER_URL = 'https://guests.vantrel.example';
  static readonly DEFAULT_HTTP_PORT = 80;
  static readonly DEFAULT_HTTPS_PORT = 443;

  readonly socialWifiIdentifier: string;
  serverUrl: string;
  redirectUrl: string;
  socialLogins: SocialLoginEnum[];
  /** For each social login: the domains that are allowed automatically if guests can use this login. */
  readonly socialLoginDomainsMap?: ReadonlyMap<string, string[]>;
  whitelistedDomains: string[];
  isAuthenticationRequired: boolean;
  readonly canDisableAuthentication: boolean;
  radiusProfileId?: string;
  /** The IDs of social logins that this version doesn't know. They are sent back unchanged. */
  private readonly otherSocialLogins: string[];

  constructor(reply?: ExternalPortalReply | null) {
    super(reply);
    const socialLogins = reply?.socialLogins ?? [];
    this.socialWifiIdentifier = reply?.socialWifiIdentifier ?? '';
    this.canDisableAuthentication = !!reply?.canDisableAuthentication;
    this.isAuthenticationRequired = !this.canDisableAuthentication || !!reply?.isAuthenticationRequired;
    this.radiusProfileId = reply?.radiusProfileId;
    this.serverUrl = this.getServerUrl(reply ?? {});
    this.redirectUrl = reply?.redirectUrl ?? '';
    this.socialLogins = socialLogins.flatMap(login => SocialLoginEnum.fromApiId(login) ?? []);
    this.otherSocialLogins = socialLogins.filter(login => !SocialLoginEnum.fromApiId(login));
    this.socialLoginDomainsMap = reply?.socialLoginDomainsMap && new Map(Object.entries(reply.socialLoginDomainsMap));
    this.whitelistedDomains = [...(reply?.whitelistedDomains ?? [])];
  }

  prepareData() {
    return {
      kind: 'externalCaptivePortalSettings',
      socialWifiIdentifier: this.socialWifiIdentifier,
      ...this.prepareServer(),
      redirectUrl: parseUrl(this.redirectUrl)?.href ?? this.redirectUrl,
      whitelistedDomains: this.whitelistedDomains,
      socialLogins: [...this.socialLogins.map(login => login.getApiId()), ...this.otherSocialLogins],
      isAuthenticationRequired: this.isAuthenticationRequired,
      ...(this.isAuthenticationRequired && { radiusProfileId: this.radiusProfileId }),
      isRadiusMessageAuthenticatorRequired: this.isRadiusMessageAuthenticatorRequired,
      ...this.prepareRadiusServers(),
      ...this.prepareNas(),
    };
  }

  /** Builds the URL from its parts, which the service stores separately. */
  private getServerUrl({ serverHost, serverPort, serverUrlPath, useHttps }: ExternalPortalReply) {
    if (!serverHost) return this.isAuthenticationRequired ? ExternalPortalSettings.DEFAULT_SERVER_URL : 'http://';
    const port = serverPort && serverPort !== defaultPort(useHttps) ? `:${serverPort}` : '';
    return `${useHttps ? 'https' : 'http'}://${serverHost}${port}${serverUrlPath ?? ''}`;
  }

  /**
   * Splits the URL into the parts that the service stores. Returns an empty object for an invalid URL, so that the
   * stored server stays unchanged.
   */
  private prepareServer() {
    const url = parseUrl(SCHEME.test(this.serverUrl) ? this.serverUrl : `http://${this.serverUrl}`);
    if (!url) return {};
    const useHttps = url.protocol === 'https:';
    return {
      serverHost: url.hostname,
      serverUrlPath: url.pathname + url.search,
      serverPort: Number(url.port) || defaultPort(useHttps),
      useHttps,
    };
  }
}

function defaultPort(useHttps?: boolean) {
  return useHttps ? ExternalPortalSettings.DEFAULT_HTTPS_PORT : ExternalPortalSettings.DEFAULT_HTTP_PORT;
}
