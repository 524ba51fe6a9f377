import { Injectable } from '@angular/core';
import { TranslateStore } from '@ngx-translate/core';

/**
 * Caches translations by key: lists and pictures of devices look up the same few texts hundreds of times, and each
 * lookup searches the whole catalogue.
 */
@Injectable()
export class TranslationStore extends TranslateStore {
  private readonly found = new Map<string, ReturnType<TranslateStore['getTranslation']>>();
  private catalogue?: ReturnType<TranslateStore['getTranslations']>;

  protected override getValue(language: string, key: string) {
    const catalogue = this.getTranslations(language);
    if (catalogue !== this.catalogue) this.found.clear();
    this.catalogue = catalogue;
    const text = this.found.get(key) ?? super.getValue(language, key);
    // `key` can also be a name, such as that of a device. The lookup can then return something that isn't a text: for
    // "home" a section of the catalogue, and for "valueOf" a method of the object.
    if (typeof text === 'function' || (!key.includes('.') && typeof text === 'object' && !Array.isArray(text)))
      return undefined;
    // cache only keys that exist: names aren't in the catalogue
    if (text !== undefined) this.found.set(key, text);
    return text;
  }
}
