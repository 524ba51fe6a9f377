import { computed, Directive, input } from '@angular/core';
import type { EntityBase } from '@common/core/entity-base';
import { isSameEntity } from '@common/forms/form-controls';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import type { EntitiesSelection } from '@common/policies/entities-selection';
import { EntitiesSelectionEnum } from '@common/policies/entities-selection-enum';

/**
 * Base class of form controls in which the user selects all entities of a type, or specific entities. The specific
 * entities are kept while all are selected, so that the user can switch back to them. The form has to validate that
 * something is selected.
 */
@Directive()
export abstract class NetworkSelectionControl<
  Entity extends EntityBase,
  Selection extends EntitiesSelection<Entity>,
> extends ValueAccessorBase<Selection> {
  readonly readonly = input(false);

  /** The entity type in the translation keys, such as "clients". */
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

  /** Changes a copy of the selection, because the form may have to restore the original. */
  private change(change: Partial<Pick<EntitiesSelection<Entity>, 'selection' | 'specificEntities'>>) {
    if (this.value) this.value = Object.assign(this.value.clone(), change);
  }
}
