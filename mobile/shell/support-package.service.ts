import { inject, Injectable } from '@angular/core';

import { LogFileService } from './log-file.service';

/** Packs the log files as an attachment for an e-mail to support. */
@Injectable({ providedIn: 'root' })
export class SupportPackageService {
  private readonly logFileService = inject(LogFileService);

  /** Returns the attachment in the format of the phone's e-mail function. */
  async getSupportPackage(packageName: string, folderName?: string): Promise<string> {
    const { strToU8, zipSync } = await import('fflate');
    const files = await this.logFileService.getLogFiles();
    const entries = files.map(({ fileName, content }) => [
      folderName ? `${folderName}/${fileName}` : fileName,
      strToU8(content.data),
    ]);
    const archive = zipSync(Object.fromEntries(entries), { level: 2 });
    return `base64:${packageName.replace(':', '')}.zip//${toBase64(archive)}`;
  }
}

function toBase64(bytes: Uint8Array) {
  const chunkSize = 0x8000; // `fromCharCode` gets each byte as an argument, and the number of arguments is limited
  let text = '';
  for (let start = 0; start < bytes.length; start += chunkSize)
    text += String.fromCharCode(...bytes.subarray(start, start + chunkSize));
  return btoa(text);
}
