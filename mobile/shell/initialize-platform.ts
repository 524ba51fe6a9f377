import { inject } from '@angular/core';

import { Logger } from '@common/core/logger';
import { PhoneApp } from '@mobile/native/phone-app';

import { PlatformService } from './platform.service';

/** Loads the information about the phone. The first page waits for that. */
export async function initializePlatform() {
  const platformService = inject(PlatformService);
  const logger = inject(Logger);
  const phoneApp = inject(PhoneApp);
  await platformService.init();
  void openLoggingSession(platformService, phoneApp, logger);
}

async function openLoggingSession(platformService: PlatformService, phoneApp: PhoneApp, logger: Logger) {
  const info = await phoneApp.getInfo().catch(() => undefined);
  // the "+" and its spaces are part of the log format
  if (info) logger.info(`New logging session: ${platformService.getDevicePlatform()}  + ${info.version}`);
}
