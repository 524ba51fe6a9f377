import { inject, Injectable, OnDestroy } from '@angular/core';
import {
  ActivatedRouteSnapshot,
  CanActivate,
  createUrlTreeFromSnapshot,
  GuardResult,
  Router,
  RouterStateSnapshot,
} from '@angular/router';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import {
  catchError,
  EMPTY,
  exhaustMap,
  filter,
  first,
  map,
  NEVER,
  Observable,
  of,
  Subscription,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';

import { ConfigService } from './config.service';
import { ConnectivityIssueService, RequestErrorEnum } from './connectivity-issue.service';
import { HttpConstants } from './http-constants';
import { NavigationLoadingService } from './navigation-loading.service';
import { entityGone, NotificationDisplayService } from './notification-display.service';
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
export abstract class EntityDetailsGuard<E extends SelectableEntity, C extends SelectableContainer<E>>
  implements CanActivate, OnDestroy
{
  protected abstract readonly datasource: RestDatasource<C>;
  protected abstract readonly selectedEntityService: SelectedEntityService<E, C>;
  /** Whether the service has an address for each entity. */
  protected readonly useEntityInPath: boolean = false;
  /** Whether what is known already will do. */
  protected readonly useCache: boolean = true;
  /** Whether all that is read on its screens ends with the entity. Then a phone leaves them, too: elsewhere the person may be typing. */
  protected readonly holdsAll: boolean = false;

  protected readonly router = inject(Router);
  protected readonly logger = inject(Logger);
  protected readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly configService = inject(ConfigService);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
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
        return isValid || this.denyNavigation();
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
        return this.select(known)
          ? of(true)
          : this.datasource.getOnce(this.options).pipe(map(fresh => this.select(fresh)));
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
  private denyNavigation(): GuardResult {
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
    if (!this.isInBrowser && !this.holdsAll) return;
    selectedEntityService.entityLost = name => {
      updates.unsubscribe();
      if (this.holdsAll) {
        this.notificationDisplayService.showNotification(entityGone(name));
        // what is still on its way can't be found either, and would take the place of the explanation
        this.explainMissing(timer(HttpConstants.REQUEST_TIMEOUT_MS));
      }
      this.onEntityLostReRoute(route);
    };
    updates.add(() => (selectedEntityService.entityLost = () => {}));
    if (this.holdsAll) updates.add(this.explainMissing());
  }

  /** What can't be found has gone with the entity, if the list doesn't hold that any more: then it is lost, and told. */
  private explainMissing(end: Observable<unknown> = NEVER) {
    const { connectivityIssueService, datasource, options, routeId } = this;
    const isGone = () =>
      datasource.getOnce(options).pipe(
        map(list => !list.getEntity(routeId)),
        catchError(() => of(false)),
      );
    return connectivityIssueService.missing
      .pipe(takeUntil(end), exhaustMap(isGone))
      .subscribe(
        isExplained => isExplained || connectivityIssueService.connectivityIssueDetected(RequestErrorEnum.READ_FAILED),
      );
  }

  private parentOf(route: ActivatedRouteSnapshot) {
    return createUrlTreeFromSnapshot(route, ['..']);
  }
}
