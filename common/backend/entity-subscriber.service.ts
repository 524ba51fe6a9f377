import { Injectable } from '@angular/core';

import { SelectableEntity, SelectedEntityService } from './selected-entity.service';

export interface SelectableSite extends SelectableEntity {
  isTemplate?: boolean;
}

/** Stores a copy of the selected site, for the repositories. */
@Injectable({ providedIn: 'root' })
export class EntitySubscriberService extends SelectedEntityService<SelectableSite> {
  readonly entityType = '';
}
