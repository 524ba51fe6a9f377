import { DeviceConfig } from './device-config';

/** The settings of a device in a site template. They contain neither ports nor a locator LED. */
export class RadioOnlyDeviceConfig extends DeviceConfig {
  isLocatorLedActive = false;
}
