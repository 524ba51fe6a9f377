import { inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { sitePath } from '@mobile/app/paths';

/**
 * Returns the URL of a page in the selected site. Call it in a property initialiser or a constructor. This function
 * isn't in the file of `sitePath`, because the first screen loads that file and doesn't need this function.
 */
export const injectSitePath = (...names: string[]) => sitePath(inject(SelectedSiteService).getSelectedId(), ...names);
