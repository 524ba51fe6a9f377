import { inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { sitePath } from '@mobile/app/paths';

/** The address of a screen in the selected site, for a field or a constructor. Apart from `sitePath`, which the first screen loads too. */
export const injectSitePath = (...names: string[]) => sitePath(inject(SelectedSiteService).getSelectedId(), ...names);
