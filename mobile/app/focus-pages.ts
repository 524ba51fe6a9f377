import { afterFrame } from '@mobile/blocks/after-frame';

const OVERLAYS = 'ion-popover, ion-modal, ion-alert';

/**
 * The focus tells whoever can't see the screen that another page has opened, and is back where it was after a return. The
 * control kit's own way comes back to what was left first, not last, scrolls to it and takes it out of the order of keys.
 */
export function focusPages() {
  const leftFrom = new WeakMap<Element, Element | undefined>();
  let tapped: Element | null = null;
  const listen = (name: string, act: (element: Element) => void) =>
    document.addEventListener(name, ({ target }) => target instanceof Element && act(target), { capture: true });

  // a browser of an iPhone gives no focus to what is tapped
  listen('click', element => (tapped = element.closest('a, button, ion-item, ion-button')));
  listen('ionViewWillLeave', page =>
    leftFrom.set(
      page,
      [tapped, document.activeElement].find(element => element && page.contains(element)) ?? undefined,
    ),
  );
  // the focus has the whole page laid out
  listen('ionViewDidEnter', page => afterFrame(() => focusPage(page)));

  function focusPage(page: Element) {
    if (page.contains(document.activeElement) || document.activeElement?.closest(OVERLAYS)) return;
    const places = [leftFrom.get(page), ...page.querySelectorAll('h1'), ...page.querySelectorAll('header')];
    const element = places.find(place => place?.getClientRects().length);
    if (!(element instanceof HTMLElement)) return;
    // what can't have the focus by itself; what can stays in the order of keys
    if (element.tabIndex < 0) element.tabIndex = -1;
    element.focus({ preventScroll: true });
  }
}
