import { AppLocale } from './app-locale';
import { DataSize } from './data-size';

describe('DataSize', () => {
  afterEach(() => AppLocale.setLocale('en-us'));

  it.each([
    [0, '0 B'],
    [999, '999 B'],
    [1000, '1 kB'],
    [1005, '1.01 kB'],
    [1536, '1.54 kB'],
    [999_999, '1,000 kB'],
    [1_000_000, '1 MB'],
    [12_345_678, '12.3 MB'],
    [2.5e18, '2,500 PB'],
  ])('formats %d bytes as %s', (bytes, text) => {
    AppLocale.setLocale('en-us');
    expect(new DataSize(bytes).getFormattedStr()).toBe(text);
  });

  it('uses the number format of the language', () => {
    AppLocale.setLocale('de');
    expect(new DataSize(1536).getFormattedStr()).toBe('1,54 kB');
  });
});
