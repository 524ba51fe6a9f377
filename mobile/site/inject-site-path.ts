import { inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { sitePath } from '@mobile/app/paths';

/**
 * Returns the URL of a page in the selected site. For a field or a constructor. Not in the same file as `sitePath`,
 * which the first screen loads.
 */
export const injectSitePath = (...names: string[]) => sitePath(inject(SelectedSiteService).getSelectedId(), ...names);
