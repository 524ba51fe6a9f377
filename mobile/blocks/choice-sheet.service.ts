import { inject, Injectable, Injector } from '@angular/core';

export interface Choice {
  /** Heads the sheet. All texts are translated already. */
  title: string;
  closeText: string;
  options: string[];
  /** Index of the option that is chosen now. */
  chosen?: number;
}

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
