import { Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import { replyOf } from '@common/backend/replies';
import { RestDatasource, Sendable } from '@common/backend/rest.datasource';
import { deepEqual } from '@common/core/records';
import { ApiTourAction } from '@common/wire/application';
import { map, Observable, of } from 'rxjs';

import { UserProfile, UserRecord } from './user-profile';

export class UsersContainer extends replyOf('user', (body?: UserRecord) => new UserProfile(body)) {
  getEntity(id: string): UserProfile | undefined {
    return this.user.id === id ? this.user : undefined;
  }
}

interface TourReply {
  isTourActive?: boolean;
}

/** The profile of the signed-in user. */
@Injectable({ providedIn: 'root' })
export class UsersDatasource extends RestDatasource<UsersContainer> {
  protected readonly resourcePath = 'users';
  protected readonly objectType = UsersContainer;
  protected override readonly toModel = (reply: UserRecord) => new UserProfile(reply);
  protected override siteRelated = false;

  /**
   * Saves the profile and caches the response for the next screen. The URL has no ID, because the service identifies
   * the signed-in user.
   */
  override update<R = UserProfile>(user: Sendable | Partial<UserRecord>): Observable<R> {
    return super
      .update<UserRecord>(user, { skipEntityIdInPath: true })
      .pipe(map(body => this.setDataType(body).user as R));
  }

  /**
   * Deletes the account. The request isn't retried, because a retry would fail if the first attempt had already
   * succeeded. If the response is lost, checks whether the profile still exists.
   */
  override delete<R = unknown>(): Observable<R> {
    return super.delete(undefined, { isIdempotent: false, isDone: () => false, removesAccess: true });
  }

  isTourAvailable(tourName: string): Observable<boolean> {
    return this.executeTourAction(ApiTourAction.IsTourAvailable, tourName);
  }

  deactivateTour(tourName: string): Observable<boolean> {
    return this.executeTourAction(ApiTourAction.DeactivateTour, tourName);
  }

  /** Sends only the changed settings, because the user may have changed other settings on another phone meanwhile. */
  protected override mergeChanges(stored: StoredRecord | undefined, before: StoredRecord, after: StoredRecord) {
    const body = super.mergeChanges(stored, before, after) as StoredRecord;
    return Object.fromEntries(Object.entries(body).filter(([key]) => !deepEqual(before[key], after[key])));
  }

  private executeTourAction(action: ApiTourAction, tourName: string): Observable<boolean> {
    const body = { tourName } as Sendable;
    return this.executeAction<TourReply>(body, { subPath: 'tour', action }, () => of({})).pipe(
      map(reply => reply.isTourActive === true),
    );
  }
}
