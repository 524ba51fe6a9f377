import { computed, Directive, input } from '@angular/core';
import type { EntityBase } from '@common/core/entity-base';
import { isSameEntity } from '@common/forms/form-controls';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import type { EntitiesSelection } from '@common/policies/entities-selection';
import { EntitiesSelectionEnum } from '@common/policies/entities-selection-enum';

/**
 * Base of the blocks in which all entities of a kind are chosen, or some of them. What was chosen is kept while all are, so
 * that a person can go back to it. The form checks that something is chosen.
 */
@Directive()
export abstract class NetworkSelectionControl<
  Entity extends EntityBase,
  Selection extends EntitiesSelection<Entity>,
> extends ValueAccessorBase<Selection> {
  readonly readonly = input(false);

  /** The kind, as the texts know it: "clients". */
  protected abstract readonly entitiesType: () => string;

  protected readonly specific = EntitiesSelectionEnum.SPECIFIC;
  protected readonly selectionTypeItems = computed(() =>
    EntitiesSelectionEnum.members.map(value => ({
      value,
      id: String(value.id),
      label: value.getKeyFor(this.entitiesType()),
    })),
  );
  protected readonly isSameNetworkFn = isSameEntity;

  protected chooseType(selection: EntitiesSelectionEnum) {
    this.change({ selection });
  }

  protected chooseEntities(specificEntities: Entity[]) {
    this.change({ specificEntities: [...specificEntities] });
  }

  /** Makes a new selection instead of changing the old one, to which the form may have to go back. */
  private change(change: Partial<Pick<EntitiesSelection<Entity>, 'selection' | 'specificEntities'>>) {
    if (this.value) this.value = Object.assign(this.value.clone(), change);
  }
}
