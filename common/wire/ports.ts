export enum ApiPortSpeed {
  Auto = 'auto',
  Mbps10 = 'mbps10',
  Mbps100 = 'mbps100',
  Mbps1000 = 'mbps1000',
  Mbps2500 = 'mbps2500',
  Mbps5000 = 'mbps5000',
  Gbps10 = 'gbps10',
  Gbps20 = 'gbps20',
  Gbps25 = 'gbps25',
  Gbps40 = 'gbps40',
  Gbps50 = 'gbps50',
  Gbps100 = 'gbps100',
  Unknown = 'unknown',
}

export enum ApiDuplex {
  Full = 'full',
  Half = 'half',
}

export enum ApiVlanTagging {
  Absent = 'absent',
  Tagged = 'tagged',
  Untagged = 'untagged',
  Forbidden = 'forbidden',
}

export enum ApiPortNetworkMapping {
  Access = 'access',
  AccessDefaultVlanTagged = 'accessDefaultVlanTagged',
  Dedicated = 'dedicated',
  DedicatedTagged = 'dedicatedTagged',
  Custom = 'custom',
  Empty = 'empty',
}

export enum ApiTrunkType {
  Static = 'static',
  Lacp = 'lacp',
}

export enum ApiPortAuthenticationType {
  PortBased = 'portBased',
  ClientBased = 'clientBased',
}

export enum ApiSfpSupport {
  NotSupported = 'notSupported',
  Supported = 'supported',
  SupportedButUnrecognized = 'supportedButUnrecognized',
}

export enum ApiPortMirroringSource {
  Network = 'network',
  Ports = 'ports',
}

export enum ApiPortMirroringDirection {
  Both = 'both',
  Rx = 'rx',
  Tx = 'tx',
}

export enum ApiPoePowerManagementMode {
  ClassBased = 'class-based',
  UsageBased = 'usage-based',
}

export enum ApiPoePriority {
  Low = 'low',
  High = 'high',
  Critical = 'critical',
}

export enum ApiPoeType {
  Poe = 'poe',
  PoePlus = 'poePlus',
  PoePlusPlus = 'poePlusPlus',
  Unknown = 'unknown',
}

export enum ApiPoeClass {
  Unknown = 'unknown',
  Type8023Af = '802.3af',
  Type8023At = '802.3at',
  Type8023BtClass5 = '802.3bt Class 5',
  Type8023BtClass6 = '802.3bt Class 6',
  Type8023BtClass7 = '802.3bt Class 7',
  Type8023BtClass8 = '802.3bt Class 8',
  Type8023AfClass0 = '802.3af Class 0',
  Type8023AfClass1 = '802.3af Class 1',
  Type8023AfClass2 = '802.3af Class 2',
  Type8023AfClass3 = '802.3af Class 3',
  Type8023AtClass4 = '802.3at Class 4',
}

export enum ApiPoePseStatus {
  Disabled = 'disabled',
  Searching = 'searching',
  DeliveringPower = 'deliveringPower',
  Fault = 'fault',
  Test = 'test',
  OtherFault = 'otherFault',
}

export enum ApiPoePseHardwareStatus {
  OnRegular = 'onRegular',
  OnForce = 'onForce',
  IsDuringStartup = 'isDuringStartup',
  UpForce = 'upForce',
  IsDuringDetect = 'isDuringDetect',
  OffStatusInvalidSignature = 'offStatusInvalidSignature',
  OffClassError = 'offClassError',
  TestMode = 'testMode',
  ValidSignature = 'validSignature',
  OffDenied = 'offDenied',
  OffOverloadDuringStartup = 'offOverloadDuringStartup',
  OffUnderloadDuringStartup = 'offUnderloadDuringStartup',
  OffShortDuringStartup = 'offShortDuringStartup',
  OffDvdtFail = 'offDvdtFail',
  OffTestError = 'offTestError',
  OffOverloadingDetected = 'offOverloadingDetected',
  OffUnderloadingDetected = 'offUnderloadingDetected',
  OffShortDetected = 'offShortDetected',
  OffPmOffStaticCalculatedPower = 'offPmOffStaticCalculatedPower',
  OffSystemDisabled = 'offSystemDisabled',
  OffUnknownError = 'offUnknownError',
  OffHwError = 'offHwError',
  OffDuringRecovery = 'offDuringRecovery',
  OffSwDisabledNotInRecovery = 'offSwDisabledNotInRecovery',
  OffInternalHwError = 'offInternalHwError',
  Unknown = 'unknown',
}

export enum ApiCableTestState {
  InProgress = 'inProgress',
  Complete = 'complete',
  Abort = 'abort',
}

export enum ApiCableTestResult {
  Good = 'good',
  NoCable = 'noCable',
  ElectricalShort = 'electricalShort',
  OpenPair = 'openPair',
  OnlyTwoPairs = 'onlyTwoPairs',
  Bad = 'bad',
  ImpedanceMismatch = 'impedanceMismatch',
  Unknown = 'unknown',
}

/** The names of a port's capability flags. A missing flag means false. */
export type ApiPortCapability =
  | 'cableTest'
  | 'canBeDisabled'
  | 'editableManagementVlanMapping'
  | 'editableNetworkMapping'
  | 'editablePoePowerManagement'
  | 'editablePoeSchedule'
  | 'wan';
