/**
 * Moves the focus between the elements that match `selector`: to the previous or the next one with the given keys, to
 * the first or the last one with Home and End.
 */
function moveFocus(event: KeyboardEvent, selector: string, previousKey: string, nextKey: string) {
  const elements = [...(event.currentTarget as Element).querySelectorAll<HTMLElement>(selector)];
  // -1 if the menu itself has the focus, as it has after opening
  const current = elements.indexOf(event.target as HTMLElement);
  const index = {
    [previousKey]: Math.max(current, 0) - 1,
    [nextKey]: (current + 1) % elements.length,
    Home: 0,
    End: -1,
  }[event.key];
  if (index === undefined) return;
  event.preventDefault();
  elements.at(index)?.focus();
}

/** Handles the arrow keys in a row of tabs. */
export const moveAmongTabs = (event: KeyboardEvent) => moveFocus(event, '[role=tab]', 'ArrowLeft', 'ArrowRight');

/** Handles the arrow keys in a menu. */
export const moveInMenu = (event: KeyboardEvent) => moveFocus(event, 'button', 'ArrowUp', 'ArrowDown');
