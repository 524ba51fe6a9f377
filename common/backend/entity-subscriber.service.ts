import { Injectable } from '@angular/core';

import { SelectableEntity, SelectedEntityService } from './selected-entity.service';

export interface SelectableSite extends SelectableEntity {
  isTemplate?: boolean;
}

/** Repeats the selected site to the repositories, which know no site themselves. */
@Injectable({ providedIn: 'root' })
export class EntitySubscriberService extends SelectedEntityService<SelectableSite> {
  readonly entityType = '';
}
