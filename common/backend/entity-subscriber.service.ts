import { Injectable } from '@angular/core';

import { SelectableEntity, SelectedEntityService } from './selected-entity.service';

export interface SelectableSite extends SelectableEntity {
  isTemplate?: boolean;
}

/** The selected site, for the repositories. `SelectedSiteService` keeps it up to date. */
@Injectable({ providedIn: 'root' })
export class EntitySubscriberService extends SelectedEntityService<SelectableSite> {
  readonly entityType = '';
}
