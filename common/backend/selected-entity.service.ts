import { Injectable, OnDestroy } from '@angular/core';
import { isPresent } from '@common/core/comparators';
import {
  BehaviorSubject,
  combineLatest,
  debounceTime,
  defer,
  distinctUntilChanged,
  filter,
  MonoTypeOperatorFunction,
  Observable,
  Subject,
  Subscription,
  tap,
} from 'rxjs';

export interface SelectableEntity {
  id?: string;
}

export interface SelectableContainer<E> {
  getEntity(id: string): E | undefined;
}

/** Stores the entity that the user has opened, and the list (`container`) from which it is updated. */
@Injectable()
export abstract class SelectedEntityService<
  E extends SelectableEntity,
  C extends SelectableContainer<E> = SelectableContainer<E>,
> implements OnDestroy {
  private static readonly clearAll = new Subject<void>();

  /** Translation key of the type's name, such as "site" or "policy". */
  abstract readonly entityType: string;
  entityLost: (entity: string) => void = () => {};

  private readonly selected = new BehaviorSubject<E | undefined>(undefined);
  private readonly container = new BehaviorSubject<C | undefined>(undefined);
  private readonly clearing: Subscription = SelectedEntityService.clearAll.subscribe(() => this.clear());

  /** Clears all selections, after the user has signed out. */
  static clearAllCachedData() {
    this.clearAll.next();
  }

  ngOnDestroy() {
    this.clearing.unsubscribe();
    this.selected.complete();
    this.container.complete();
  }

  setSelected(entity: E | undefined): boolean {
    if (entity === this.selected.value) return false;
    this.selected.next(entity);
    return true;
  }

  clearSelected() {
    this.setSelected(undefined);
  }

  clear() {
    this.selected.next(undefined);
    this.container.next(undefined);
  }

  /** Clears the selection, unless another entity has been selected meanwhile. */
  clearIfSelected(id: string | undefined) {
    if (this.getSelectedId() === id) this.clear();
  }

  /**
   * Returns an operator for a request that deletes the selected entity or removes the user's access to it. The operator
   * disables `entityLost`: the user doesn't need a message that the entity is gone.
   */
  suppressEntityLost<R>(): MonoTypeOperatorFunction<R> {
    return request =>
      defer(() => {
        const { entityLost } = this;
        const ignoreLoss = () => {};
        this.entityLost = ignoreLoss;
        // restore the handler after an error, unless it has been replaced meanwhile
        return request.pipe(tap({ error: () => this.entityLost === ignoreLoss && (this.entityLost = entityLost) }));
      });
  }

  /**
   * Stores the new list and selects the new version of the selected entity. If the list no longer contains the entity,
   * calls `entityLost`.
   */
  setContainer(container: C | undefined): boolean {
    if (container === this.container.value) return false;
    const selected = this.getSelected();
    if (container && selected) {
      const fresh = selected.id ? container.getEntity(selected.id) : undefined;
      if (fresh) this.setSelected(fresh);
      else this.entityLost(String(selected));
    }
    this.container.next(container);
    return true;
  }

  getSelected(): E | undefined {
    return this.selected.value;
  }

  getSelectedId(): string | undefined {
    return this.selected.value?.id;
  }

  getSelectedObservable(): Observable<E | undefined> {
    return this.selected.asObservable();
  }

  getSelectedNonNullObservable(): Observable<E> {
    return this.selected.pipe(filter(isPresent));
  }

  getSelectedOnIdChange(): Observable<E | undefined> {
    return this.selected.pipe(distinctUntilChanged((a, b) => !a === !b && a?.id === b?.id));
  }

  getContainerObservable(): Observable<C | undefined> {
    return this.container.asObservable();
  }

  getContainerNonNullObservable(): Observable<C> {
    return this.container.pipe(filter(isPresent));
  }

  getSelectedAndContainerNonNullObservable(): Observable<{ selected: E; container: C }> {
    return combineLatest({
      selected: this.getSelectedNonNullObservable(),
      container: this.getContainerNonNullObservable(),
    }).pipe(debounceTime(10));
  }
}

/**
 * Base class for selections whose ID is part of the URLs of requests. The repositories read the ID from
 * `entitySubscriberService`. This service is updated first, because screens may send requests as soon as the selection
 * changes.
 */
@Injectable()
export abstract class SubscribedSelectedEntityService<
  E extends SelectableEntity,
  C extends SelectableContainer<E> = SelectableContainer<E>,
> extends SelectedEntityService<E, C> {
  protected abstract readonly entitySubscriberService: SelectedEntityService<SelectableEntity>;

  override setSelected(entity: E | undefined) {
    this.entitySubscriberService.setSelected(entity);
    return super.setSelected(entity);
  }

  override setContainer(container: C | undefined) {
    this.entitySubscriberService.setContainer(container);
    return super.setContainer(container);
  }

  override clear() {
    this.entitySubscriberService.clear();
    super.clear();
  }
}
