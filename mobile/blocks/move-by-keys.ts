/** Arrows, Home and End move the focus, and whatever presses a button does so here. */
function move(event: KeyboardEvent, selector: string, back: string, on: string) {
  const places = [...(event.currentTarget as Element).querySelectorAll<HTMLElement>(selector)];
  // a menu itself has the focus as it opens
  const at = places.indexOf(event.target as HTMLElement);
  const next = { [back]: Math.max(at, 0) - 1, [on]: (at + 1) % places.length, Home: 0, End: -1 }[event.key];
  if (next === undefined) return;
  event.preventDefault();
  places.at(next)?.focus();
}

/** What the keys do in a row of tabs. */
export const moveAmongTabs = (event: KeyboardEvent) => move(event, '[role=tab]', 'ArrowLeft', 'ArrowRight');

/** What the keys do in a menu. */
export const moveInMenu = (event: KeyboardEvent) => move(event, 'button', 'ArrowUp', 'ArrowDown');
