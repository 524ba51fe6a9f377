import { inject, Injectable } from '@angular/core';

import { PhoneFiles } from '@mobile/native/phone-files';

export interface LogFile {
  fileName: string;
  content: { data: string };
}

/**
 * Maximum number of entries that wait in memory while they can't be written. In a browser, which has no log file, they
 * are never written.
 */
const MAX_WAITING = 1000;

/**
 * Writes the log to a file, and deletes files a week after their last entry. A file is named after the day on which the
 * application was started, so all starts on the same day share one file.
 */
@Injectable({ providedIn: 'root' })
export class LogFileService {
  private readonly files = inject(PhoneFiles);

  readonly LOG_DIR = 'logs';
  readonly maxLogTime = 7 * 24 * 60 * 60 * 1000;
  private readonly logsToWrite: string[] = [];
  private logFile?: string;
  private writingToFile = true;

  async init() {
    const logFile = `${new Date().toISOString().slice(0, 10)}_log.txt`;
    await this.makeFolder();
    await this.removeOldFiles();
    await this.files.append(`${this.LOG_DIR}/${logFile}`, '');
    this.logFile = logFile;
    this.writingToFile = false;
    void this.flush();
  }

  write(level: string, text: string) {
    this.logsToWrite.push(`${new Date().toISOString()}\t${level}\t${text}\n`);
    if (!this.logFile && this.logsToWrite.length > MAX_WAITING) this.logsToWrite.shift();
    void this.flush();
  }

  async getLogFiles(): Promise<LogFile[]> {
    await this.makeFolder();
    const files = await this.files.list(this.LOG_DIR);
    return Promise.all(
      files.map(async ({ name: fileName }) => ({
        fileName,
        content: { data: await this.files.read(`${this.LOG_DIR}/${fileName}`) },
      })),
    );
  }

  private makeFolder() {
    return this.files.makeFolder(this.LOG_DIR).catch(() => undefined); // the folder may already exist
  }

  private async removeOldFiles() {
    for (const { name, mtime } of await this.files.list(this.LOG_DIR)) {
      const [day] = /^\d{4}-\d\d-\d\d/.exec(name) ?? [];
      const age = day ? Date.now() - Math.max(Date.parse(day), mtime) : 0;
      if (age > this.maxLogTime) void this.files.remove(`${this.LOG_DIR}/${name}`).catch(() => undefined); // the next start tries again
    }
  }

  /**
   * Writes all waiting lines immediately, because the application may be closed at any time. Only one write runs at a
   * time, so that the lines keep their order: lines that arrive in the meantime are written afterwards.
   */
  private async flush() {
    if (!this.logFile || this.writingToFile || !this.logsToWrite.length) return;
    this.writingToFile = true;
    const lines = this.logsToWrite.splice(0);
    const isWritten = await this.files.append(`${this.LOG_DIR}/${this.logFile}`, lines.join('')).then(
      () => true,
      () => false,
    );
    this.writingToFile = false;
    if (isWritten) return void this.flush();
    // the write has failed: keep the lines, and write them together with the next entry
    this.logsToWrite.unshift(...lines.concat(this.logsToWrite.splice(0)).slice(-MAX_WAITING));
  }
}
