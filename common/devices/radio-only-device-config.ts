import { DeviceConfig } from './device-config';

/** The settings of a device that exists in a site template only: it has no ports and no light. */
export class RadioOnlyDeviceConfig extends DeviceConfig {
  isLocatorLedActive = false;
}
