import type { TranslateService } from '@ngx-translate/core';

import { Replacements, ReplacePipe } from './replace.pipe';

/** Translation for models, which are made by hand and so are given no services. */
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

  /** For texts without which a model can be made. */
  static translateIfReady(key: string, replacements?: Replacements) {
    return this.instance?.translate(key, replacements) ?? '';
  }

  translate(key: string, replacements?: Replacements): string {
    const text: string = key && this.translateService.instant(key);
    return replacements ? this.replacePipe.transform(text, replacements) : text;
  }
}
