import { Component, inject } from '@angular/core';
import { ApiSitePermission } from '@common/wire/access';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { CAPTIVE_PORTAL_EDITOR, CaptivePortalService } from '../captive-portal.service';
import { NasIpPageBase } from './nas-ip-page-base';
import { NasIpComponent } from './nas-ip.component';

/** The source address of RADIUS requests for the external guest portal. */
@Component({
  selector: 'app-captive-portal-edit-nas-ip',
  imports: [PAGE_PARTS, NasIpComponent],
  providers: [CAPTIVE_PORTAL_EDITOR],
  templateUrl: './nas-ip.page.html',
})
export class CaptivePortalEditNasIpPage extends NasIpPageBase {
  protected readonly radiusSettings = inject(CaptivePortalService).getGuestPortalSettings()?.externalPageSettings;
  protected readonly permission = ApiSitePermission.GuestPortalSettingsUpdateAll;
}
