import { ReplacePipe } from './replace.pipe';

it.each([
  ['{{name}} of {{site}}', { name: 'Hall', site: 'Inn' }, 'Hall of Inn'],
  [
    'a name that looks like a placeholder: {{name}}, {{site}}',
    { name: '{{site}}', site: '$&' },
    'a name that looks like a placeholder: {{site}}, $&',
  ],
  ['{{unknown}}, {{constructor}}, {{none}}', { none: null }, '{{unknown}}, {{constructor}}, '],
])('fills "%s"', (text, replacements, filled) => {
  expect(new ReplacePipe().transform(text, replacements)).toBe(filled);
});
