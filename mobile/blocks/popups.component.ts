import { afterNextRender, Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import type { FormattedText } from '@common/core/formatted-text';
import { IonButton } from '@ionic/angular/ion-button';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';

import { FormattedTextComponent } from './formatted-text.component';
import { WarningRowComponent } from './warning-row.component';

export interface PopupButtonItem {
  /** Translation key of the label. */
  text: string;
  id?: string;
  cssClass?: string;
  handler?: () => void;
  isEnabled?: boolean;
  /** The action can't be undone: the button is red. */
  isFinal?: boolean;
}

export interface PopoverContent {
  title?: string;
  message?: string | FormattedText;
  /** In px. */
  descriptionMaxHeight?: number;
  /** Several warnings are separate paragraphs. */
  warningMessage?: string | string[];
  /** "Cancel" comes first, the confirming button last. */
  buttonItems: PopupButtonItem[];
}

const DEFAULT_HEIGHT = 250;

/** Shows a message or a question in the middle of the screen. */
export async function showPopup(popoverController: PopoverController, popoverContent: PopoverContent) {
  const popover = await popoverController.create({
    component: PopupsComponent,
    componentProps: { popoverContent },
    cssClass: 'centered-popover',
  });
  await popover.present();
}

/**
 * A message with buttons in a popover. `showPopup` opens it. It closes with the tapped button item as the result, or
 * with undefined if the user taps outside.
 */
@Component({
  selector: 'app-popups',
  imports: [FormattedTextComponent, IonButton, TranslatePipe, WarningRowComponent],
  templateUrl: './popups.component.html',
  styleUrl: './popups.component.scss',
})
export class PopupsComponent {
  private readonly popoverController = inject(PopoverController);

  readonly popoverContent = input.required<PopoverContent>();

  protected readonly canScrollUp = signal(false);
  protected readonly canScrollDown = signal(false);
  protected readonly height = computed(() => this.popoverContent().descriptionMaxHeight || DEFAULT_HEIGHT);
  protected readonly text = computed(() =>
    typeof this.popoverContent().message === 'string' ? (this.popoverContent().message as string) : '',
  );
  protected readonly formattedText = computed(() =>
    typeof this.popoverContent().message === 'object' ? this.popoverContent().message : undefined,
  );
  protected readonly warnings = computed(() => [this.popoverContent().warningMessage || []].flat());

  private readonly description = viewChild.required<ElementRef<HTMLElement>>('description');

  constructor() {
    afterNextRender(() => setTimeout(() => this.checkScrolling(), 200));
  }

  setButtonIsEnabled(id: string, isEnabled: boolean) {
    const item = this.popoverContent().buttonItems.find(button => button.id === id);
    if (item) item.isEnabled = isEnabled;
  }

  isEnabled(item: PopupButtonItem) {
    return item.isEnabled ?? true;
  }

  onButtonClick(item: PopupButtonItem) {
    if (!this.isEnabled(item)) return;
    item.handler?.();
    // after a double tap, the popover is already closed
    void this.popoverController.dismiss(item).catch(() => false);
  }

  protected checkScrolling() {
    const { scrollTop, scrollHeight, clientHeight } = this.description().nativeElement;
    this.canScrollUp.set(scrollTop > 0);
    this.canScrollDown.set(scrollHeight - scrollTop - clientHeight > 1);
  }
}
