import { inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { sitePath } from '@mobile/app/paths';

/**
 * Returns the URL of a page in the selected site. Call it in a property initialiser or a constructor. It isn't in the
 * same file as `sitePath`, because the first screen loads that file.
 */
export const injectSitePath = (...names: string[]) => sitePath(inject(SelectedSiteService).getSelectedId(), ...names);
