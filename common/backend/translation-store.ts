import { Injectable } from '@angular/core';
import { TranslateStore } from '@ngx-translate/core';

/** Remembers where a text was found: lists and faceplates ask for the same few hundreds of times, each time through the whole catalogue. */
@Injectable()
export class TranslationStore extends TranslateStore {
  private readonly found = new Map<string, ReturnType<TranslateStore['getTranslation']>>();
  private catalogue?: ReturnType<TranslateStore['getTranslations']>;

  protected override getValue(language: string, key: string) {
    const catalogue = this.getTranslations(language);
    if (catalogue !== this.catalogue) this.found.clear();
    this.catalogue = catalogue;
    const text = this.found.get(key) ?? super.getValue(language, key);
    // a device may be called "home" or "security", as sections of the catalogue are, or "valueOf", as what each object can do
    if (typeof text === 'function' || (!key.includes('.') && typeof text === 'object' && !Array.isArray(text)))
      return undefined;
    // what is no key comes from outside, always new
    if (text !== undefined) this.found.set(key, text);
    return text;
  }
}
