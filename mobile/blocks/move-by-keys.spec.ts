/*
 * Runs both key handlers through one table, in which the expected string joins the texts focused
 * after each key.
 */
import { moveAmongTabs, moveInMenu } from './move-by-keys';

// With the focus on the `div`, the current index is -1: ArrowDown goes to 0, which is a, and
// ArrowUp to max(-1, 0) - 1 = -1, which `at` takes as the last, c.
it.each([
  ['tabs', moveAmongTabs, 'button', ['ArrowRight', 'End', 'ArrowRight', 'ArrowLeft', 'Enter', 'Home'], 'bcacca'],
  [
    'a menu that has just opened',
    moveInMenu,
    'div',
    ['ArrowDown', 'ArrowDown', 'End', 'ArrowDown', 'ArrowUp', 'Enter', 'Home'],
    'abcacca',
  ],
  ['a menu, backwards', moveInMenu, 'div', ['ArrowUp'], 'c'],
])('moves the focus in %s with the arrow keys, Home and End', (_, moveByKeys, start, keys, expected) => {
  document.body.innerHTML =
    '<div tabindex="-1"><button role="tab">a</button><button role="tab">b</button><button role="tab">c</button></div>';
  document.body.firstElementChild!.addEventListener('keydown', event => moveByKeys(event as KeyboardEvent));
  document.querySelector<HTMLElement>(start)!.focus();
  const press = (key: string) => {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    return document.activeElement!.textContent;
  };
  expect(keys.map(press).join('')).toBe(expected);
});
