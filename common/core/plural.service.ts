import { inject, Injectable } from '@angular/core';
import { TranslateParser, TranslateService } from '@ngx-translate/core';

import { PluralCategoryEnum } from './enum-base';

export type PluralMapping = Record<string, string>;

@Injectable({ providedIn: 'root' })
export class PluralService {
  private readonly translate = inject(TranslateService);
  private readonly parser = inject(TranslateParser);

  /** Returns the plural forms of a text in the current language. Call it again when the language changes. */
  createPluralMapping(key: string, values?: Record<string, unknown>): PluralMapping {
    const forms: unknown = this.translate.instant(key);
    if (!forms || typeof forms !== 'object') return {};
    return Object.fromEntries(
      Object.entries(forms as PluralMapping).map(([category, text]) => [
        category,
        (values && this.parser.interpolate(text, values)) || text,
      ]),
    );
  }
}

export function selectPlural(mapping: PluralMapping, count: number): string | undefined {
  return mapping[`=${count}`] ?? mapping[PluralCategoryEnum.OTHER];
}
