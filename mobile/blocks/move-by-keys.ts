/**
 * Moves the focus between the elements that match `selector`: to the previous or the next one with the keys `back` and
 * `on`, to the first or the last one with Home and End.
 */
function move(event: KeyboardEvent, selector: string, back: string, on: string) {
  const places = [...(event.currentTarget as Element).querySelectorAll<HTMLElement>(selector)];
  // -1 if the menu itself has the focus, as it has after opening
  const at = places.indexOf(event.target as HTMLElement);
  const next = { [back]: Math.max(at, 0) - 1, [on]: (at + 1) % places.length, Home: 0, End: -1 }[event.key];
  if (next === undefined) return;
  event.preventDefault();
  places.at(next)?.focus();
}

/** Handles the arrow keys in a row of tabs. */
export const moveAmongTabs = (event: KeyboardEvent) => move(event, '[role=tab]', 'ArrowLeft', 'ArrowRight');

/** Handles the arrow keys in a menu. */
export const moveInMenu = (event: KeyboardEvent) => move(event, 'button', 'ArrowUp', 'ArrowDown');
