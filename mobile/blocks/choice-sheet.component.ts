import { Component, computed, inject, Injector, input, signal } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { ModalController } from '@mobile/shell/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';

/** The content of the sheet. The texts are translated texts, not translation keys. */
export interface Choice {
  title: string;
  closeText: string;
  options: string[];
  /** Index of the selected option. */
  chosen?: number;
}

/** Up to this number of options, the sheet is only as high as its content. */
const MAX_OPTIONS_IN_SMALL_SHEET = 8;
/** With more options, the sheet has a search field. */
const MAX_OPTIONS_WITHOUT_SEARCH = 12;

export async function showChoiceSheet(injector: Injector, choice: Choice) {
  const modal = await injector.get(ModalController).create({
    component: ChoiceSheetComponent,
    componentProps: { choice },
    cssClass: choice.options.length > MAX_OPTIONS_IN_SMALL_SHEET ? 'sheet' : ['sheet', 'as-high-as-content'],
    breakpoints: [0, 1],
    initialBreakpoint: 1,
    handle: true,
  });
  // scrolls to the selected option just before the sheet appears: earlier, the list has no height; later, the user
  // would see the list jump
  modal.addEventListener('willPresent', () => requestAnimationFrame(() => showChosen(modal)));
  await modal.present();
  return (await modal.onWillDismiss<number>()).data;
}

function showChosen(sheet: HTMLElement) {
  const options = sheet.querySelector<HTMLElement>('.options');
  const chosen = options?.querySelector<HTMLElement>('[aria-checked=true]');
  if (options && chosen)
    options.scrollTop = chosen.offsetTop - options.offsetTop - (options.clientHeight - chosen.offsetHeight) / 2;
}

/**
 * A list of options, of which the user selects one. `ChoiceSheetService` opens it in a sheet at the bottom of the
 * screen.
 */
@Component({
  selector: 'app-choice-sheet',
  imports: [IonSearchbar, TranslatePipe],
  template: `
    <header>
      <div class="bar">
        <h1 class="bar-title">{{ choice().title }}</h1>
        <button type="button" class="bar-button" [attr.aria-label]="choice().closeText" (click)="close()">
          <i aria-hidden="true" class="qv-close"></i>
        </button>
      </div>
      @if (choice().options.length > maxOptionsWithoutSearch) {
        <ion-searchbar
          mode="md"
          [placeholder]="'choice-sheet.search' | translate"
          [debounce]="0"
          (ionInput)="searchText.set($event.detail.value ?? '')"
        />
      }
    </header>
    <!-- The class tells Ionic that the options scroll: otherwise, a swipe would move the sheet. -->
    <div class="options ion-content-scroll-host" role="radiogroup" [attr.aria-label]="choice().title">
      @for (option of matches(); track option.index) {
        @let isChosen = option.index === choice().chosen;
        <button type="button" role="radio" [attr.aria-checked]="isChosen" (click)="close(option.index)">
          <span>{{ option.text }}</span>
          @if (isChosen) {
            <i aria-hidden="true" class="qv-checkmark"></i>
          }
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      max-height: 92vh;
      padding-top: var(--qv-space-3);
    }
    .options {
      flex: 1;
      min-height: 0;
      padding-bottom: calc(var(--qv-space-2) + var(--ion-safe-area-bottom, 0px));
      overflow-y: auto;
      overscroll-behavior: contain;
    }
    .options button {
      display: flex;
      width: 100%;
      min-height: 56px;
      padding: 0 0 0 var(--qv-space-4);
      color: var(--qv-text);
      text-align: start;
    }
    span {
      display: flex;
      flex: 1;
      align-items: center;
      align-self: stretch;
      min-width: 0;
      padding: var(--qv-space-2) var(--qv-space-4) var(--qv-space-2) 0;
      border-bottom: 1px solid var(--qv-line);
      overflow-wrap: anywhere;
    }
    .options button:last-child span,
    .options [aria-checked='true'] span,
    .options button:has(+ [aria-checked='true']) span {
      border-color: transparent;
    }
    .options [aria-checked='true'] {
      background: var(--qv-accent-wash);
      font-weight: var(--qv-bold);
    }
    .options button:active {
      background: var(--qv-accent-wash);
    }
    .options button:focus-visible {
      outline-offset: -2px;
    }
    .options i {
      align-self: center;
      width: 1.75rem;
      margin-inline-end: var(--qv-space-4);
      color: var(--qv-accent);
      font-size: 1.25rem;
      text-align: center;
    }
  `,
})
export class ChoiceSheetComponent {
  private readonly modalController = inject(ModalController);

  readonly choice = input.required<Choice>();

  protected readonly maxOptionsWithoutSearch = MAX_OPTIONS_WITHOUT_SEARCH;
  protected readonly searchText = signal('');
  private readonly options = computed(() =>
    this.choice().options.map((text, index) => ({ text, index, plain: simplify(text) })),
  );
  protected readonly matches = computed(() => {
    const wanted = simplify(this.searchText().trim());
    return this.options().filter(({ plain }) => plain.includes(wanted));
  });

  protected close(index?: number) {
    void this.modalController.dismiss(index);
  }
}

/** Removes case and accents. */
function simplify(text: string) {
  return text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
}
