import { inject, Injectable } from '@angular/core';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';

@Injectable({ providedIn: 'root' })
class UnsavedChanges extends Map<string, unknown> {}

/**
 * Keeps what could not be saved until the same person comes back to it, whatever they open meanwhile. `name` tells what it
 * belongs to in the site that is open now.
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
