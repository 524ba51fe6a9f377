import { Injectable } from '@angular/core';

/** Text files in the folder that the phone keeps for this application alone. In a browser the plugin keeps them in a database. */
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

  /** Makes the file when there is none. */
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

  async list(folder: string): Promise<string[]> {
    const { plugin, place } = await this.open(folder);
    return (await plugin.readdir(place)).files.filter(file => file.type === 'file').map(file => file.name);
  }

  private async open(path: string) {
    const { Directory, Encoding, Filesystem: plugin } = await import('@capacitor/filesystem');
    // The plugin is handed on inside a record: by itself a promise would take it for another promise.
    return { plugin, place: { path, directory: Directory.Data, encoding: Encoding.UTF8 } };
  }
}
