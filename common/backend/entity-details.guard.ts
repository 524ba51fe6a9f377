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
import { entityDeletedMessage, NotificationDisplayService } from './notification-display.service';
import { ReadOptions, RestDatasource } from './rest.datasource';
import { SelectableContainer, SelectableEntity, SelectedEntityService } from './selected-entity.service';

/**
 * Guards a page whose URL contains the ID of an entity. Selects the entity before the page opens, and polls it while it
 * is selected. Each type of entity has its own guard, with its repository and the service that stores the selected
 * entity:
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
  /** Whether each entity has its own URL in the REST API. */
  protected readonly useEntityInPath: boolean = false;
  /** Whether the previous selection is kept while the entity is looked up. */
  protected readonly useCache: boolean = true;
  /**
   * Whether the guarded pages are useless without the entity. If true, they are closed when the entity is deleted. If
   * false, they stay open on a phone, so that the user doesn't lose typed text; in a browser, they are closed.
   */
  protected readonly pagesNeedEntity: boolean = false;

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

  /** Called when the entity has been deleted. Opens the parent page, where the user selected the entity. */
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
    // select first: `setContainer` looks for the selected entity in the list
    this.selectedEntityService.setSelected(entity);
    this.selectedEntityService.setContainer(container);
    return true;
  }

  /**
   * On a phone, cancels the navigation, so that the user stays on the current page. In a browser, or if no page is open
   * yet, redirects to the parent page.
   */
  private denyNavigation(): GuardResult {
    if (!this.isInBrowser && this.router.navigated) return false;
    this.navigationLoadingService?.onNavigationFailed();
    return this.parentOf(this.route);
  }

  private startUpdates() {
    const { datasource, selectedEntityService, options, route } = this;
    this.updates.unsubscribe();
    const updates = (this.updates = new Subscription());
    // while the user opens another site, the repository already returns the list of that site
    const isSameSite = datasource.createSelectionCheck();
    const lists = datasource.getLastKnownDataObservable(options).pipe(filter(list => !!list && isSameSite()));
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
    if (!this.isInBrowser && !this.pagesNeedEntity) return;
    selectedEntityService.entityLost = name => {
      updates.unsubscribe();
      if (this.pagesNeedEntity) {
        this.notificationDisplayService.showNotification(entityDeletedMessage(name));
        // the closed page may have pending requests that get 404 as well: don't let their error message replace the
        // message above
        this.reportMissing(timer(HttpConstants.REQUEST_TIMEOUT_MS));
      }
      this.onEntityLostReRoute(route);
    };
    updates.add(() => (selectedEntityService.entityLost = () => {}));
    if (this.pagesNeedEntity) updates.add(this.reportMissing());
  }

  /**
   * Handles reads that get 404: checks whether the entity has been deleted. If so, the user gets a message about that.
   * Otherwise reports the failed request.
   */
  private reportMissing(end: Observable<unknown> = NEVER) {
    const { connectivityIssueService, datasource, options, routeId } = this;
    const checkDeleted = () =>
      datasource.getOnce(options).pipe(
        map(list => !list.getEntity(routeId)),
        catchError(() => of(false)),
      );
    return connectivityIssueService.missing
      .pipe(takeUntil(end), exhaustMap(checkDeleted))
      .subscribe(
        isDeleted => isDeleted || connectivityIssueService.connectivityIssueDetected(RequestErrorEnum.READ_FAILED),
      );
  }

  private parentOf(route: ActivatedRouteSnapshot) {
    return createUrlTreeFromSnapshot(route, ['..']);
  }
}
