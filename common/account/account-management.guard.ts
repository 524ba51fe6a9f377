import { inject, Injectable } from '@angular/core';
import { EntityDetailsGuard } from '@common/backend/entity-details.guard';

import { SelectedAccountDetailsService } from './selected-account-details.service';
import { UserProfile } from './user-profile';
import { UsersContainer, UsersDatasource } from './users.datasource';

/** Guards the account pages: selects the profile of the signed-in user before they open. */
@Injectable({ providedIn: 'root' })
export class AccountManagementGuard extends EntityDetailsGuard<UserProfile, UsersContainer> {
  protected readonly datasource = inject(UsersDatasource);
  protected readonly selectedEntityService = inject(SelectedAccountDetailsService);

  protected override onEntityLostReRoute() {
    void this.router.navigateByUrl('/');
  }
}
