/** Endpoints for settings that a site has only once, such as the PoE schedule. Each can be read and written. */
import Type, { type Static, type TSchema } from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { ApiGuestPortalType, ApiSocialLogin, ApiWanRedundancyMode } from '@common/wire/networks';
import { ApiRadioBand, ApiRadioBandMapping } from '@common/wire/radios';
import { ApiThreatManagementMode } from '@common/wire/security';
import { nowInSeconds } from '../model/alerts';
import { type Device, isMirrorPort, modelOf, nameOf, stackNameOf } from '../model/network/device';
import { isPoeScheduleAllowed } from '../model/network/snapshot';
import type { Network } from '../model/network/network';
import { scheduleState } from '../model/network/schedule';
import type { Site } from '../model/sites';
import { availableChannels, neighbourRecord } from './device-record';
import { checkPartialPermissions } from './partial-permissions';
import type { Rest } from './rest';
import { checkScheduleKind, NasIpSettings, OrNull, RadiusServer, RadioChannelSettings, Schedules } from './schemas';
import { withoutSecrets, withStoredSecrets } from './secrets';
import { oneOf } from '../validation';

const BandConfiguration = Type.Object({ configuration: RadioChannelSettings });

const PoeSchedule = Type.Object({
  ...Schedules,
  poeScheduleDeviceMappings: Type.Optional(
    Type.Array(
      Type.Object({
        deviceId: Type.String(),
        poeSchedulePortMappings: Type.Array(
          Type.Object({ portNumber: Type.Integer(), usePoeSchedule: Type.Boolean() }),
        ),
      }),
    ),
  ),
});

const RadioManagement = Type.Object({
  radioBandMapping: Type.Optional(oneOf(ApiRadioBandMapping)),
  radios: Type.Partial(
    Type.Object({
      [ApiRadioBand.Type24Ghz]: BandConfiguration,
      [ApiRadioBand.Type5Ghz]: BandConfiguration,
      [ApiRadioBand.Type6Ghz]: BandConfiguration,
    }),
  ),
});

const SpanningTree = Type.Object({
  useRstp: Type.Boolean(),
  stpBaseBridgePriority: Type.Optional(Type.Integer({ minimum: 0, maximum: 61_440, multipleOf: 4096 })),
});

const InternalPage = Type.Record(Type.String(), Type.Union([Type.String(), Type.Number()]));
const ExternalPage = Type.Partial(
  Type.Object({
    socialWifiIdentifier: Type.String(),
    serverHost: Type.String({ maxLength: 255 }),
    serverUrlPath: Type.String(),
    serverPort: Type.Integer(),
    useHttps: Type.Boolean(),
    redirectUrl: Type.String({ maxLength: 1023 }),
    whitelistedDomains: Type.Array(Type.String({ maxLength: 63 }), { maxItems: 32 }),
    socialLogins: Type.Array(oneOf(ApiSocialLogin)),
    isAuthenticationRequired: Type.Boolean(),
    radiusProfileId: Type.String(),
    isRadiusAccountingEnabled: Type.Boolean(),
    radiusServerPrimary: OrNull(RadiusServer),
    isSecondaryRadiusServerEnabled: Type.Boolean(),
    radiusServerSecondary: OrNull(RadiusServer),
    radiusNasIdentifier: Type.String({ maxLength: 64 }),
    radiusNasIpSettings: NasIpSettings,
  }),
);
const GuestPortal = Type.Object({
  guestPortalType: oneOf(ApiGuestPortalType),
  internalAckPageSettings: Type.Optional(InternalPage),
  externalPageSettings: Type.Optional(ExternalPage),
});

const GUEST_PORTAL_PERMISSIONS = {
  [ApiSitePermission.GuestPortalSettingsUpdateGuestPortalType]: ['guestPortalType'],
  [ApiSitePermission.GuestPortalSettingsUpdateInternalPageSettings]: ['internalAckPageSettings'],
  [ApiSitePermission.GuestPortalSettingsUpdateExternalWhitelistedDomains]: ['whitelistedDomains'],
  [ApiSitePermission.GuestPortalSettingsUpdateExternalSocialLogins]: ['socialLogins'],
};

