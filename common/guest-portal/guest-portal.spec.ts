import { ExternalPortalReply, ExternalPortalSettings } from './external-portal-settings';
import { GuestPortalSettings } from './guest-portal-settings';
import { GuestPortalTypeEnum } from './guest-portal-type-enum';
import { RadiusProfile } from './radius-profile';
import { RadiusServer } from './radius-server';
import { SocialLoginEnum } from './social-login-enum';

const SERVER = {
  serverHost: '10.0.0.7',
  sharedSecret: 's3cret',
  timeout: 9,
  retryCount: 2,
  authPort: 1645,
  accountingPort: 1646,
};
const INTERNAL = {
  kind: 'captivePortalSettings',
  backgroundColor: '#112233',
  welcomeMsgText: 'Ahoy',
  logoImageFile: '',
  acceptBtnBorderRadiusInPx: 0,
  redirectUrl: 'https://hotel.example/',
  seasonalTheme: 'winter',
};
const EXTERNAL = {
  kind: 'externalCaptivePortalSettings',
  socialWifiIdentifier: 'sw-1',
  serverHost: 'portal.example',
  serverUrlPath: '/login?site=1',
  serverPort: 8443,
  useHttps: true,
  redirectUrl: '',
  whitelistedDomains: ['pay.example'],
  socialLogins: ['instagram', 'weibo', 'tomorrow'],
  isAuthenticationRequired: true,
  radiusProfileId: 'p',
  isRadiusAccountingEnabled: true,
  isRadiusMessageAuthenticatorRequired: true,
  radiusServerPrimary: SERVER,
  isSecondaryRadiusServerEnabled: false,
  radiusServerSecondary: null,
  radiusNasIdentifier: 'hotel',
  radiusNasIpSettings: { useNasIpAddress: true, nasIpAddress: '10.0.0.2' },
};
const READ = {
  internalAckPageSettings: INTERNAL,
  externalPageSettings: {
    ...EXTERNAL,
    canDisableAuthentication: true,
    socialLoginDomainsMap: { facebook: ['fb.example'] },
  },
};
const sentBy = (settings: { prepareData(): object }) =>
  JSON.parse(JSON.stringify(settings.prepareData())) as Record<string, unknown>;

describe('the guest portal', () => {
  it.each([
    ['internalAck', { internalAckPageSettings: INTERNAL }],
    ['external', { externalPageSettings: EXTERNAL }],
    ['facebook', {}],
    [undefined, {}],
  ])('with type %s, sends back the received values, but only those of the portal in use', (guestPortalType, page) => {
    expect(sentBy(new GuestPortalSettings({ guestPortalType, ...READ }))).toEqual({
      kind: 'guestPortalSettings',
      ...(guestPortalType && { guestPortalType }),
      ...page,
    });
  });

  it('keeps the settings of both types when the user switches between them', () => {
    const settings = new GuestPortalSettings({ guestPortalType: 'facebook', ...READ });
    settings.guestPortalType = GuestPortalTypeEnum.EXTERNAL;
    expect(sentBy(settings)).toMatchObject({ guestPortalType: 'external', externalPageSettings: EXTERNAL });
    settings.guestPortalType = GuestPortalTypeEnum.INTERNAL_ACKNOWLEDGED;
    expect(sentBy(settings)).toMatchObject({ guestPortalType: 'internalAck', internalAckPageSettings: INTERNAL });
  });

  it.each<[ExternalPortalReply, string]>([
    [{ serverHost: 'p.example', useHttps: true, serverPort: 443, serverUrlPath: '/login' }, 'https://p.example/login'],
    [
      { serverHost: 'p.example', useHttps: true, serverPort: 8443, serverUrlPath: '/login' },
      'https://p.example:8443/login',
    ],
    [{ serverHost: 'p.example', serverPort: 80 }, 'http://p.example'],
    [{ serverHost: 'p.example', serverPort: 0 }, 'http://p.example'],
    [{}, ExternalPortalSettings.DEFAULT_SERVER_URL],
    [{ canDisableAuthentication: true }, 'http://'],
  ])('joins the parts %j to the URL %s', (reply, url) => {
    expect(new ExternalPortalSettings(reply).serverUrl).toBe(url);
  });

  it.each([
    ['p.example', { useHttps: false, serverHost: 'p.example', serverPort: 80, serverUrlPath: '/' }],
    [
      'HTTPS://P.example/a?b=c#d',
      { useHttps: true, serverHost: 'p.example', serverPort: 443, serverUrlPath: '/a?b=c' },
    ],
    ['p.example:8080/x', { useHttps: false, serverHost: 'p.example', serverPort: 8080, serverUrlPath: '/x' }],
    ['http://', {}],
  ])('splits the URL %s into its parts', (url, parts) => {
    const settings = new ExternalPortalSettings();
    settings.serverUrl = url;
    const { useHttps, serverHost, serverPort, serverUrlPath } = sentBy(settings);
    expect(JSON.parse(JSON.stringify({ useHttps, serverHost, serverPort, serverUrlPath }))).toEqual(parts);
  });

  it('requires authentication unless the site can disable it, and then sends no RADIUS profile', () => {
    expect(new ExternalPortalSettings({ isAuthenticationRequired: false }).isAuthenticationRequired).toBe(true);
    const open = new ExternalPortalSettings({
      isAuthenticationRequired: false,
      canDisableAuthentication: true,
      radiusProfileId: 'p',
    });
    expect(sentBy(open)).not.toHaveProperty('radiusProfileId');
    expect(SocialLoginEnum.getAvailableSocialLogins(false)).toEqual([
      SocialLoginEnum.FACEBOOK,
      SocialLoginEnum.TWITTER,
      SocialLoginEnum.LINKED_IN,
    ]);
  });
});

describe('a RADIUS server', () => {
  it.each([
    [{}, {}],
    [
      { timeout: 31, retryCount: 6, authPort: 70000, accountingPort: 0 },
      { timeout: 5, retryCount: 3, authPort: 1812, accountingPort: 1813 },
    ],
    [
      { timeout: 0, authPort: '1645' as unknown as number },
      { timeout: 5, authPort: 1645 },
    ],
  ])('replaces invalid values of %j by the defaults', (typed, sent) => {
    expect(new RadiusServer({ ...SERVER, ...typed }).prepareData()).toEqual({ ...SERVER, ...sent });
  });

  it("is sent only if it is complete, or if the service has a secret that it doesn't send", () => {
    const silent = { ...SERVER, sharedSecret: undefined };
    expect(
      [{}, { ...SERVER, sharedSecret: '' }, { ...SERVER, serverHost: '' }, silent].map(typed =>
        new RadiusServer(typed).prepareData(),
      ),
    ).toEqual([null, null, null, silent]);
    const server = new RadiusServer(SERVER);
    expect([
      server.equals(new RadiusServer(SERVER)),
      server.equals(new RadiusServer({ ...SERVER, accountingPort: 1 })),
      server.equals(undefined),
    ]).toEqual([true, false, false]);
    server.copy();
    expect(server).toEqual(new RadiusServer());
  });

  it('profile counts the networks and ports that use it', () => {
    const profile = new RadiusProfile({
      id: 'p',
      name: 'Staff',
      enableSecondaryServer: true,
      usedByNetworks: [{ id: 'a' }, { id: 'b' }],
      usedByPortCount: 3,
    });
    expect([profile.totalReferences, profile.enableSecondaryServer, String(profile)]).toEqual([5, false, 'Staff']);
  });
});
