import { inject, Injectable } from '@angular/core';

import { Logger } from '@common/core/logger';

import { LogFileService } from './log-file.service';

/** Writes all log entries to the log file, regardless of the log level of the console. */
@Injectable({ providedIn: 'root' })
export class FileLoggerService extends Logger {
  private readonly logFileService = inject(LogFileService);

  override write(level: string, text: string) {
    this.logFileService.write(level, text);
  }
}