export function siteSettings(rest: Rest): void {
  /** Registers a GET and a PUT endpoint with the same path. PUT returns the new settings. */
  function setting<B extends TSchema>(
    path: string,
    permission: ApiSitePermission,
    body: B,
    read: (site: Site) => object,
    write: (network: Network, body: Static<B>) => void,
  ): void {
    rest.site.get(path, ({ site }) => read(site));
    rest.site.put(path, { permission, body }, call => {
      write(call.site.network, call.body);
      return read(call.site);
    });
  }

  /** Registers a setting with a single value, which `Network` stores under the same name. */
  function singleValue(path: string, permission: ApiSitePermission, name: keyof Network, value: TSchema): void {
    setting(
      path,
      permission,
      Type.Object({ [name]: value }),
      ({ network }) => ({ [name]: network[name] }),
      (network, body) => Object.assign(network, body),
    );
  }

  singleValue(
    'wanRedundancyConfiguration',
    ApiSitePermission.WanRedundancyConfigurationUpdateAll,
    'wanRedundancyMode',
    oneOf(ApiWanRedundancyMode),
  );
  singleValue(
    'sharedServicesConfiguration',
    ApiSitePermission.SharedServicesConfigurationUpdateAll,
    'isSharedServicesEnabled',
    Type.Boolean(),
  );
  singleValue(
    'applicationCategoryUsageConfiguration',
    ApiSitePermission.ApplicationCategoryUsageConfigurationUpdateAll,
    'isApplicationCategorizationEnabled',
    Type.Boolean(),
  );

  setting(
    'securityThreatConfiguration',
    ApiSitePermission.SecurityThreatConfigUpdateAll,
    Type.Object({ securityThreatManagementMode: oneOf(ApiThreatManagementMode) }),
    ({ network }) => ({ securityThreatManagementMode: network.threatManagementMode }),
    (network, body) => (network.threatManagementMode = body.securityThreatManagementMode),
  );

  setting(
    'portAccessControlSettings',
    ApiSitePermission.PortAccessControlSettingsUpdateAll,
    Type.Object({
      isRadiusAccountingEnabled: Type.Boolean(),
      isSecondaryRadiusServerEnabled: Type.Boolean(),
      radiusServerPrimary: OrNull(RadiusServer),
      radiusServerSecondary: OrNull(RadiusServer),
    }),
    ({ network }) => ({
      ...withoutSecrets(network.accessControl),
      isRadiusMessageAuthenticatorRequired: false,
      radiusNasIdentifier: '',
      radiusNasIpSettings: network.nasIpSettings,
    }),
    (network, body) => (network.accessControl = withStoredSecrets(body, network.accessControl)),
  );

  setting(
    'radioManagement',
    ApiSitePermission.RadioManagementUpdateAll,
    RadioManagement,
    radioManagement,
    (network, body) => {
      network.radioBandMapping = body.radioBandMapping ?? network.radioBandMapping;
      for (const [band, { configuration }] of Object.entries(body.radios))
        network.radios[band as ApiRadioBand] = configuration;
    },
  );

  setting('spanningTree', ApiSitePermission.SpanningTreeUpdateAll, SpanningTree, spanningTree, (network, body) =>
    Object.assign(network.spanningTree, body),
  );
  // nothing to do: the priorities are always derived from the base priority
  rest.site.action(
    'spanningTree',
    'computeDevicesBridgePriority',
    { permission: ApiSitePermission.SpanningTreeExecuteComputeDevicesBridgePriority },
    () => undefined,
  );

  setting(
    'poeSchedule',
    ApiSitePermission.PoeScheduleUpdateAll,
    PoeSchedule,
    powerSchedule,
    (network, { poeScheduleDeviceMappings = [], ...schedule }) => {
      checkScheduleKind(schedule.activeSchedule, network.powerSchedule.activeSchedule);
      network.powerSchedule = schedule;
      for (const { deviceId, poeSchedulePortMappings } of poeScheduleDeviceMappings) {
        for (const { portNumber, usePoeSchedule } of poeSchedulePortMappings) {
          const port = network.device(deviceId)?.ports.find(({ number }) => number === portNumber);
          if (port && isPoeScheduleAllowed(port)) port.settings.usePoeSchedule = usePoeSchedule;
        }
      }
    },
  );

  rest.site.get('guestPortalSettings', ({ site }) => guestPortal(site));
  rest.site.put('guestPortalSettings', { body: GuestPortal }, call => {
    const { site, body } = call;
    const settings = withStoredSecrets(body, site.network.guestPortal);
    const flat = ({ externalPageSettings, ...rest }: object & { externalPageSettings?: object }) => ({
      ...rest,
      ...externalPageSettings,
    });
    checkPartialPermissions(
      call,
      ApiSitePermission.GuestPortalSettingsUpdateAll,
      GUEST_PORTAL_PERMISSIONS,
      flat(site.network.guestPortal),
      flat(settings),
    );
    Object.assign(site.network.guestPortal, settings);
    return guestPortal(site);
  });

  rest.site.get('radiusNasSettings', ({ site: { network } }) => network.nasIpSettings);
}

