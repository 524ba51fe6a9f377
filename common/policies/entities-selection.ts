import type { EntityBase } from '@common/core/entity-base';
import { sameEntityIds } from '@common/core/lists';

import { EntitiesSelectionEnum } from './entities-selection-enum';

/**
 * Selects all entities of a type or specific ones. Keeps the specific entities while `ALL` is selected, so that the
 * user can switch back to them.
 */
export class EntitiesSelection<Entity extends EntityBase = EntityBase> {
  selection: EntitiesSelectionEnum;

  constructor(
    record?: { selection?: string },
    public specificEntities: Entity[] = [],
  ) {
    this.selection = EntitiesSelectionEnum.fromApiId(record?.selection);
  }

  hasSelection() {
    return this.isAll() || this.specificEntities.length > 0;
  }

  isAll() {
    return this.selection === EntitiesSelectionEnum.ALL;
  }

  getSpecificSelection(): Entity[] {
    return this.isAll() ? [] : this.specificEntities;
  }

  /** Copies the object without calling the constructor, whose parameters differ in subclasses. */
  clone(): this {
    return this.copySelectionTo(Object.assign(Object.create(Object.getPrototypeOf(this) as object) as this, this));
  }

  copySelectionTo<Target extends EntitiesSelection<Entity>>(target: Target): Target {
    target.selection = this.selection;
    target.specificEntities = [...this.specificEntities];
    return target;
  }

  isSameAs(other: EntitiesSelection) {
    return (
      this.selection === other.selection &&
      (this.isAll() || sameEntityIds(this.specificEntities, other.specificEntities))
    );
  }

  prepareData() {
    return { selection: this.selection.getApiId() as string };
  }
}
