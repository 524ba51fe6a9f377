import { inject, Injectable } from '@angular/core';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';

@Injectable({ providedIn: 'root' })
class UnsavedChanges extends Map<string, unknown> {}

/**
 * Keeps changes that couldn't be saved, so that the same user finds them again on the next visit. `name` identifies the
 * record within the selected site.
 */
export function injectUnsaved<T>(name: string): { value?: T } {
  const changes = inject(UnsavedChanges);
  const key = [inject(SecurityService).getCurrentUser(), inject(SelectedSiteService).getSelectedId(), name].join(' ');
  return {
    get value() {
      return changes.get(key) as T | undefined;
    },
    set value(value) {
      if (value === undefined) changes.delete(key);
      else changes.set(key, value);
    },
  };
}