function radioManagement({ network }: Site): object {
  const bands = new Set(network.devices.flatMap(device => modelOf(device).wifi?.bands ?? []));
  return {
    radioBandMapping: network.radioBandMapping,
    radios: Object.fromEntries(
      [...bands].map(band => [
        band,
        { configuration: network.radios[band], drtAvailableChannels: availableChannels(band) },
      ]),
    ),
    wifi6EDeviceCurrentlyPresent: bands.has(ApiRadioBand.Type6Ghz),
  };
}

function spanningTree({ network }: Site): object {
  const { rootBridge, bridges } = network;
  const record = (device: Device) => ({
    id: device.id,
    name: nameOf(device),
    type: modelOf(device).type,
    ...(device.stack && {
      stackId: device.stack.id,
      stackName: stackNameOf(device.stack),
      stackRole: device.stackRole,
    }),
  });
  return {
    ...network.spanningTree,
    helloMessageFrequencyInSeconds: 2,
    topologyChangesCount: 3,
    topologyChangesDurationInSeconds: 86_400,
    ...(rootBridge && {
      rootBridgeId: rootBridge.id,
      rootBridge: record(rootBridge),
      rootBridgePriority: network.bridgePriorityOf(rootBridge),
    }),
    devicePriorities: bridges.map(device => ({ ...record(device), priority: network.bridgePriorityOf(device) })),
  };
}

function powerSchedule(site: Site): object {
  const { powerSchedule, devices } = site.network;
  const state = scheduleState(powerSchedule, nowInSeconds(), site.timezone);
  return {
    kind: 'poeSchedule',
    ...powerSchedule,
    schedule: { ...powerSchedule.schedule, state },
    weekSchedule: { ...powerSchedule.weekSchedule, state },
    poeScheduleDeviceMappings: devices
      .filter(({ ports }) => ports.some(({ hasPoe }) => hasPoe))
      .map(device => ({
        deviceId: device.id,
        poeSchedulePortMappings: device.ports.map(port => ({
          ...neighbourRecord(port),
          isPoeScheduleAllowed: isPoeScheduleAllowed(port),
          usePoeSchedule: port.settings.usePoeSchedule,
          isDestinationMirroringPort: isMirrorPort(port),
        })),
      })),
  };
}

function guestPortal({ network: { guestPortal } }: Site): object {
  return {
    ...guestPortal,
    externalPageSettings: {
      ...withoutSecrets(guestPortal.externalPageSettings ?? {}),
      canDisableAuthentication: true,
      socialLoginDomainsMap: {
        [ApiSocialLogin.Facebook]: ['social.example'],
        [ApiSocialLogin.Linkedin]: ['careers.example'],
      },
    },
  };
}
