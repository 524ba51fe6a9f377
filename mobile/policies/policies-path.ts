import { inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { sitePath } from '@mobile/app/paths';

/** The address of a site's policies, behind the bar of tabs: to where their pages lead back. */
export const injectPoliciesPath = () => sitePath(inject(SelectedSiteService).getSelectedId(), 'tabs', 'policies');
