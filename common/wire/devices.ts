/**
 * String enums and constants for devices and device stacks: what a device is, which state it is
 * in, what can be done with it, and why adding or replacing it can fail. `ApiDeviceType` is the
 * coarsest classification, `ApiDeviceTypeVariant` adds the number of ports, and `ApiDeviceModel`
 * names the product. `device-models.ts` connects the three. The values are compared exactly, and
 * `member-of.spec.ts` checks that the member names follow from them.
 */
export enum ApiDeviceType {
  AccessPoint = 'accessPoint',
  Switch = 'switch',
  Gateway = 'gateway',
}

/**
 * The two values also occur in `ApiDeviceType`, but TypeScript treats the enums as different
 * types. There is no role for a switch.
 */
export enum ApiDeviceRole {
  AccessPoint = 'accessPoint',
  Gateway = 'gateway',
}

/**
 * The number counts the ordinary Ethernet ports only. A `switch-24p` can have additional fibre or
 * uplink ports, such as TM24 with 24 + 4. The suffix `agg` distinguishes the two variants with 12
 * ports.
 */
export enum ApiDeviceTypeVariant {
  AccessPoint1P = 'accessPoint-1p',
  AccessPoint4P = 'accessPoint-4p',
  AccessPoint5P = 'accessPoint-5p',
  Switch8P = 'switch-8p',
  Switch12PAgg = 'switch-12p-agg',
  Switch12P = 'switch-12p',
  Switch24P = 'switch-24p',
  Switch48P = 'switch-48p',
  Gateway4P = 'gateway-4p',
  Gateway5P = 'gateway-5p',
}

/**
 * Not every member has an entry in `DEVICE_MODELS`: VA72, VA74, VA74X, VA72W and the last three
 * members are missing there, so a lookup returns undefined for them. A later revision has a hyphen
 * in its value but not in its name: `TM24R2` is "TM24-R2".
 */
export enum ApiDeviceModel {
  VA52 = 'VA52',
  VA54 = 'VA54',
  VA62 = 'VA62',
  VA64 = 'VA64',
  VA62E = 'VA62E',
  VA64E = 'VA64E',
  VA66E = 'VA66E',
  VA54X = 'VA54X',
  VA64X = 'VA64X',
  VA52W = 'VA52W',
  VA62W = 'VA62W',
  VA72 = 'VA72',
  VA74 = 'VA74',
  VA74X = 'VA74X',
  VA72W = 'VA72W',
  BR8 = 'BR8',
  BR8P = 'BR8P',
  BR24 = 'BR24',
  BR24P = 'BR24P',
  BR48 = 'BR48',
  BR48P = 'BR48P',
  TM8 = 'TM8',
  TM8P = 'TM8P',
  TM24 = 'TM24',
  TM24P = 'TM24P',
  TM24U = 'TM24U',
  TM48 = 'TM48',
  TM48P = 'TM48P',
  TM24R2 = 'TM24-R2',
  TM24PR2 = 'TM24P-R2',
  TM48PR2 = 'TM48P-R2',
  WN12P = 'WN12P',
  WN12F = 'WN12F',
  WN24 = 'WN24',
  WN24P = 'WN24P',
  WN48 = 'WN48',
  WN48P = 'WN48P',
  VG4 = 'VG4',
  VG5 = 'VG5',
  WirelessBridge = 'wireless-bridge',
  CellularModem = 'cellular-modem',
  EnvironmentSensor = 'environment-sensor',
}

/**
 * Only `Active` and `Down` are lasting states by their wording. The others describe an operation
 * in progress, so code that treats everything but `Active` as a failure would also report a device
 * that is rebooting or updating.
 */
export enum ApiOperationalState {
  Active = 'active',
  Down = 'down',
  Rebooting = 'rebooting',
  Updating = 'updating',
  Synchronizing = 'synchronizing',
  Deleting = 'deleting',
  Downloading = 'downloading',
}

export enum ApiPowerSource {
  Unknown = 'unknown',
  AcDc = 'ac-dc',
  Poe = 'poe',
}

export enum ApiSignalQuality {
  Good = 'good',
  Fair = 'fair',
  Poor = 'poor',
}

export enum ApiLinkType {
  Wired = 'wired',
  Wireless = 'wireless',
  Cellular = 'cellular',
}

/**
 * These values contain an underscore, where other enums use a hyphen or camel case. The member
 * names leave it out.
 */
export enum ApiLedMode {
  LedOn = 'led_on',
  LedQuiet = 'led_quiet',
}

/**
 * Some actions come in pairs that undo each other, such as `setAsRouter` and `unsetAsRouter`.
 * `resetTrunkPort` has the same value in `ApiStackAction`, but the enums can't be used in place of
 * each other.
 */
export enum ApiInventoryAction {
  Reboot = 'reboot',
  SetGateway = 'setGateway',
  ActivateLocatorLED = 'activateLocatorLED',
  DeactivateLocatorLED = 'deactivateLocatorLED',
  SetAsRouter = 'setAsRouter',
  UnsetAsRouter = 'unsetAsRouter',
  ReserveIp = 'reserveIp',
  PowerCyclePort = 'powerCyclePort',
  ResetTrunkPort = 'resetTrunkPort',
  SetUplinkConnectionType = 'setUplinkConnectionType',
}

