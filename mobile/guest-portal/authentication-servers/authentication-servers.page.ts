import { Component, ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { FormUtils } from '@common/forms/form-utils';
import { RadiusServer } from '@common/guest-portal/radius-server';
import { RadiusServersForm } from '@common/guest-portal/radius-servers-form';
import type { RadiusSettingsBase } from '@common/guest-portal/radius-settings-base';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectMainPage } from '@mobile/site/main-page';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { PORT_EDITOR } from '@mobile/site/port-editors';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { describeNasIp } from '../nas-ip/describe-nas-ip';
import { RadiusServerFieldsComponent } from '../radius-server-fields.component';
import { AuthenticationServersState, injectRadiusConfigType, injectRadiusSettings } from '../radius-settings';

const SCROLL_DELAY_MS = 200;

/**
 * Edits the RADIUS servers of a network or of the ports. Writes valid input into `radiusSettings`, which the previous
 * page saves. While the input is invalid, `radiusSettings` contains the values from when this page was opened.
 */
@Component({
  selector: 'app-authentication-servers',
  imports: [
    PAGE_PARTS,
    InputFieldComponent,
    LinkItemBlockComponent,
    RadiusServerFieldsComponent,
    ReactiveFormsModule,
    ToggleBlockComponent,
  ],
  providers: [PORT_EDITOR, WIRELESS_NETWORK_EDITOR],
  templateUrl: './authentication-servers.page.html',
})
export class AuthenticationServersPage {
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  protected readonly canUpdate = injectPermission(ApiSitePermission.NetworkUpdateAll);
  protected readonly capabilities = inject(CapabilitiesService);
  protected readonly mainPage = injectMainPage(() => this.radiusSettings);
  private readonly state = injectNavigationState<AuthenticationServersState>();
  private readonly configType = injectRadiusConfigType();
  protected readonly showNetworkAccessAttributes = this.state.showNetworkAccessAttributes ?? true;

  protected readonly radiusSettings = injectRadiusSettings(this.configType);
  protected readonly radiusForm = this.radiusSettings && this.createForm(this.radiusSettings);
  protected readonly maxNasIdentifierLength = RadiusServer.RADIUS_SERVER_NAS_IDENTIFIER_MAX_LENGTH;

  private readonly secondaryToggle = viewChild<unknown, ElementRef<HTMLElement>>('secondaryToggle', {
    read: ElementRef,
  });

  protected getNasDescriptiveLabel() {
    return describeNasIp(this.capabilities, this.radiusSettings?.radiusNasIpSettings);
  }

  protected modifyNasIpSettings() {
    if (!this.capabilities.isNasIpAddressAssignmentSupported) return;
    void this.navController.navigateForward(['..', 'nas-ip'], {
      relativeTo: this.route,
      state: { configType: this.configType },
    });
  }

  protected onSecondaryRadiusServerStateChanged(isEnabled: boolean) {
    if (isEnabled)
      setTimeout(
        () => this.secondaryToggle()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'start' }),
        SCROLL_DELAY_MS,
      );
  }

  private createForm(settings: RadiusSettingsBase) {
    const form = new RadiusServersForm(settings, this.capabilities.isRadiusServerByHostnameSupported);
    // show errors before the user has edited the form: a choice on the previous page has made these fields required
    if (form.formGroup.invalid) FormUtils.markDirtyAndRevalidate(form.formGroup);
    form.formGroup.statusChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      if (form.formGroup.valid) form.writeTo(settings);
      else form.restoreIn(settings);
    });
    return form;
  }
}
