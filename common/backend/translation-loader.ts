import { Injectable } from '@angular/core';
import { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { defer, Observable } from 'rxjs';

declare global {
  interface Window {
    /** Texts that `index.html` requests before the application's code has loaded. */
    earlyTexts?: { name: string; cb: number; reply: Promise<TranslationObject> };
  }
}

/**
 * Loads the texts that are part of the application. `tools/texts.mjs` has combined them from the files in `assets/i18n`.
 * Doesn't use `HttpClient`, because its interceptors are only for requests to the service.
 */
@Injectable({ providedIn: 'root' })
export class TranslationLoader implements TranslateLoader {
  /** Differs at each start, so that the web view doesn't use cached texts of an earlier version. */
  private readonly suffix = `.json?cb=${window.earlyTexts?.cb ?? Date.now()}`;

  getTranslation(name: string): Observable<TranslationObject> {
    return defer(() => this.read(name));
  }

  private async read(name: string): Promise<TranslationObject> {
    const early = window.earlyTexts?.name === name ? window.earlyTexts.reply : undefined;
    delete window.earlyTexts;
    if (early) return early;
    const response = await fetch(`./assets/i18n/${name}${this.suffix}`);
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    return response.json() as Promise<TranslationObject>;
  }
}
