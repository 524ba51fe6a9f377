import { DestroyRef, Directive, inject, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CustomValidators, errorIf, setValidation } from '@common/core/custom-validators';
import type { FormItemDef } from '@common/forms/form-item-def';
import { ExternalPortalSettings } from '@common/guest-portal/external-portal-settings';
import type { GuestPortalSettings } from '@common/guest-portal/guest-portal-settings';
import { GuestPortalSettingsDatasource } from '@common/guest-portal/guest-portal-settings.datasource';
import { GuestPortalTypeEnum } from '@common/guest-portal/guest-portal-type-enum';
import { GuestPortalUserAccessModeEnum } from '@common/guest-portal/guest-portal-user-access-mode-enum';
import type { RadiusProfile } from '@common/guest-portal/radius-profile';
import { RadiusServer } from '@common/guest-portal/radius-server';
import type { RadiusServersForm } from '@common/guest-portal/radius-servers-form';
import type { WiredNetworkMetaData } from '@common/networks/wired-network-meta-data';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { sitePath } from '@mobile/app/paths';
import type { RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import type { WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { injectScreenVisibility, LoadState } from '@mobile/shell/screen-visibility';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { forkJoin, merge } from 'rxjs';

import { CaptivePortalService } from '../captive-portal.service';

const { INTERNAL_ACKNOWLEDGED, EXTERNAL } = GuestPortalTypeEnum;
const { USER_AUTHENTICATION, GUEST_PORTAL_ACKNOWLEDGEMENT } = GuestPortalUserAccessModeEnum;
const HTTP = 'http://';

/**
 * Base class of both editors of the guest portal. The user selects the type of portal, enters the server of an external
 * portal, or edits the internal one in a preview. The editors differ in the RADIUS settings of an external portal.
 * Changes are saved when the user leaves the editor.
 */
@Directive()
export abstract class CaptivePortalEditorPageBase implements OnInit {
  protected readonly captivePortalService = inject(CaptivePortalService);
  protected readonly capabilities = inject(CapabilitiesService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();
  /**
   * The URL for the back button: the list of networks, because the portal belongs to the site and not to one network.
   */
  protected readonly backTo = sitePath(this.siteId, 'tabs', 'network', NetworksRoutePathEnum.LAN);
  protected readonly goTo = injectGoTo();
  private readonly permissionsService = inject(PermissionsService);
  private readonly guestPortalDatasource = inject(GuestPortalSettingsDatasource);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly destroyRef = inject(DestroyRef);
  private readonly screen = injectScreenVisibility();

  protected readonly permission = ApiSitePermission;
  protected readonly maxServerUrlLength = ExternalPortalSettings.SERVER_URL_MAX_LENGTH;
  protected readonly maxRedirectUrlLength = ExternalPortalSettings.REDIRECT_URL_MAX_LENGTH;
  protected readonly maxDomainLength = CustomValidators.DOMAIN_NAME_MAX_LENGTH;
  protected guestPortalTypeOptions: { id: string; value: string }[] = [];
  protected guestPortalUserAccessModeOptions: RadioItem<GuestPortalUserAccessModeEnum>[] = [];
  protected acknowledgmentAuthenticationIncompatibleBanner?: WarningRowOptions;
  protected readonly whitelistedDomainValidator: ValidatorFn = control => this.findDomainError(control);
  protected controls?: ReturnType<CaptivePortalEditorPageBase['createControls']>;
  protected loadState?: LoadState;
  private form?: FormGroup;

  ngOnInit() {
    this.loadState = this.screen.readOnce(
      () => forkJoin([this.guestPortalDatasource.getOnce(), this.wiredNetworkDatasource.getOnceRecent()]),
      ([portal, { metaData }]) => this.show(portal.getGuestPortalSettings(), metaData),
    );
  }

  /**
   * The RADIUS settings. Each editor uses only one of these fields: `radiusForm` for the portal's own servers, or
   * `radiusProfile` for a profile of the site.
   */
  protected radiusForm?: RadiusServersForm;
  protected radiusProfile?: FormControl<RadiusProfile | null>;
  protected radiusProfileItems: FormItemDef<RadiusProfile>[] = [];
  // not in the component of the fields, which is destroyed while hidden: an invalid value must stay visible
  protected readonly morePrimaryRadiusParameters = signal(false);
  protected readonly moreSecondaryRadiusParameters = signal(false);
  protected readonly maxNasIdentifierLength = RadiusServer.RADIUS_SERVER_NAS_IDENTIFIER_MAX_LENGTH;

  /** Creates the form for the RADIUS settings, and returns its controls. */
  protected abstract createAuthentication(
    settings: ExternalPortalSettings,
    networks: WiredNetworkMetaData,
  ): Record<string, AbstractControl>;
  protected abstract setAuthenticationNeeded(isNeeded: boolean): void;
  protected abstract writeAuthentication(settings: ExternalPortalSettings): void;

  protected get guestPortalSettings() {
    return this.captivePortalService.getGuestPortalSettings();
  }

  protected isExternal() {
    return this.controls?.guestPortalType.value === EXTERNAL.getApiId();
  }

  protected canShowAuthenticationSection() {
    return this.controls?.guestPortalUserAccessMode.value === USER_AUTHENTICATION;
  }

  protected isValid() {
    return !!this.form?.valid;
  }

  protected may(permission: ApiSitePermission) {
    return this.permissionsService.has(permission);
  }

  protected getErrorStr({ errors }: AbstractControl) {
    return CustomValidators.getErrorStr(errors);
  }

  protected getTypeLabel() {
    return GuestPortalTypeEnum.fromId(this.controls?.guestPortalType.value)?.getStr() ?? '';
  }

  protected openPart(part: string) {
    if (this.may(ApiSitePermission.GuestPortalSettingsUpdateInternalPageSettings)) this.goTo(part);
  }

  protected getNasDescriptiveLabel(): string | null {
    return null;
  }

  protected modifyNasIpSettings() {}

  private show(stored: GuestPortalSettings, networks: WiredNetworkMetaData) {
    const types = this.capabilities.isExtendedCaptivePortalSupported
      ? GuestPortalTypeEnum.members
      : [INTERNAL_ACKNOWLEDGED];
    const type = types.find(one => one === stored.guestPortalType) ?? INTERNAL_ACKNOWLEDGED;
    const settings = this.captivePortalService.setGuestPortalSettings(stored, type);
    const { externalPageSettings: external } = settings;
    this.guestPortalTypeOptions = types.map(one => ({ id: one.getApiId() as string, value: one.getStr() }));
    this.initUserAccessModeItems(external, networks);
    const controls = (this.controls = this.createControls(settings));
    const form = (this.form = new FormGroup<Record<string, AbstractControl>>({
      ...controls,
      ...this.createAuthentication(external, networks),
    }));
    this.evaluateValidation();
    this.captivePortalService.isValid = form.valid;
    merge(controls.guestPortalType.valueChanges, controls.guestPortalUserAccessMode.valueChanges)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.evaluateValidation());
    form.statusChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      this.write(settings);
      this.captivePortalService.isValid = form.valid;
    });
  }

  private createControls({ guestPortalType, externalPageSettings }: GuestPortalSettings) {
    const { isAuthenticationRequired, serverUrl, redirectUrl, socialLogins, whitelistedDomains } = externalPageSettings;
    const control = <T>(value: T, validators: ValidatorFn[] = []) =>
      new FormControl(value, { nonNullable: true, validators });
    return {
      guestPortalType: control(guestPortalType?.getApiId() as string, [Validators.required]),
      guestPortalUserAccessMode: control(
        GuestPortalUserAccessModeEnum.fromIsAuthenticationRequiredValue(isAuthenticationRequired),
      ),
      // a separate field for each access mode, so that no URL is lost when the user switches between the modes
      serverUrlUserAuthenticated: control(serverUrl),
      serverUrlGuestPortalAck: control(serverUrl.startsWith(HTTP) ? serverUrl : HTTP),
      redirectUrl: control(redirectUrl),
      socialLogins: control(socialLogins),
      whitelistedDomains: control(whitelistedDomains),
    };
  }

  private write(settings: GuestPortalSettings) {
    const { externalPageSettings: external } = settings;
    const {
      guestPortalType,
      serverUrlUserAuthenticated,
      serverUrlGuestPortalAck,
      redirectUrl,
      socialLogins,
      whitelistedDomains,
    } = this.controls!;
    const isAuthenticationRequired = this.canShowAuthenticationSection();
    settings.guestPortalType = GuestPortalTypeEnum.fromId(guestPortalType.value);
    Object.assign(external, {
      isAuthenticationRequired,
      serverUrl: (isAuthenticationRequired ? serverUrlUserAuthenticated : serverUrlGuestPortalAck).value,
      redirectUrl: redirectUrl.value,
      socialLogins: socialLogins.value,
      whitelistedDomains: whitelistedDomains.value,
    });
    this.writeAuthentication(external);
  }

  /** Validates only visible fields. */
  private evaluateValidation() {
    const { serverUrlUserAuthenticated, serverUrlGuestPortalAck, redirectUrl } = this.controls!;
    const [isExternal, hasAuthentication] = [this.isExternal(), this.canShowAuthenticationSection()];
    const { validateBasicCharsetControl, maxSize, validateUrl, validateHttpOnlyUrl } = CustomValidators;
    const serverRules = [Validators.required, validateBasicCharsetControl, maxSize(this.maxServerUrlLength)];
    setValidation(serverUrlUserAuthenticated, isExternal && hasAuthentication ? [...serverRules, validateUrl] : []);
    setValidation(
      serverUrlGuestPortalAck,
      isExternal && !hasAuthentication ? [...serverRules, validateHttpOnlyUrl] : [],
    );
    setValidation(
      redirectUrl,
      isExternal ? [validateBasicCharsetControl, maxSize(this.maxRedirectUrlLength), validateUrl] : [],
    );
    this.setAuthenticationNeeded(isExternal && hasAuthentication);
  }

  private initUserAccessModeItems(
    { canDisableAuthentication }: ExternalPortalSettings,
    { guestWiredNetwork }: WiredNetworkMetaData,
  ) {
    const items = [USER_AUTHENTICATION, GUEST_PORTAL_ACKNOWLEDGEMENT].map(value => ({
      value,
      id: String(value.getId()),
      label: value.getStr(),
      disabled: false,
    }));
    items[1].disabled = !canDisableAuthentication;
    this.guestPortalUserAccessModeOptions = items;
    this.acknowledgmentAuthenticationIncompatibleBanner =
      canDisableAuthentication || !guestWiredNetwork
        ? undefined
        : {
            testId: 'network-wired-incompatible-acknowledgment-authentication-banner',
            text: {
              textTemplate:
                'wired-network-common.banner-external-captive-portal-incompatible-acknowledgment-authentication',
              replace: { networkName: { text: guestWiredNetwork.getName(), isEntityName: true } },
            },
          };
  }

  private findDomainError(control: AbstractControl<string>) {
    const { socialLoginDomainsMap } = this.guestPortalSettings?.externalPageSettings ?? {};
    const { DUPLICATE_DOMAIN_NAME, OVERLAP_DOMAIN_NAME } = CustomValidators.Errors;
    const { socialLogins, whitelistedDomains } = this.controls!;
    if (!control.value) return null;
    const isOfSocialLogin = () =>
      socialLogins.value.some(login => socialLoginDomainsMap?.get(login.getApiId() as string)?.includes(control.value));
    return (
      CustomValidators.validateDomainName(control) ??
      errorIf(whitelistedDomains.value.includes(control.value), DUPLICATE_DOMAIN_NAME) ??
      errorIf(isOfSocialLogin(), OVERLAP_DOMAIN_NAME)
    );
  }
}
