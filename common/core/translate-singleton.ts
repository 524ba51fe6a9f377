import type { TranslateService } from '@ngx-translate/core';

import { Replacements, ReplacePipe } from './replace.pipe';

/** Translates texts for models, which are created with `new` and therefore can't inject services. */
export class TranslateSingleton {
  private static instance?: TranslateSingleton;

  private constructor(
    private readonly translateService: TranslateService,
    private readonly replacePipe: ReplacePipe,
  ) {}

  static getInstance(translateService?: TranslateService, replacePipe?: ReplacePipe) {
    if (!this.instance) {
      if (!translateService || !replacePipe)
        throw new Error(
          'TranslateSingleton must be initialised by passing the translation service and the ReplacePipe',
        );
      this.instance = new TranslateSingleton(translateService, replacePipe);
    }
    return this.instance;
  }

  /** Returns an empty text if the instance doesn't exist yet. For models that also work without the text. */
  static translateIfReady(key: string, replacements?: Replacements) {
    return this.instance?.translate(key, replacements) ?? '';
  }

  translate(key: string, replacements?: Replacements): string {
    const text: string = key && this.translateService.instant(key);
    return replacements ? this.replacePipe.transform(text, replacements) : text;
  }
}
