import { afterFrame } from '@mobile/blocks/after-frame';

const OVERLAYS = 'ion-popover, ion-modal, ion-alert';

/**
 * Moves the focus to each new page, so that screen readers announce it, and restores the focus after going back.
 * Replaces Ionic's own focus handling, which restores the focus too early, scrolls to the focused element and removes
 * it from the tab order.
 */
export function focusPages() {
  const lastFocused = new WeakMap<Element, Element | undefined>();
  let tapped: Element | null = null;
  // listen on the window, which gets each event before the pages do
  const listen = (name: string, handle: (element: Element) => void) =>
    window.addEventListener(name, ({ target }) => target instanceof Element && handle(target), { capture: true });

  // remember the tapped element, because Safari on iOS doesn't focus it
  listen('click', element => (tapped = element.closest('a, button, ion-item, ion-button')));
  listen('ionViewWillLeave', page => {
    const focused = document.activeElement;
    lastFocused.set(page, [tapped, focused].find(element => element && page.contains(element)) ?? undefined);
    // with the phone's back button, a field keeps the focus: end the input now, before the page saves it. Don't blur other
    // elements: that would force a style update of the whole page
    if (focused instanceof HTMLElement && focused.matches('input, textarea') && page.contains(focused)) focused.blur();
  });
  // wait for the next frame, because focusing forces a layout of the whole page
  listen('ionViewDidEnter', page => afterFrame(() => focusPage(page)));

  function focusPage(page: Element) {
    if (page.contains(document.activeElement) || document.activeElement?.closest(OVERLAYS)) return;
    // a tapped tab keeps the focus; tabs at the top of a page are drawn again by the new page
    const tabs = tapped?.matches('[role=tab]') ? [tapped, page.querySelector('[role=tab][aria-selected=true]')] : [];
    const candidates = [
      ...tabs,
      lastFocused.get(page),
      ...page.querySelectorAll('h1'),
      ...page.querySelectorAll('header'),
    ];
    const element = candidates.find(candidate => candidate?.getClientRects().length);
    // the next page may open without a tap, for example with the phone's back button
    tapped = null;
    // the segments of a chart are SVG elements
    if (!(element instanceof HTMLElement || element instanceof SVGElement)) return;
    // add a `tabindex`, without which a heading can't be focused; -1 keeps the heading out of the tab order
    if (element.tabIndex < 0) element.tabIndex = -1;
    element.focus({ preventScroll: true });
  }
}
