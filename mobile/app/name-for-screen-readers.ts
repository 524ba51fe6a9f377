import { AppLocale } from '@common/core/app-locale';

/** What the control kit calls the columns of a time, in English only. */
const COLUMNS: [RegExp, string][] = [
  [/period/, 'dayPeriod'],
  [/hour/, 'hour'],
  [/minute/, 'minute'],
  [/day|date/, 'day'],
];

/** What a screen reader says first of all that opens. The control kit leaves it without a name, or gives it an English one. */
export function nameForScreenReaders(translate: (key: string) => string) {
  const name = document.title;
  const nameDocument = () => {
    const pages = document.querySelectorAll('.ion-page:not(.ion-page-hidden, .ion-page-hidden *)');
    const title = [...pages].at(-1)?.querySelector('h1')?.textContent.trim();
    document.title = title ? `${title} – ${name}` : name;
  };
  nameDocument();
  // it doesn't bubble
  document.addEventListener('ionViewDidEnter', nameDocument, { capture: true });
  for (const event of ['ionModalDidPresent', 'ionPopoverDidPresent'])
    document.addEventListener(event, ({ target }) => target instanceof HTMLElement && nameOverlay(target, translate));
}

function nameOverlay(overlay: HTMLElement, translate: (key: string) => string) {
  const dialog = overlay.shadowRoot?.querySelector('[role=dialog]') ?? overlay;
  dialog.ariaLabel ??= overlay.querySelector('h1, h2, h3, p')?.textContent.trim() ?? null;
  // it takes no tap
  overlay.shadowRoot?.querySelector('.modal-handle')?.setAttribute('aria-hidden', 'true');
  // a search is called by what stands in its empty field
  overlay.querySelector('.searchbar-input')?.removeAttribute('aria-label');
  overlay.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', translate('choice-sheet.clear'));
  const names = new Intl.DisplayNames(AppLocale.getLocaleName(), { type: 'dateTimeField' });
  for (const column of overlay.querySelector('ion-datetime')?.shadowRoot?.querySelectorAll('ion-picker-column') ?? []) {
    const [, field] = COLUMNS.find(([word]) => word.test(column.getAttribute('aria-label') ?? '')) ?? [];
    if (field) column.setAttribute('aria-label', names.of(field) ?? '');
  }
}
