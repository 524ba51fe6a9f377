import { Injectable } from '@angular/core';
import { SelectedEntityService } from '@common/backend/selected-entity.service';

import { UserProfile } from './user-profile';

@Injectable({ providedIn: 'root' })
export class SelectedAccountDetailsService extends SelectedEntityService<UserProfile> {
  readonly entityType = 'account-management.entity-type';
}
