import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';

export class PermissionList extends replyOf('names', (body?: { permissions?: { permission?: string }[] }) =>
  (body?.permissions ?? []).flatMap(({ permission }) => permission || []),
) {}

/** The user's permissions on the selected site. */
@Injectable({ providedIn: 'root' })
export class PermissionsDatasource extends RestDatasource<PermissionList> {
  protected readonly resourcePath = 'permissions';
  protected readonly objectType = PermissionList;
}

/** The user's permissions in the managing organisation. */
@Injectable({ providedIn: 'root' })
export class YorbPermissionsDatasource extends YorbRestDatasource<PermissionList> {
  protected readonly resourcePath = 'permissions';
  protected readonly objectType = PermissionList;
}
