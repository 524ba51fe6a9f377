import { Injectable } from '@angular/core';
import { BleOnboardingStateEnum } from '@common/onboarding/ble-onboarding-state-enum';
import type { PotentialDevice } from '@common/onboarding/potential-device';

/** The new devices that announce themselves over Bluetooth. */
@Injectable({ providedIn: 'root' })
export class BleService {
  /** Those that can't be added yet, by the reason. */
  readonly detectedDevicesWithIssues = new Map<BleOnboardingStateEnum, PotentialDevice[]>();
}
