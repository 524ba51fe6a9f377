import { Injectable } from '@angular/core';
import { SelectedEntityService } from '@common/backend/selected-entity.service';

import { UserProfile } from './user-profile';
import type { UsersContainer } from './users.datasource';

@Injectable({ providedIn: 'root' })
export class SelectedAccountDetailsService extends SelectedEntityService<UserProfile, UsersContainer> {
  readonly entityType = 'account-management.entity-type';
}
