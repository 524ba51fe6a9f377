import { Injectable } from '@angular/core';
import type { FileInfo } from '@capacitor/filesystem';

/** Text files in the application's private folder. In a browser, the plugin stores them in IndexedDB. */
@Injectable({ providedIn: 'root' })
export class PhoneFiles {
  async read(path: string): Promise<string> {
    const { plugin, place } = await this.open(path);
    return (await plugin.readFile(place)).data as string;
  }

  async write(path: string, data: string) {
    const { plugin, place } = await this.open(path);
    await plugin.writeFile({ ...place, data, recursive: true });
  }

  /** Creates the file if it doesn't exist. */
  async append(path: string, data: string) {
    const { plugin, place } = await this.open(path);
    await plugin.appendFile({ ...place, data });
  }

  async remove(path: string) {
    const { plugin, place } = await this.open(path);
    await plugin.deleteFile(place);
  }

  async makeFolder(path: string) {
    const { plugin, place } = await this.open(path);
    await plugin.mkdir({ ...place, recursive: true });
  }

  async list(folder: string): Promise<FileInfo[]> {
    const { plugin, place } = await this.open(folder);
    return (await plugin.readdir(place)).files.filter(file => file.type === 'file');
  }

  private async open(path: string) {
    const { Directory, Encoding, Filesystem: plugin } = await import('@capacitor/filesystem');
    // Wraps the plugin in an object: every Capacitor plugin seems to have a `then` method, so `await` would take it for
    // a promise.
    return { plugin, place: { path, directory: Directory.Data, encoding: Encoding.UTF8 } };
  }
}
