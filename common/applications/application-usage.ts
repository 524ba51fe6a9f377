import { readName } from '@common/core/texts';
export interface ApplicationUsageReply {
  applicationName?: string;
  dataTransferredInBytes?: number;
}

/** Data usage of one application. */
export class ApplicationUsage {
  /** Name of applications that the service hasn't recognised. */
  static readonly UNKNOWN_NAME = '???';

  applicationName: string;
  private transferred: number;

  constructor(reply: ApplicationUsageReply) {
    this.applicationName = readName(reply.applicationName) ?? ApplicationUsage.UNKNOWN_NAME;
    this.transferred = reply.dataTransferredInBytes ?? 0;
  }

  get dataTransferredInBytes() {
    return this.transferred;
  }

  increaseTransferredData(bytes: number) {
    this.transferred += bytes;
  }
}