/** The action of a DELETE request that removes a device or stack but keeps the settings on the device. */
export const SWITCH_TO_LOCALLY_MANAGED = 'switch-to-locally-managed';

/** The names of a device's capability flags. A missing flag means false. */
export type ApiDeviceCapability =
  | 'advancedGateway'
  | 'bpduGuard'
  | 'cableTest'
  | 'discoverableThroughBle'
  | 'gatewayOnly'
  | 'gatewayRoleSupport'
  | 'jumboFrame'
  | 'ledMode'
  | 'linkAggregation'
  | 'localManagement'
  | 'networkDiagnostics'
  | 'networkSecurityProtections'
  | 'portMirroring'
  | 'protectedPort'
  | 'radioBandMapping'
  | 'radiusNasIdentifier'
  | 'radiusNasIpAddress'
  | 'staticRouting'
  | 'stormControl'
  | 'switchStacking'
  | 'switching'
  | 'taggedManagementNetwork'
  | 'voiceNetwork'
  | 'wifi6E'
  | 'wiredClientBasedAuthentication'
  | 'wiredNetworkAcl'
  | 'wiredPortBasedAuthentication'
  | 'wireless';

export enum ApiTopologyIconType {
  NetworkSegment = 'networkSegment',
  Internet = 'internet',
  Device = 'device',
  DeviceStack = 'deviceStack',
}

export enum ApiStackRole {
  Conductor = 'conductor',
  Backup = 'backup',
  Member1 = 'member1',
  Member2 = 'member2',
}

/**
 * A ring is a closed loop, so its members remain connected if one link fails. In a chain, a failed
 * link splits the stack in two.
 */
export enum ApiStackTopology {
  Ring = 'ring',
  Chain = 'chain',
}

export enum ApiStackAction {
  RebootAll = 'rebootAll',
  AddMember = 'addMember',
  SetTrunkAllowList = 'setTrunkAllowList',
  GenerateTrunks = 'generateTrunks',
  ResetTrunkPort = 'resetTrunkPort',
}

/**
 * Each value names one reason, so a message for the user can be chosen by value. Handle unknown
 * values too, because `memberOf` returns undefined for them.
 */
export enum ApiDeviceIgnoredReason {
  DeviceNotFound = 'deviceNotFound',
  DeviceAlreadyInASite = 'deviceAlreadyInASite',
  DeviceSeenOnAnotherSiteNetwork = 'deviceSeenOnAnotherSiteNetwork',
  DeviceCurrentlyUnreachable = 'deviceCurrentlyUnreachable',
  DeviceMustBeGateway = 'deviceMustBeGateway',
  DeviceDoesNotSupportSiteRegulatoryDomain = 'deviceDoesNotSupportSiteRegulatoryDomain',
  DeviceSeenOnGatewayUplink = 'deviceSeenOnGatewayUplink',
  DeviceUnsupportedModel = 'deviceUnsupportedModel',
  DeviceIncompatibleProvisionedVlan = 'deviceIncompatibleProvisionedVlan',
  DeviceProvisionedVlanAlreadyInUse = 'deviceProvisionedVlanAlreadyInUse',
  DeviceMultipleAdvancedGateways = 'deviceMultipleAdvancedGateways',
}

/**
 * These are warnings, separate from the reasons in `ApiDeviceIgnoredReason`. No value occurs in
 * both enums.
 */
export enum ApiDeviceAdditionWarning {
  DeviceStaticIp = 'deviceStaticIp',
  DevicePppoe = 'devicePppoe',
  DeviceWifiRouter = 'deviceWifiRouter',
  NetworkAccessRestrictions = 'networkAccessRestrictions',
  SiteGatewayMode = 'siteGatewayMode',
}

/**
 * `Compatible` is the only positive value, and each of the others names an obstacle. Compare with
 * `Compatible` instead of listing the obstacles, so that a new one isn't mistaken for success.
 * Unlike most values here, these start with a capital letter.
 */
export enum ApiReplaceCompatibility {
  Compatible = 'Compatible',
  PoeNotSupported = 'PoeNotSupported',
  NoWiredPorts = 'NoWiredPorts',
  LessWiredPorts = 'LessWiredPorts',
  DifferentDeviceFamilyType = 'DifferentDeviceFamilyType',
  NbrOfLinkAggregationExceeded = 'NbrOfLinkAggregationExceeded',
  PortPerLinkAggregationExceeded = 'PortPerLinkAggregationExceeded',
  NoStackingSupport = 'NoStackingSupport',
  InvalidDeviceType = 'InvalidDeviceType',
  InvalidRegulatoryDomain = 'InvalidRegulatoryDomain',
}

/**
 * Searching for candidates and replacing the device are separate actions, so a search doesn't
 * replace anything yet.
 */
export enum ApiReplaceDeviceAction {
  GatherPotentialDevices = 'gatherPotentialDevices',
  ReplaceDevice = 'replaceDevice',
}
