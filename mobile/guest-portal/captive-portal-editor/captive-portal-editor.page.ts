import { Component } from '@angular/core';
import type { ExternalPortalSettings } from '@common/guest-portal/external-portal-settings';
import { RadiusServersForm } from '@common/guest-portal/radius-servers-form';

import { CAPTIVE_PORTAL_EDITOR } from '../captive-portal.service';
import { describeNasIp } from '../nas-ip/describe-nas-ip';
import { CAPTIVE_PORTAL_EDITOR_BLOCKS } from './captive-portal-editor-blocks';
import { CaptivePortalEditorPageBase } from './captive-portal-editor-page-base';

/** The guest portal editor for sites without RADIUS profiles: the portal has its own servers. */
@Component({
  selector: 'app-captive-portal-editor',
  imports: [CAPTIVE_PORTAL_EDITOR_BLOCKS],
  providers: [CAPTIVE_PORTAL_EDITOR],
  templateUrl: './captive-portal-editor.page.html',
})
export class CaptivePortalEditorPage extends CaptivePortalEditorPageBase {
  protected override getNasDescriptiveLabel() {
    return describeNasIp(this.capabilities, this.guestPortalSettings?.externalPageSettings.radiusNasIpSettings);
  }

  protected override modifyNasIpSettings() {
    if (this.capabilities.isNasIpAddressAssignmentSupported) this.goTo('captive-portal-edit-nas-ip');
  }

  protected createAuthentication(settings: ExternalPortalSettings) {
    this.radiusForm = new RadiusServersForm(settings, this.capabilities.isRadiusServerByHostnameSupported);
    return { radius: this.radiusForm.formGroup };
  }

  protected setAuthenticationNeeded(isNeeded: boolean) {
    this.radiusForm?.setNeeded(isNeeded);
  }

  protected writeAuthentication(settings: ExternalPortalSettings) {
    this.radiusForm?.writeTo(settings);
  }
}
