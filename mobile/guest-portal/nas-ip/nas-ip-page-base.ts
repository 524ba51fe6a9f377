import { Directive, inject, OnInit } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import type { RadiusSettingsBase } from '@common/guest-portal/radius-settings-base';
import { NasIpSettings } from '@common/networks/nas-settings';
import type { ApiSitePermission } from '@common/wire/access';
import { injectMainPage } from '@mobile/site/main-page';

/**
 * Base class of the pages that edit the source address of RADIUS requests. Writes a valid address into
 * `radiusSettings`, which the previous page saves. While the input is invalid, `radiusSettings` contains the address
 * from when this page was opened.
 */
@Directive()
export abstract class NasIpPageBase implements OnInit {
  private readonly permissionsService = inject(PermissionsService);
  protected readonly mainPage = injectMainPage(() => this.radiusSettings);

  protected abstract readonly radiusSettings?: RadiusSettingsBase;
  protected abstract readonly permission: ApiSitePermission;

  protected nasIpSettings?: NasIpSettings;
  private stored?: NasIpSettings;
  protected isValid = false;

  ngOnInit() {
    this.stored = this.radiusSettings && new NasIpSettings(this.radiusSettings.radiusNasIpSettings);
    this.nasIpSettings = this.stored && new NasIpSettings(this.stored);
  }

  protected isReadonly() {
    return !this.permissionsService.has(this.permission);
  }

  protected onFormChange(isValid: boolean) {
    this.isValid = isValid;
    if (this.radiusSettings)
      this.radiusSettings.radiusNasIpSettings = new NasIpSettings(isValid ? this.nasIpSettings : this.stored);
  }
}
