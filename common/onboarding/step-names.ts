/** The steps of creating a site. */
export enum SetupStepEnum {
  SITE_IDENTIFICATION = 'siteIdentification',
  ADD_DEVICE = 'addDevice',
  SUMMARY = 'summary',
}

/** What a search for nearby devices needs of the phone. */
export enum DevicePrerequisiteEnum {
  ENABLE_LOCATION = 'enableLocation',
  ENABLE_BLUETOOTH = 'enableBlueTooth',
}

export enum DeviceSearchStepEnum {
  SEARCH_DEVICE = 'searchDevice',
  REVIEW_DEVICE = 'reviewDevice',
}

export enum DeviceAddMethodEnum {
  MANUAL = 'manual',
  AUTOMATIC = 'automatic',
  BLE = 'ble',
}

/** The step of a replacement at which the new device is looked for: the permissions that it needs lead back there. */
export const REPLACE_ADD_NEW_DEVICE = 'addDevice';
