import { toFragments } from './formatted-text';

const text = (value: string, className = '') => ({ type: 'text', text: value, className });

describe('toFragments', () => {
  it.each([
    [
      'an entity name between two texts',
      { className: 'grey', replace: { name: { text: 'Lobby', className: 'big', isEntityName: true } } },
      ['Restart {{ name }} now'],
      [text('Restart ', 'grey'), text('Lobby', 'big entity-name text-bold'), text(' now', 'grey')],
    ],
    [
      'nothing for 0, an empty text or an unknown name',
      { replace: { zero: 0, empty: '' } },
      ['{{zero}}{{empty}}{{other}}'],
      [],
    ],
    ['a number', { replace: { count: 3 } }, ['{{count}} ports'], [text('3'), text(' ports')]],
    [
      'a separator between rows, but not after the last one',
      { rowSeparator: 'paragraph' as const },
      ['a', 'b', 'c'],
      [text('a'), { type: 'paragraph' }, text('b'), { type: 'paragraph' }, text('c')],
    ],
    ['line breaks by default', {}, ['a', 'b'], [text('a'), { type: 'newline' }, text('b')]],
  ])('returns %s', (_, description, rows, expected) => {
    expect(toFragments(description, rows)).toEqual(expected);
  });
});
