import { DevicePrerequisiteEnum } from '@common/onboarding/step-names';

/** The next step replaces the permission page in the history, so that "Back" doesn't return to the permission page. */
const REPLACE_CURRENT_PAGE = { replaceUrl: true };

/** The permission steps of all wizards that search for devices. */
export const permissionSteps = (baseUrl: string, help: { location: string; bluetooth: string }) => [
  {
    step: DevicePrerequisiteEnum.ENABLE_LOCATION,
    routePath: `${baseUrl}/enable-location`,
    helpRoutePath: help.location,
    routeNavigationExtras: REPLACE_CURRENT_PAGE,
  },
  {
    step: DevicePrerequisiteEnum.ENABLE_BLUETOOTH,
    routePath: `${baseUrl}/enable-bluetooth`,
    helpRoutePath: help.bluetooth,
    routeNavigationExtras: REPLACE_CURRENT_PAGE,
  },
];
