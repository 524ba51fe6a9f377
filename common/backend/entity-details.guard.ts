import { inject, Injectable, OnDestroy } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivate, createUrlTreeFromSnapshot, GuardResult, Router, RouterStateSnapshot } from '@angular/router';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { catchError, EMPTY, filter, first, map, Observable, of, Subscription, switchMap } from 'rxjs';

import { ConfigService } from './config.service';
import { NavigationLoadingService } from './navigation-loading.service';
import { ReadOptions, RestDatasource } from './rest.datasource';
import { SelectableContainer, SelectableEntity, SelectedEntityService } from './selected-entity.service';

/**
 * Guards a screen whose address names an entity: selects the entity before the screen opens, and keeps it fresh for as long
 * as it is selected. Each kind has a guard of its own, which names where the entities come from and who holds the selected one:
 *
 *     @Injectable({ providedIn: 'root' })
 *     export class DomainDetailsGuard extends EntityDetailsGuard<Domain, DomainContainer> {
 *       protected readonly datasource = inject(DomainDatasource);
 *       protected readonly selectedEntityService = inject(SelectedDomainService);
 *     }
 */
@Injectable()
export abstract class EntityDetailsGuard<E extends SelectableEntity, C extends SelectableContainer<E>> implements CanActivate, OnDestroy {
  protected abstract readonly datasource: RestDatasource<C>;
  protected abstract readonly selectedEntityService: SelectedEntityService<E, C>;
  /** Whether the service has an address for each entity. */
  protected readonly useEntityInPath: boolean = false;
  /** Whether what is known already will do. */
  protected readonly useCache: boolean = true;

  protected readonly router = inject(Router);
  protected readonly logger = inject(Logger);
  private readonly configService = inject(ConfigService);
  private readonly navigationLoadingService = inject(NavigationLoadingService, { optional: true });

  protected route!: ActivatedRouteSnapshot;
  protected routeId = '';
  private updates = new Subscription();

  ngOnDestroy() {
    this.updates.unsubscribe();
  }

  canActivate(route: ActivatedRouteSnapshot, _state: RouterStateSnapshot): Observable<GuardResult> {
    this.logger.debug(`EntityDetailsGuard::canActivate ${this.constructor.name}`);
    this.route = route;
    this.routeId = route.paramMap.get('id') ?? '';
    if (!this.useCache) this.selectedEntityService.clear();
    this.navigationLoadingService?.setLoadingData({ id: this.routeId, type: this.selectedEntityService.entityType });
    return this.validate().pipe(
      map(isValid => {
        this.logger.debug(`[EntityDetailsGuard]::canActivate: ${isValid} for entityId ${this.routeId}`);
        if (isValid) this.startUpdates();
        return isValid || this.refuse();
      }),
    );
  }

  /** Leaves for where the entity was chosen. */
  protected onEntityLostReRoute(route: ActivatedRouteSnapshot) {
    void this.router.navigateByUrl(this.parentOf(route));
  }

  private get options(): ReadOptions {
    return { subPath: this.useEntityInPath ? this.routeId : '', ignoreNotFoundError: true };
  }

  private get isInBrowser() {
    return this.configService.getPlatformType() === 'web';
  }

  private validate(): Observable<boolean> {
    return this.datasource.getLastKnownDataObservable(this.options).pipe(
      first(),
      switchMap(known => (known ? of(known) : this.selectedEntityService.getContainerObservable().pipe(first()))),
      switchMap(known => {
        if (!this.routeId && this.selectedEntityService.getSelected()) return of(true);
        return this.select(known) ? of(true) : this.datasource.getOnce(this.options).pipe(map(fresh => this.select(fresh)));
      }),
      catchError((error: unknown) => {
        this.logger.error(`[EntityDetailsGuard]::canActivate: Failed to validate entity id ${describeError(error)}`);
        return of(false);
      }),
    );
  }

  private select(container?: C): boolean {
    const entity = container?.getEntity(this.routeId);
    if (!entity) return false;
    // the selection first: a list is searched for the entity that is selected
    this.selectedEntityService.setSelected(entity);
    this.selectedEntityService.setContainer(container);
    return true;
  }

  /** A phone stays where it is, unless the address was the first to open. */
  private refuse(): GuardResult {
    if (!this.isInBrowser && this.router.navigated) return false;
    this.navigationLoadingService?.onNavigationFailed();
    return this.parentOf(this.route);
  }

  private startUpdates() {
    const { datasource, selectedEntityService, options, route } = this;
    this.updates.unsubscribe();
    const updates = (this.updates = new Subscription());
    const lists = datasource.getLastKnownDataObservable(options).pipe(filter(list => !!list));
    updates.add(lists.subscribe(list => selectedEntityService.setContainer(list)));
    updates.add(
      datasource
        .getPeriodicallyNonNull(options)
        .pipe(catchError(() => EMPTY))
        .subscribe(),
    );
    updates.add(
      selectedEntityService.getSelectedObservable().subscribe(selected => {
        if (selected) return;
        updates.unsubscribe();
        datasource.forceRefresh(false);
      }),
    );
    if (!this.isInBrowser) return;
    selectedEntityService.entityLost = () => {
      updates.unsubscribe();
      this.onEntityLostReRoute(route);
    };
    updates.add(() => (selectedEntityService.entityLost = () => {}));
  }

  private parentOf(route: ActivatedRouteSnapshot) {
    return createUrlTreeFromSnapshot(route, ['..']);
  }
}
