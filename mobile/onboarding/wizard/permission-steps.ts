import { DevicePrerequisiteEnum } from '@common/onboarding/step-names';

/** A permission is asked for on the way: nobody comes back to it. */
const LEFT_FOR_GOOD = { replaceUrl: true };

/** The steps that all wizards have which look for devices. */
export const permissionSteps = (baseUrl: string, help: { location: string; bluetooth: string }) => [
  {
    step: DevicePrerequisiteEnum.ENABLE_LOCATION,
    routePath: `${baseUrl}/enable-location`,
    helpRoutePath: help.location,
    routeNavigationExtras: LEFT_FOR_GOOD,
  },
  {
    step: DevicePrerequisiteEnum.ENABLE_BLUETOOTH,
    routePath: `${baseUrl}/enable-bluetooth`,
    helpRoutePath: help.bluetooth,
    routeNavigationExtras: LEFT_FOR_GOOD,
  },
];
