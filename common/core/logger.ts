import { Injectable } from '@angular/core';

export enum LogLevelEnum {
  LOG_TRACE,
  LOG_DEBUG,
  LOG_INFO,
  LOG_WARNING,
  LOG_ERROR,
}

const LEVELS: Record<LogLevelEnum, { name: string; channel: 'log' | 'info' | 'warn' | 'error' }> = {
  [LogLevelEnum.LOG_TRACE]: { name: 'TRACE', channel: 'log' },
  [LogLevelEnum.LOG_DEBUG]: { name: 'DEBUG', channel: 'log' },
  [LogLevelEnum.LOG_INFO]: { name: 'INFO', channel: 'info' },
  [LogLevelEnum.LOG_WARNING]: { name: 'WARNING', channel: 'warn' },
  [LogLevelEnum.LOG_ERROR]: { name: 'ERROR', channel: 'error' },
};

/**
 * The one way to log. Log files are mailed to support: never pass a token, a password, a request body or the query of
 * an address; of a failed request log `describeError` only.
 */
@Injectable({ providedIn: 'root' })
export class Logger {
  protected logLevel = LogLevelEnum.LOG_DEBUG;
  protected logLevelInConsole = false;

  trace(message: unknown) {
    this.log(LogLevelEnum.LOG_TRACE, message);
  }

  debug(message: unknown) {
    this.log(LogLevelEnum.LOG_DEBUG, message);
  }

  info(message: unknown) {
    this.log(LogLevelEnum.LOG_INFO, message);
  }

  warning(message: unknown) {
    this.log(LogLevelEnum.LOG_WARNING, message);
  }

  error(message: unknown) {
    this.log(LogLevelEnum.LOG_ERROR, message);
  }

  formatMessage(message: unknown): string {
    if (typeof message === 'string') return message;
    try {
      return JSON.stringify(message) ?? String(message);
    } catch {
      return String(message);
    }
  }

  getLogLevelString(level: LogLevelEnum) {
    return LEVELS[level].name;
  }

  /** Receives every entry, whatever the console shows. */
  write(_level: string, _text: string) {
    // a variant keeps the entries
  }

  private log(level: LogLevelEnum, message: unknown) {
    const text = this.formatMessage(message);
    const name = this.getLogLevelString(level);
    this.write(name, text);
    if (this.logLevel <= level) console[LEVELS[level].channel](this.logLevelInConsole ? `${name} ${text}` : text);
  }
}
