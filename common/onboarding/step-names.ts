/** The steps of the wizard that creates a site. */
export enum SetupStepEnum {
  SITE_IDENTIFICATION = 'siteIdentification',
  ADD_DEVICE = 'addDevice',
  SUMMARY = 'summary',
}

/** What the user has to enable on the phone to search for nearby devices. */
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

/**
 * A step of the wizard for replacing a device: the user searches for the new device. The pages that ask for missing
 * permissions return to this step.
 */
export const REPLACE_ADD_NEW_DEVICE = 'addDevice';
