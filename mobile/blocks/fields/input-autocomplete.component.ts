import { Component, computed, ElementRef, input, output, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonContent } from '@ionic/angular/ion-content';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { TranslatePipe } from '@ngx-translate/core';

import { LoadingSpinnerComponent } from '../loading-spinner.component';
import { RadioGroupBlockComponent, RadioItem } from './radio-group-block.component';

/** Translation keys. */
export interface AutocompleteTextOptions {
  /** Label of the field. */
  label: string;
  /** Title of the dialog with the search field. */
  title: string;
  /** Placeholder of the search field. */
  placeholder: string;
}

/** A text that the user selects from suggestions. The page loads the suggestions while the user types. */
@Component({
  selector: 'app-input-autocomplete',
  imports: [
    FormsModule,
    IonContent,
    IonModal,
    IonSearchbar,
    LoadingSpinnerComponent,
    RadioGroupBlockComponent,
    TranslatePipe,
  ],
  templateUrl: './input-autocomplete.component.html',
  styleUrls: ['./fields.scss', './input-autocomplete.component.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class InputAutocompleteComponent extends ValueAccessorBase<string> {
  /** Element id of the field. */
  readonly fid = input('');
  readonly textOptions = input.required<AutocompleteTextOptions>();
  readonly readonly = input(false);
  readonly suggestions = input<string[]>([]);
  readonly errorMsg = input('');
  /** Whether the page is loading suggestions. */
  readonly showSpinner = input(false);

  readonly searchChange = output<string>();
  readonly selectionChange = output<string>();

  private readonly searchbar = viewChild<unknown, ElementRef<HTMLIonSearchbarElement>>(IonSearchbar, {
    read: ElementRef,
  });

  protected readonly isOpen = signal(false);
  protected readonly searchText = signal('');
  protected readonly pendingChoice = signal('');
  protected readonly items = computed(() =>
    this.suggestions().map((text): RadioItem<string> => ({ id: text, value: text, label: text })),
  );
  /** False if nothing is selected, or if the selected text is no longer among the suggestions. */
  protected readonly canConfirm = computed(() => this.suggestions().includes(this.pendingChoice()));
  protected readonly isNothingFound = computed(
    () => !!this.searchText() && !this.suggestions().length && !this.showSpinner(),
  );

  protected open() {
    // after an error, the user can confirm the same text again: it is still selected in the list
    this.pendingChoice.set((this.errorMsg() && this.value) || '');
    this.isOpen.set(true);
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
    this.close();
  }

  protected close() {
    this.pendingChoice.set('');
    this.isOpen.set(false);
  }
}
