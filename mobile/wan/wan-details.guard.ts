import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot } from '@angular/router';
import { WanDatasource } from '@common/wan/wan.datasource';
import { EntitySelectedGuard } from '@mobile/site/guards/entity-selected.guards';
import { catchError, first, map, of, switchMap } from 'rxjs';

/** Opens an internet connection only if it exists on the site. */
@Injectable({ providedIn: 'root' })
export class WanDetailsGuard extends EntitySelectedGuard {
  protected readonly listPath = 'tabs/network/wan';
  private readonly wanDatasource = inject(WanDatasource);

  protected select({ paramMap }: ActivatedRouteSnapshot) {
    const id = paramMap.get('id') ?? '';
    return this.wanDatasource.getLastKnownDataObservable().pipe(
      first(),
      switchMap(cached => (cached?.getEntity(id) ? of(cached) : this.wanDatasource.getOnce())),
      map(wans => wans.getEntity(id)),
      catchError(() => of(undefined)),
    );
  }
}
