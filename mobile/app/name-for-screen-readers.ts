import { AppLocale } from '@common/core/app-locale';
import { afterFrame } from '@mobile/blocks/after-frame';

/** Maps Ionic's English labels for the columns of the time picker to the field names of `Intl.DisplayNames`. */
const COLUMNS: [RegExp, string][] = [
  [/period/, 'dayPeriod'],
  [/hour/, 'hour'],
  [/minute/, 'minute'],
  [/day|date/, 'day'],
];

/** Gives pages and overlays a translated name for screen readers. Ionic sets no name, or an English one. */
export function nameForScreenReaders(translate: (key: string) => string) {
  const name = document.title;
  const nameDocument = () => {
    // without the parent, the selector would also match the contents of popups
    const pages = document.querySelectorAll('ion-router-outlet > .ion-page:not(.ion-page-hidden, .ion-page-hidden *)');
    const title = [...pages].at(-1)?.querySelector('h1')?.textContent.trim();
    document.title = title ? `${title} – ${name}` : name;
  };
  nameDocument();
  // capture the event, because it doesn't bubble; wait for the next frame, in which Ionic hides the previous page
  document.addEventListener('ionViewDidEnter', () => afterFrame(nameDocument), { capture: true });
  for (const event of ['ionModalDidPresent', 'ionPopoverDidPresent'])
    document.addEventListener(event, ({ target }) => target instanceof HTMLElement && nameOverlay(target, translate));
}

function nameOverlay(overlay: HTMLElement, translate: (key: string) => string) {
  const dialog = overlay.shadowRoot?.querySelector('[role=dialog]') ?? overlay;
  dialog.ariaLabel ??= overlay.querySelector('h1, h2, h3, p')?.textContent.trim() ?? null;
  // Ionic's popovers have no role, without which screen readers don't announce a dialog; menus have no name
  if (dialog.ariaLabel) dialog.role = 'dialog';
  // hide the handle of a sheet from screen readers, because it does nothing when tapped
  overlay.shadowRoot?.querySelector('.modal-handle')?.setAttribute('aria-hidden', 'true');
  // remove Ionic's English label, so that screen readers read the translated placeholder instead
  overlay.querySelector('.searchbar-input')?.removeAttribute('aria-label');
  overlay.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', translate('choice-sheet.clear'));
  const names = new Intl.DisplayNames(AppLocale.getLocaleName(), { type: 'dateTimeField' });
  for (const column of overlay.querySelector('ion-datetime')?.shadowRoot?.querySelectorAll('ion-picker-column') ?? []) {
    const [, field] = COLUMNS.find(([word]) => word.test(column.getAttribute('aria-label') ?? '')) ?? [];
    if (field) column.setAttribute('aria-label', names.of(field) ?? '');
  }
}
