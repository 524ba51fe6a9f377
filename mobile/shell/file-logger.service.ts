import { inject, Injectable } from '@angular/core';

import { Logger } from '@common/core/logger';

import { LogFileService } from './log-file.service';

/** Keeps every entry in the log file, whatever the console shows. */
@Injectable({ providedIn: 'root' })
export class FileLoggerService extends Logger {
  private readonly logFileService = inject(LogFileService);

  override write(level: string, text: string) {
    this.logFileService.write(level, text);
  }
}
