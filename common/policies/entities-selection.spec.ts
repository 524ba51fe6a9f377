import { NamedEntity } from '@common/core/named-entity';

import { EntitiesSelection } from './entities-selection';
import { EntitiesSelectionEnum } from './entities-selection-enum';

const [one, two] = [new NamedEntity({ id: '1' }), new NamedEntity({ id: '2' })];
const all = (...entities: NamedEntity[]) => new EntitiesSelection({ selection: 'all' }, entities);
const specific = (...entities: NamedEntity[]) => new EntitiesSelection({ selection: 'specific' }, entities);

describe('EntitiesSelection', () => {
  it('preserves the specific entities while all are selected', () => {
    const selection = all(one);
    expect([selection.hasSelection(), selection.getSpecificSelection()]).toEqual([true, []]);
    selection.selection = EntitiesSelectionEnum.SPECIFIC;
    expect(selection.getSpecificSelection()).toEqual([one]);
    expect(specific().hasSelection()).toBe(false);
    expect(new EntitiesSelection().isAll()).toBe(true);
  });

  it.each([
    ['all with all', all(one), all(), true],
    ['all with specific entities', all(), specific(), false],
    ['another order', specific(one, two), specific(two, new NamedEntity({ id: '1' })), true],
    ['fewer entities', specific(one, two), specific(one), false],
  ])('compares %s', (_, a, b, same) => {
    expect(a.isSameAs(b)).toBe(same);
  });

  it('clones subclasses without sharing the list', () => {
    class Clients extends EntitiesSelection<NamedEntity> {
      constructor(readonly origin: string) {
        super({ selection: 'specific' }, [one]);
      }
    }
    const clients = new Clients('site');
    const clone = clients.clone();
    clone.specificEntities.push(two);
    expect(clone).toBeInstanceOf(Clients);
    expect([clone.origin, clone.isAll(), clients.specificEntities]).toEqual(['site', false, [one]]);
  });
});
