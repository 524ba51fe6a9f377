import { readName } from '@common/core/texts';
export interface ApplicationUsageReply {
  applicationName?: string;
  dataTransferredInBytes?: number;
}

/** What one application has transferred. */
export class ApplicationUsage {
  /** Stands for an application that the service did not recognise. */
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
