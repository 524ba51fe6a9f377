export enum ApiDeviceType {
  AccessPoint = 'accessPoint',
  Switch = 'switch',
  Gateway = 'gateway',
}

export enum ApiDeviceRole {
  AccessPoint = 'accessPoint',
  Gateway = 'gateway',
}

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

export enum ApiDeviceModel {
  VA110 = 'VA110',
  VA120 = 'VA120',
  VA210 = 'VA210',
  VA220 = 'VA220',
  VA310 = 'VA310',
  VA320 = 'VA320',
  VA330 = 'VA330',
  VA170 = 'VA170',
  VA270 = 'VA270',
  VA140 = 'VA140',
  VA240 = 'VA240',
  VA410 = 'VA410',
  VA420 = 'VA420',
  VA440 = 'VA440',
  VA470 = 'VA470',
  BR108 = 'BR108',
  BR108P = 'BR108P',
  BR124 = 'BR124',
  BR124P = 'BR124P',
  BR148 = 'BR148',
  BR148P = 'BR148P',
  TM208 = 'TM208',
  TM208P = 'TM208P',
  TM224 = 'TM224',
  TM224P = 'TM224P',
  TM224U = 'TM224U',
  TM248 = 'TM248',
  TM248P = 'TM248P',
  TM224R2 = 'TM224-R2',
  TM224PR2 = 'TM224P-R2',
  TM248PR2 = 'TM248P-R2',
  WN312P = 'WN312P',
  WN312F = 'WN312F',
  WN324 = 'WN324',
  WN324P = 'WN324P',
  WN348 = 'WN348',
  WN348P = 'WN348P',
  VG400 = 'VG400',
  VG500 = 'VG500',
  WirelessBridge = 'wireless-bridge',
  CellularModem = 'cellular-modem',
  EnvironmentSensor = 'environment-sensor',
}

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

export enum ApiLedMode {
  LedOn = 'led_on',
  LedQuiet = 'led_quiet',
}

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

export enum ApiDeviceAdditionWarning {
  DeviceStaticIp = 'deviceStaticIp',
  DevicePppoe = 'devicePppoe',
  DeviceWifiRouter = 'deviceWifiRouter',
  NetworkAccessRestrictions = 'networkAccessRestrictions',
  SiteGatewayMode = 'siteGatewayMode',
}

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

export enum ApiReplaceDeviceAction {
  GatherPotentialDevices = 'gatherPotentialDevices',
  ReplaceDevice = 'replaceDevice',
}
