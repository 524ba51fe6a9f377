import { Injectable } from '@angular/core';
import { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { defer, Observable } from 'rxjs';

/** Reads the catalogues that come with the application. They pass no interceptor: nothing there concerns them. */
@Injectable({ providedIn: 'root' })
export class TranslationLoader implements TranslateLoader {
  /** Another address at each start keeps out what the web view holds of an earlier version. */
  private readonly suffix = `.json?cb=${Date.now()}`;

  getTranslation(name: string): Observable<TranslationObject> {
    return defer(() => this.read(`./assets/i18n/${name}${this.suffix}`));
  }

  private async read(url: string): Promise<TranslationObject> {
    const response = await fetch(url);
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    return response.json() as Promise<TranslationObject>;
  }
}
