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

/** Holds the entity that the person is looking at, together with the list that it came from, and keeps it fresh. */
@Injectable()
export abstract class SelectedEntityService<
  E extends SelectableEntity,
  C extends SelectableContainer<E> = SelectableContainer<E>,
> implements OnDestroy {
  private static readonly clearAll = new Subject<void>();

  /** Translation key of the name of this kind of entity. */
  abstract readonly entityType: string;
  entityLost: (entity: string) => void = () => {};

  private readonly selected = new BehaviorSubject<E | undefined>(undefined);
  private readonly container = new BehaviorSubject<C | undefined>(undefined);
  private readonly clearing: Subscription = SelectedEntityService.clearAll.subscribe(() => this.clear());

  /** Forgets every selection: nobody is signed in any more. */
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

  /** For whoever gives an entity up, or leaves it: another one may be selected by now, and stays. */
  clearIfSelected(id: string | undefined) {
    if (this.getSelectedId() === id) this.clear();
  }

  /** For the request by which a person gives the selected one up: nobody has to tell them that it is gone. */
  givingUp<R>(): MonoTypeOperatorFunction<R> {
    return request =>
      defer(() => {
        const { entityLost } = this;
        const sayNothing = () => {};
        this.entityLost = sayNothing;
        // by then it may be another one that can be lost
        return request.pipe(tap({ error: () => this.entityLost === sayNothing && (this.entityLost = entityLost) }));
      });
  }

  /** Takes the fresh list and selects the fresh copy of the selected entity in it. */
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

/** A holder whose every change a second one, provided at the root, repeats first. */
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
