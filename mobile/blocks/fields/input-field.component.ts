import {
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { EMPTY_VALUE } from '@common/core/empty-value';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonInput } from '@ionic/angular/ion-input';
import { KeyboardService } from '@mobile/shell/keyboard.service';
import { TranslatePipe } from '@ngx-translate/core';

type Keyboard = IonInput['inputmode'];

const TYPING_PAUSE_MS = 1_000;
const FLASH_MS = 500;
const RESET_HIDE_DELAY_MS = 500;
const SAVED_VISIBLE_MS = 2_000;

/** Placeholder of a stored secret that the service doesn't return. */
export const HIDDEN_TEXT = '••••••••';

/** A text field. */
@Component({
  selector: 'app-input-field',
  imports: [IonInput, TranslatePipe],
  encapsulation: ViewEncapsulation.None,
  templateUrl: './input-field.component.html',
  styleUrl: './fields.scss',
})
export class InputFieldComponent extends ValueAccessorBase<string> {
  readonly label = input('');
  readonly placeholder = input('');
  /** The value that the reset icon restores. */
  readonly defaultValue = input<string>();
  readonly maxCount = input(1000);
  /** The error message. It appears after the user has edited the field, or at once for a stored or proposed number. */
  readonly errorMsg = input('');
  readonly type = input<IonInput['type'] | 'conversation'>('text');
  readonly inputmode = input<Keyboard | 'ip-address'>('text');
  /**
   * Whether the text is a code, such as a serial number. Spaces around a code are removed at once, so that they don't
   * count towards the maximum length.
   */
  readonly isCode = input(false);
  /** The kind of value that a password manager may fill in. */
  readonly autocomplete = input<IonInput['autocomplete']>('off');
  readonly disabled = input(false);
  readonly readonly = input(false);
  /** Whether to count bytes instead of characters, as most limits of the service do. */
  readonly bytesCounter = input(true);

  // `onChange` stops the native `change` event, so that the page only gets this output
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly change = output<string>();
  readonly focusIn = output<boolean>();
  /**
   * Emits when the user presses Enter, but not if Enter only confirms a character in an input method, for example for
   * Japanese.
   */
  readonly enter = output();
  readonly keyboardShown = outputFromObservable(inject(KeyboardService).keyboardShown);

  private readonly field = viewChild(IonInput);
  private readonly isFocused = signal(false);
  private readonly isTyping = signal(false);
  private readonly isResetPossible = signal(false);
  private typingTimer?: ReturnType<typeof setTimeout>;

  protected readonly missing = EMPTY_VALUE;
  protected readonly isFlashing = signal(false);
  protected readonly isSaved = signal(false);
  protected readonly isPasswordShown = signal(false);
  protected readonly isPassword = computed(() => this.type() === 'password');
  /**
   * Whether to remove spaces around the text. Only passwords in network settings, such as the Wi-Fi password, may begin
   * or end with spaces. Their fields have `autocomplete="off"`, unlike the fields for the password of an account.
   */
  private readonly isTrimmed = computed(() => !this.isPassword() || this.autocomplete() !== 'off');
  protected readonly isConversation = computed(() => this.type() === 'conversation');
  protected readonly nativeType = computed(() =>
    this.isConversation() || this.isPasswordShown() ? 'text' : (this.type() as IonInput['type']),
  );
  private readonly isAddress = computed(() => this.inputmode() === 'ip-address');
  protected readonly keyboard = computed(() => (this.isAddress() ? 'decimal' : (this.inputmode() as Keyboard)));
  protected readonly limit = computed(() =>
    this.isAddress() ? Math.min(this.maxCount(), CustomValidators.IPV4_MAX_LENGTH) : this.maxCount(),
  );
  private readonly isNumber = computed(() => this.isAddress() || this.isCode() || this.inputmode() === 'numeric');
  /**
   * The `maxlength` of the input element. Undefined for numbers, addresses and codes: otherwise, the browser would
   * shorten a pasted text before the spaces around it are removed.
   */
  protected readonly browserLimit = computed(() => (this.isNumber() ? undefined : this.limit()));
  private readonly hasCounter = computed(
    () => !this.isConversation() && this.inputmode() !== 'numeric' && this.inputmode() !== 'none',
  );
  /**
   * Shows the counter while the field has the focus, and also while the text is too long, because there is no other
   * message about that.
   */
  protected readonly isCounterShown = computed(
    () => (this.isFocused() || !this.isValid()) && !this.readonly() && this.hasCounter(),
  );
  protected readonly canReset = computed(
    () =>
      this.isResetPossible() &&
      this.type() === 'text' &&
      !this.readonly() &&
      !!this.defaultValue() &&
      this.defaultValue() !== this.value,
  );
  protected readonly count = computed(() =>
    this.bytesCounter() ? new TextEncoder().encode(this.value).length : (this.value?.length ?? 0),
  );

