import { Component } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { setValidation } from '@common/core/custom-validators';
import type { ExternalPortalSettings } from '@common/guest-portal/external-portal-settings';
import type { WiredNetworkMetaData } from '@common/networks/wired-network-meta-data';

import { CAPTIVE_PORTAL_EDITOR } from '../captive-portal.service';
import { CAPTIVE_PORTAL_EDITOR_BLOCKS } from './captive-portal-editor-blocks';
import { CaptivePortalEditorPageBase } from './captive-portal-editor-page-base';

/** The guest portal editor for sites with RADIUS profiles: the portal uses one of them. */
@Component({
  selector: 'app-captive-portal-editor-radius-profile',
  imports: [CAPTIVE_PORTAL_EDITOR_BLOCKS],
  providers: [CAPTIVE_PORTAL_EDITOR],
  templateUrl: './captive-portal-editor.page.html',
})
export class CaptivePortalEditorRadiusProfilePage extends CaptivePortalEditorPageBase {
  protected createAuthentication(
    { radiusProfileId }: ExternalPortalSettings,
    { radiusProfiles }: WiredNetworkMetaData,
  ) {
    this.radiusProfileItems = radiusProfiles.map(value => ({ value, id: value.id, label: value.name }));
    this.radiusProfile = new FormControl(radiusProfiles.find(({ id }) => id === radiusProfileId) ?? null);
    return { radiusProfile: this.radiusProfile };
  }

  protected setAuthenticationNeeded(isNeeded: boolean) {
    setValidation(this.radiusProfile!, isNeeded ? [Validators.required] : []);
  }

  protected writeAuthentication(settings: ExternalPortalSettings) {
    if (this.radiusProfile?.value) settings.radiusProfileId = this.radiusProfile.value.id;
  }
}
