import { inject, Injectable, Injector } from '@angular/core';

import type { Choice } from './choice-sheet.component';

/** Offers one of many in a sheet that rises from the foot of the page. A tap chooses and closes. */
@Injectable({ providedIn: 'root' })
export class ChoiceSheetService {
  private readonly injector = inject(Injector);
  private isOpen = false;

  /** The place of the chosen option; nothing when the sheet was closed without one. */
  async choose(choice: Choice): Promise<number | undefined> {
    if (this.isOpen) return undefined;
    this.isOpen = true;
    try {
      const { showChoiceSheet } = await import('./choice-sheet.component');
      return await showChoiceSheet(this.injector, choice);
    } finally {
      this.isOpen = false;
    }
  }
}
