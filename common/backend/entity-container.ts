import { compareChain, compareComparableNullsLast, naturalCompare } from '@common/core/comparators';

interface Comparable {
  compareTo(other: never): number;
}

export interface ContainedEntity {
  config?: { id?: string; name?: string };
  statusInfo?: { health?: Comparable; operationalState?: Comparable };
}

/** Base class of lists from the service: metadata of the list, and its entities sorted by health, the worst first. */
export abstract class EntityContainer<E extends ContainedEntity, M = unknown> {
  readonly metaData: M;
  readonly sortedEntities: E[];

  constructor(body: unknown) {
    this.metaData = this.initMetaData(body);
    this.sortedEntities = this.initEntities(body).sort((a, b) =>
      compareChain([
        () => compareComparableNullsLast(a.statusInfo?.health, b.statusInfo?.health),
        () => compareComparableNullsLast(a.statusInfo?.operationalState, b.statusInfo?.operationalState),
        () => naturalCompare(a.config?.name ?? '', b.config?.name ?? ''),
      ]),
    );
  }

  protected abstract initMetaData(body: unknown): M;
  protected abstract initEntities(body: unknown): E[];

  getEntity(id: string): E | undefined {
    return this.sortedEntities.find(({ config }) => config?.id === id);
  }

  getSortedEntities(): E[] {
    return this.sortedEntities;
  }
}
