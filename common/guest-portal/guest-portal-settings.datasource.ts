import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { map, Observable } from 'rxjs';

import { GuestPortalSettings, GuestPortalSettingsReply } from './guest-portal-settings';

export class GuestPortalSettingsContainer extends replyOf(
  'guestPortalSettings',
  (body?: GuestPortalSettingsReply | null) => new GuestPortalSettings(body),
) {
  getGuestPortalSettings() {
    return this.guestPortalSettings;
  }
}

/** The guest portal of the site. */
@Injectable({ providedIn: 'root' })
export class GuestPortalSettingsDatasource extends RestDatasource<GuestPortalSettingsContainer> {
  protected readonly resourcePath = 'guestPortalSettings';
  protected readonly objectType = GuestPortalSettingsContainer;
  protected override readonly toModel = (reply: GuestPortalSettingsReply) => new GuestPortalSettings(reply);
  // if two users change the same server, don't combine the host from one user with the secret or port from the other.
  // The list contains the keys of both types of server: RADIUS servers and servers of external portals
  protected override readonly atomicKeys = [['serverHost', 'sharedSecret', 'serverUrlPath', 'serverPort', 'useHttps']];

  override update<R = GuestPortalSettings>(settings: GuestPortalSettings): Observable<R> {
    return super.update<GuestPortalSettingsReply>(settings).pipe(map(reply => this.toModel(reply) as R));
  }
}
