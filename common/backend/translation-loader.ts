import { Injectable } from '@angular/core';
import { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { defer, Observable } from 'rxjs';

declare global {
  interface Window {
    /** A catalogue that the page has asked for before the application's code was there. */
    earlyTexts?: { name: string; reply: Promise<TranslationObject> };
  }
}

/** Reads the catalogues that come with the application. They pass no interceptor: nothing there concerns them. */
@Injectable({ providedIn: 'root' })
export class TranslationLoader implements TranslateLoader {
  /** Another address at each start keeps out what the web view holds of an earlier version. */
  private readonly suffix = `.json?cb=${Date.now()}`;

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
