import { inject, Injectable, signal } from '@angular/core';
import { SelectedSiteService, SelectedYorbService } from '@common/backend/selected-entities';
import { SelectableEntity, SelectedEntityService } from '@common/backend/selected-entity.service';
import { ApiSitePermission, ApiYorbPermission } from '@common/wire/access';
import { map, Observable, pairwise, tap } from 'rxjs';

import { AccessServiceBase } from './access-service-base';
import { PermissionList, PermissionsDatasource, YorbPermissionsDatasource } from './permissions.datasource';

/** An object with the value `true` for each permission that the user has. The keys are the names of the permissions. */
export type Permissions = Partial<Record<string, true>>;

@Injectable()
export abstract class PermissionsServiceBase extends AccessServiceBase<PermissionList> {
  protected abstract readonly selectedEntityService: SelectedEntityService<SelectableEntity>;
  private readonly granted = signal<Permissions>({});

  get mapper(): Permissions {
    return this.granted();
  }

  has(permission: ApiSitePermission | ApiYorbPermission): boolean {
    return !!this.mapper[permission];
  }

  getPermissionsObservable(): Observable<Permissions> {
    return this.isInitializedObservable().pipe(map(() => this.mapper));
  }

  resetMapping() {
    this.granted.set({});
  }

  /** Clears the permissions as soon as the selection changes, so that the old ones never apply to the new selection. */
  protected watchSubject(): Observable<boolean> {
    return this.selectedEntityService.getSelectedOnIdChange().pipe(
      tap(() => this.resetMapping()),
      map(entity => !!entity?.id),
    );
  }

  protected fill({ names }: PermissionList) {
    this.granted.set(Object.fromEntries(names.map(name => [name, true])));
  }
}

/** The user's permissions on the selected site. */
@Injectable({ providedIn: 'root' })
export class PermissionsService extends PermissionsServiceBase {
  protected readonly selectedEntityService = inject(SelectedSiteService);
  private readonly permissionsDatasource = inject(PermissionsDatasource);

  protected override start() {
    super.start();
    // a new role on the same site changes the permissions
    this.subscriptions.add(
      this.selectedEntityService
        .getSelectedNonNullObservable()
        .pipe(
          map(site => ({ id: site.id, role: site.getUserRoleOnSite?.() })),
          pairwise(),
        )
        .subscribe(([before, now]) => {
          if (before.id === now.id && before.role !== now.role) this.forceRefresh();
        }),
    );
  }

  protected read() {
    return this.permissionsDatasource.getOnce({ isBackground: true });
  }
}

/** The user's permissions in the selected managing organisation. */
@Injectable({ providedIn: 'root' })
export class YorbPermissionsService extends PermissionsServiceBase {
  protected readonly selectedEntityService = inject(SelectedYorbService);
  private readonly yorbPermissionsDatasource = inject(YorbPermissionsDatasource);

  protected read() {
    return this.yorbPermissionsDatasource.getOnce({ isBackground: true });
  }
}
