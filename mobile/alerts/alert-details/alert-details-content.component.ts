import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { Alert } from '@common/alerts/alert';
import { AlertFormatterService } from '@common/alerts/alert-formatter.service';
import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { AlertViewKindEnum } from '@common/alerts/alert-view-kind-enum';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { ReplacePipe } from '@common/core/replace.pipe';
import { YorbTakeover } from '@common/sites/yorb-takeover';
import { ApiSitePermission } from '@common/wire/access';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { TextWithLinksComponent } from '@mobile/blocks/text-with-links.component';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { AppUpdateService } from '@mobile/shell/app-update.service';
import { injectPermission } from '@mobile/site/inject-permission';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { AlertInformationComponent } from './alert-information.component';
import { AlertSoftwareUpdateComponent } from './alert-software-update.component';

const MINIMUM_POWER = 'minimumInputPowerInWatts';

/**
 * Explains an alert, its possible causes and its solutions. The first solution is on top, because users may read this
 * while they work on the device.
 */
@Component({
  selector: 'app-alert-details-content',
  imports: [AlertInformationComponent, AlertSoftwareUpdateComponent, IonButton, TextWithLinksComponent, TranslatePipe],
  templateUrl: './alert-details-content.component.html',
  styleUrl: './alert-details-content.component.scss',
})
export class AlertDetailsContentComponent {
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly permissionsService = inject(PermissionsService);
  protected readonly canConfirmUplink = injectPermission(ApiSitePermission.InventoryExecuteSetUplinkConnectionType);
  protected readonly canConfirmTopology = injectPermission(ApiSitePermission.DeviceStacksUpdateAll);
  private readonly alertFormatter = inject(AlertFormatterService);
  private readonly translateService = inject(TranslateService);
  private readonly pluralService = inject(PluralService);
  private readonly navController = inject(NavController);
  private readonly phoneBrowser = inject(PhoneBrowser);
  protected readonly appUpdateService = inject(AppUpdateService);
  private readonly replacePipe = new ReplacePipe();
  private readonly language = toSignal(this.translateService.onLangChange);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  readonly alert = input.required<Alert>();
  /** The request of an organisation to manage the site. Undefined until it has loaded. */
  readonly takeover = input<YorbTakeover>();

  readonly acknowledgedStackTopology = output<Alert>();
  readonly confirmChangeOfUplinkType = output<Alert>();
  /** Emits true to accept the request, false to deny it. */
  readonly confirmSiteTakeover = output<boolean>();

  protected readonly AlertTypeEnum = AlertTypeEnum;
  protected readonly replaceLinks = computed(() => [
    {
      id: 'linkReplace',
      text: this.translate('alert-details.link-replace') as string,
      onclick: (path: string) => void this.navController.navigateForward(path),
    },
  ]);

  protected readonly description = computed(() => {
    const { type } = this.alert();
    // a software update is described in its own section. The description of a takeover request contains the name of the
    // organisation, so it is empty until this name has loaded.
    if (
      type === AlertTypeEnum.NEW_SOFTWARE_AVAILABLE ||
      (type === AlertTypeEnum.YORB_TAKEOVER_REQUEST && !this.takeover())
    )
      return '';
    const { yorbName, yorbUserName } = this.takeover() ?? {};
    this.language();
    return this.alertFormatter.getDescription(this.alert(), { yorbName, yorbUserName });
  });
  protected readonly causes = computed(() => this.getTexts(this.alert().causes));
  protected readonly solutions = computed(() => (this.alert().isActive ? this.getSolutions() : []));
  protected readonly isAppUpdate = computed(() => this.alert().type?.getView() === AlertViewKindEnum.appUpdate);
  protected readonly isPowerFault = computed(() =>
    [this.alert().type, this.alert().category].includes(AlertTypeEnum.POE_PSE_FAULT),
  );

  /**
   * Returns the URL of the wizard that replaces the gateway. Undefined if the alert is about another device, or if the
   * user may not replace the gateway.
   */
  protected getReplacePath() {
    const { type } = this.alert();
    const deviceId = this.alert().getFirstDeviceId();
    const isGateway = !!deviceId && deviceId === this.capabilitiesService.configuredGatewayDeviceId;
    const isOffered =
      isGateway &&
      !!type?.getAdditionalSolution() &&
      this.permissionsService.has(ApiSitePermission.ReplaceDeviceExecuteAll);
    return isOffered ? sitePath(this.siteId, 'inventory', 'replace-gateway', deviceId) : undefined;
  }

  protected getHeading(key: string, count: number) {
    return selectPlural(this.pluralService.createPluralMapping(key), count);
  }

  protected openPage(addressKey: string) {
    this.phoneBrowser.open(this.translate(addressKey) as string);
  }

  private getSolutions() {
    const { solutions, minimumInputPowerInWatts } = this.alert();
    return this.replacePipe.transform(
      // if the required power is unknown, omit the solutions that mention it
      this.getTexts(solutions).filter(text => minimumInputPowerInWatts || !text.includes(MINIMUM_POWER)),
      {
        [MINIMUM_POWER]: minimumInputPowerInWatts?.getFormattedStr().replace(' ', '\u00a0'),
        meltroviVantrelDomain: this.translate('domain-name'),
      },
    );
  }

  private getTexts(key: string): string[] {
    return key ? [this.translate(key)].flat() : [];
  }

  private translate(key: string): string | string[] {
    this.language();
    return this.translateService.instant(key);
  }
}