  constructor() {
    super();
    effect(() => {
      const tabIndex = this.readonly() ? -1 : 0;
      // `element` is undefined if the field is removed before Ionic has created the input element
      void this.field()
        ?.getInputElement()
        .then((element?: HTMLInputElement) => element && (element.tabIndex = tabIndex));
    });
  }

  async setFocus() {
    (await this.field()?.getInputElement())?.focus();
  }

  async setBlur() {
    (await this.field()?.getInputElement())?.blur();
  }

  usesControl(control: AbstractControl) {
    return this.ngControl?.control === control;
  }

  /** Shows a check mark for a moment, for fields that are saved when the user leaves them. */
  showSaved() {
    this.isSaved.set(true);
    setTimeout(() => this.isSaved.set(false), SAVED_VISIBLE_MS);
  }

  isValid() {
    return this.count() <= this.limit();
  }

  /**
   * Updates the input element immediately, without waiting for Angular. If the page clears the field when the user
   * presses Enter, the browser sends a `change` event before Angular updates the element. `onChange` would then restore
   * the old text.
   */
  override writeValue(value?: string | null) {
    super.writeValue(value ?? '');
    const field = this.field();
    if (field) field.value = this.value;
  }

  /**
   * Returns no error while the user is typing, because the text is still incomplete. Before the user edits the field,
   * only numbers and IP addresses show an error: a stored or proposed VLAN, for example, may already be taken.
   */
  protected shownError() {
    const hasInitialNumber = this.isNumber() && !!this.value && !this.readonly();
    return this.isTyping() || (this.ngControl?.pristine && !hasInitialNumber) ? '' : this.errorMsg();
  }

  protected onInput({ target }: Event) {
    const element = target as HTMLInputElement;
    const typed = element.value;
    const isBlank = this.isTrimmed() && !typed.trim();
    // phones add a space after a suggested e-mail address, which would make the address invalid
    const content = this.inputmode() === 'email' ? typed.trim() : typed;
    const text = isBlank ? '' : this.isNumber() ? this.cutNumber(typed) : content.slice(0, this.limit());
    if (text !== typed) this.correct(element, text);
    this.isTyping.set(true);
    clearTimeout(this.typingTimer);
    this.typingTimer = setTimeout(() => this.isTyping.set(false), TYPING_PAUSE_MS);
    this.setText(text);
  }

  /** Also reads the text on `change`: some password managers fill a field without an `input` event. */
  protected onChange(event: Event) {
    event.stopPropagation();
    if ((event.target as HTMLInputElement).value !== this.value) this.onInput(event);
  }

  protected onEnter(event: Event) {
    if (!(event as KeyboardEvent).isComposing) this.enter.emit();
  }

  protected onBeforeInput({ inputType }: InputEvent) {
    if (inputType.startsWith('insert')) this.flashAtLimit();
  }

  protected onPaste() {
    setTimeout(() => this.flashAtLimit());
  }

  protected onFocus() {
    this.isFocused.set(true);
    this.isResetPossible.set(true);
    // pages pause polling while the user edits a field: a read-only field needs no pause
    if (!this.readonly()) this.focusIn.emit(true);
  }

  protected onBlur() {
    this.isFocused.set(false);
    this.isTyping.set(false);
    if (this.isTrimmed()) this.value = this.value?.trim();
    this.touch();
    this.focusIn.emit(false);
    // hides the reset icon with a delay: a tap on the icon can blur the field first, and would then miss the icon
    setTimeout(() => this.isResetPossible.set(this.isFocused()), RESET_HIDE_DELAY_MS);
  }

  protected reset() {
    this.setText(this.defaultValue() ?? '');
    void this.setFocus();
  }

  /**
   * Limits the length of a number, address or code. Ignores a character that the user types into a full field:
   * otherwise, a digit typed in the middle would remove the last digit, and the result could be a valid but wrong
   * address.
   */
  private cutNumber(typed: string) {
    const { value = '' } = this;
    const text = this.isAddress() ? typed.trim().replace(',', '.') : typed.trim();
    return value.length === this.limit() && text.length === value.length + 1 ? value : text.slice(0, this.limit());
  }

  private setText(text: string) {
    this.value = text;
    this.change.emit(text);
  }

  /**
   * Writes the corrected text into the input element. The cursor keeps its position, or moves back if the typed
   * character was refused.
   */
  private correct(element: HTMLInputElement, text: string) {
    const refused = text === this.value ? element.value.length - text.length : 0;
    const cursor = element.selectionStart && Math.max(0, element.selectionStart - refused);
    element.value = text;
    if (cursor !== null) element.setSelectionRange(cursor, cursor);
    this.field()!.value = text;
  }

  private flashAtLimit() {
    if (this.count() < this.limit()) return;
    this.isFlashing.set(true);
    setTimeout(() => this.isFlashing.set(false), FLASH_MS);
  }
}
