import { inject, Injectable } from '@angular/core';
import { CanActivate } from '@angular/router';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { catchError, map, Observable, of } from 'rxjs';

import { YorbTakeoverDatasource } from './yorb-takeover.datasource';
import { YorbTakeoverService } from './yorb-takeover.service';

/** Opens the screens that answer a takeover request only when there is one to be read. */
@Injectable()
export class SiteTakeoverGuard implements CanActivate {
  private readonly yorbTakeoverDatasource = inject(YorbTakeoverDatasource);
  private readonly yorbTakeoverService = inject(YorbTakeoverService);
  private readonly logger = inject(Logger);

  canActivate(): Observable<boolean> {
    return this.yorbTakeoverDatasource.getOnce().pipe(
      map(container => {
        this.yorbTakeoverService.setMspTakeover(container.getYorbTakeover());
        this.logger.debug('[SiteTakeoverGuard:canActivate] Route activated: true');
        return true;
      }),
      catchError((error: unknown) => {
        this.logger.error(`[SiteTakeoverGuard:canActivate] Route activated: false ${describeError(error)}`);
        return of(false);
      }),
    );
  }
}
