import { compareByName, compareChain, compareNullsLast, naturalCompare, numericCompare } from './comparators';
import { NamedEntity } from './named-entity';

const named = (name: string) => new NamedEntity({ name });

describe('comparators', () => {
  it('sort missing values last in ascending and descending order', () => {
    const values = [null, 2, 1];
    expect([...values].sort((a, b) => compareNullsLast(a, b, numericCompare))).toEqual([1, 2, null]);
    expect([...values].sort((a, b) => compareNullsLast(a, b, (x, y) => y - x))).toEqual([2, 1, null]);
  });

  it('sort names naturally, and entities without a name last', () => {
    const sorted = ['', 'port 10', 'Port 9', 'äther', 'b'].map(named).sort(compareByName);
    expect(sorted.map(String)).toEqual(['äther', 'b', 'Port 9', 'port 10', '']);
    expect(compareByName(undefined, named('a'))).toBeGreaterThan(0);
    expect(compareByName(undefined, named(''))).toBe(0);
    expect(naturalCompare('É2', 'e10')).toBeLessThan(0);
  });

  it('stop at the first difference', () => {
    const last = vi.fn(() => 1);
    expect(compareChain([() => 0, () => -2, last])).toBe(-2);
    expect(last).not.toHaveBeenCalled();
  });
});
