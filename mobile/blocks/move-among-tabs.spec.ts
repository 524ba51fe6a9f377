/*
 * Checks the keys on three real buttons, where each key press starts from the focus that the
 * previous one left.
 */
import { moveAmongTabs } from './move-among-tabs';

it('moves the focus among tabs by the keys that people know from elsewhere', () => {
  document.body.innerHTML = '<div><button role="tab">a</button><button role="tab">b</button><button role="tab">c</button></div>';
  const row = document.body.firstElementChild!;
  row.addEventListener('keydown', event => moveAmongTabs(event as KeyboardEvent));
  row.querySelector('button')!.focus();
  const press = (key: string) => {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    return document.activeElement!.textContent;
  };
  // The third and fourth keys wrap around: from c to a, and back from a to c. Enter leaves the
  // focus alone.
  expect(['ArrowRight', 'End', 'ArrowRight', 'ArrowLeft', 'Enter', 'Home'].map(press)).toEqual(['b', 'c', 'a', 'c', 'c', 'a']);
});
