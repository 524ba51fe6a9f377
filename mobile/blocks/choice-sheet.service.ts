import { inject, Injectable, Injector } from '@angular/core';

import type { Choice } from './choice-sheet.component';

/**
 * Lets the user select one of many options in a sheet at the bottom of the screen. A tap selects an option and closes
 * the sheet.
 */
@Injectable({ providedIn: 'root' })
export class ChoiceSheetService {
  private readonly injector = inject(Injector);
  private isOpen = false;

  /** Returns the index of the selected option, or undefined if the user closes the sheet. */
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
