import { Component, computed, ElementRef, input, output, signal, viewChild } from '@angular/core';
import { FormControl, FormsModule, ReactiveFormsModule } from '@angular/forms';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonContent } from '@ionic/angular/ion-content';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { TranslatePipe } from '@ngx-translate/core';

import { LoadingSpinnerComponent } from '../loading-spinner.component';
import { InputFieldComponent } from './input-field.component';
import { RadioGroupBlockComponent, RadioItem } from './radio-group-block.component';

/** Keys of texts. */
export interface AutocompleteTextOptions {
  /** Names the field. */
  label: string;
  /** Heads the search. */
  title: string;
  /** Stands in the empty search bar. */
  placeholder: string;
}

/** A text chosen among suggestions, which the screen looks up while the person types. */
@Component({
  selector: 'app-input-autocomplete',
  imports: [
    FormsModule,
    InputFieldComponent,
    IonContent,
    IonModal,
    IonSearchbar,
    LoadingSpinnerComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './input-autocomplete.component.html',
  styleUrl: './input-autocomplete.component.scss',
})
export class InputAutocompleteComponent extends ValueAccessorBase<string> {
  /** Element id of the field. */
  readonly fid = input('');
  readonly textOptions = input.required<AutocompleteTextOptions>();
  readonly readonly = input(false);
  readonly suggestions = input<string[]>([]);
  readonly errorMsg = input('');
  /** Whether the screen is searching. */
  readonly showSpinner = input(false);

  readonly searchChange = output<string>();
  readonly selectionChange = output<string>();

  private readonly searchbar = viewChild<unknown, ElementRef<HTMLIonSearchbarElement>>(IonSearchbar, {
    read: ElementRef,
  });

  protected readonly field = new FormControl('', { nonNullable: true });
  protected readonly isOpen = signal(false);
  protected readonly searchText = signal('');
  protected readonly pendingChoice = signal('');
  protected readonly items = computed(() =>
    this.suggestions().map((text): RadioItem<string> => ({ id: text, value: text, label: text })),
  );
  /** What was chosen may not be offered any more. */
  protected readonly canConfirm = computed(() => this.suggestions().includes(this.pendingChoice()));
  protected readonly isNothingFound = computed(
    () => !!this.searchText() && !this.suggestions().length && !this.showSpinner(),
  );

  constructor() {
    super();
    // the screen can find fault with a text that nobody has chosen
    this.field.markAsDirty();
  }

  override writeValue(text?: string | null) {
    super.writeValue(text ?? '');
    this.field.setValue(text ?? '');
  }

  protected open() {
    this.pendingChoice.set('');
    this.isOpen.set(!this.readonly() && !this.isControlDisabled());
  }

  protected startTyping() {
    void this.searchbar()?.nativeElement.setFocus();
  }

  protected search(text?: string | null) {
    this.searchText.set(text ?? '');
    this.searchChange.emit(this.searchText());
  }

  protected confirm() {
    const text = this.pendingChoice();
    this.selectionChange.emit(text);
    this.value = text;
    this.field.setValue(text);
    this.close();
  }

  protected close() {
    this.pendingChoice.set('');
    this.isOpen.set(false);
  }
}
