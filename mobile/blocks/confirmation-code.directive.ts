import { afterNextRender, computed, Directive, input, viewChild } from '@angular/core';

import { InputFieldComponent } from './fields/input-field.component';
import { PopoverContent, PopupsComponent } from './popups.component';

/** Index of the button whose action can't be undone. */
const CONFIRMING_BUTTON = 1;

/** Base class of popups in which the user has to type a displayed code. This prevents accidental confirmations. */
@Directive()
export abstract class ConfirmationCodeDirective {
  static readonly CODE_MIN_VALUE = 100_000;
  static readonly CODE_MAX_VALUE = 999_999;
  static readonly CONFIRM_MAX_LENGTH = 6;
  private static readonly FOCUS_DELAY_MS = 100;

  readonly popoverContent = input.required<PopoverContent>();

  readonly codeGenerated = randomBetween(
    ConfirmationCodeDirective.CODE_MIN_VALUE,
    ConfirmationCodeDirective.CODE_MAX_VALUE,
  );
  codeEntered = '';

  protected readonly maxLength = ConfirmationCodeDirective.CONFIRM_MAX_LENGTH;
  /** Copies the items before changing them: the caller may use them again. */
  protected readonly buttonItems = computed(() =>
    this.popoverContent().buttonItems.map((item, index) =>
      index === CONFIRMING_BUTTON ? { ...item, isEnabled: false, isFinal: true } : { ...item },
    ),
  );

  private readonly codeField = viewChild.required(InputFieldComponent);
  private readonly popups = viewChild.required(PopupsComponent);

  constructor() {
    afterNextRender(() => setTimeout(() => void this.codeField().setFocus(), ConfirmationCodeDirective.FOCUS_DELAY_MS));
  }

  protected onCodeChange(code: string) {
    this.codeEntered = code;
    const button = this.buttonItems()[CONFIRMING_BUTTON];
    if (button?.id) this.popups().setButtonIsEnabled(button.id, Number(code) === this.codeGenerated);
  }
}

function randomBetween(min: number, max: number) {
  return min + Math.floor(Math.random() * (max - min + 1));
}
