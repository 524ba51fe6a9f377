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
 * Use this class for all logging. Users can send log files to support, so never log tokens, passwords, request bodies
 * or query strings. For failed requests, log only the result of `describeError`.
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

  /** Receives all entries, regardless of the log level. Subclasses override it to store them. */
  write(_level: string, _text: string) {
    // the base class stores nothing
  }

  private log(level: LogLevelEnum, message: unknown) {
    const text = this.formatMessage(message);
    const name = this.getLogLevelString(level);
    this.write(name, text);
    if (this.logLevel <= level) console[LEVELS[level].channel](this.logLevelInConsole ? `${name} ${text}` : text);
  }
}
