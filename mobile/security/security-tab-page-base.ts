import { Directive, inject } from '@angular/core';
import { ReadOptions, RestDatasource } from '@common/backend/rest.datasource';
import { ReplacePipe } from '@common/core/replace.pipe';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import { Policy } from '@common/policies/policy';
import { SecurityThreatConfigurationDatasource } from '@common/security/security-threat-configuration.datasource';
import { SecurityThreatEvent } from '@common/security/security-threat-event';
import { SecurityThreatEventsDatasource } from '@common/security/security-threat-events.datasource';
import { SecurityThreatExceptionsDatasource } from '@common/security/security-threat-exceptions.datasource';
import { ThreatException } from '@common/security/threat-exception';
import { NavController } from '@ionic/angular/nav-controller';
import { NavigationTab } from '@mobile/blocks/navigation-tabs.component';
import { allOf, injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { TranslateService } from '@ngx-translate/core';

export enum SecurityTabEnum {
  THREATS = 'threats',
  THREAT_EXCEPTIONS = 'threat-exceptions',
  FIREWALL = 'firewall',
}

/**
 * Base class of the tabs for threats, exceptions and firewall policies. The lists are undefined until they are loaded.
 */
@Directive()
export abstract class SecurityTabPageBase {
  private readonly securityThreatEventsDatasource = inject(SecurityThreatEventsDatasource);
  private readonly securityThreatExceptionsDatasource = inject(SecurityThreatExceptionsDatasource);
  private readonly securityThreatConfigurationDatasource = inject(SecurityThreatConfigurationDatasource);
  private readonly policiesDatasource = inject(PoliciesDatasource);
  private readonly translateService = inject(TranslateService);
  protected readonly navController = inject(NavController);
  protected readonly sitePath = injectSitePath();
  private readonly replacePipe = new ReplacePipe();

  protected abstract readonly titleKey: string;

  protected topNavigationTabs: NavigationTab[] = [];
  protected threatList?: SecurityThreatEvent[];
  protected threatExceptionList?: ThreatException[];
  protected filteredFirewallPolicies?: Policy[];
  protected isThreatDetectionEnabled?: boolean;
  private readonly screen = injectScreenVisibility();
  protected readonly loadState = allOf(
    this.poll(this.securityThreatEventsDatasource, threats => (this.threatList = threats.getSortedEntities())),
    this.poll(
      this.securityThreatExceptionsDatasource,
      exceptions => (this.threatExceptionList = exceptions.getSortedEntities()),
    ),
    this.poll(this.policiesDatasource, policies => (this.filteredFirewallPolicies = policies.getFilteredEntities()), {
      params: { effectiveFirewallPolicies: true },
    }),
    this.poll(
      this.securityThreatConfigurationDatasource,
      ({ securityThreatConfiguration }) =>
        (this.isThreatDetectionEnabled = securityThreatConfiguration.isThreatDetectionEnabled),
    ),
  );
  private options?: {
    headerTitleKey: string;
    backButtonDefaultHref: string;
    hasAlertsButton: boolean;
    moreMenuOptions: object;
  };

  /** The options of the header. Always returns the same object, so that the header isn't rendered again. */
  protected get headerOptions() {
    return (this.options ??= {
      headerTitleKey: this.titleKey,
      backButtonDefaultHref: `${this.sitePath}/home`,
      hasAlertsButton: true,
      moreMenuOptions: {
        canShowOptions: true,
        menuItems: [
          {
            id: 'threat-management-menu-entry',
            label: this.translateService.instant('security.threat-management.label-threat-management') as string,
            route: `${this.sitePath}/security/threat-management`,
          },
        ],
      },
    });
  }

  private poll<T>(source: RestDatasource<T>, handle: (reply: T) => void, options?: ReadOptions) {
    const handleAndUpdateTabs = (reply: T) => {
      handle(reply);
      this.updateTabs();
    };
    return this.screen.read(source, handleAndUpdateTabs, options);
  }

  private updateTabs() {
    const { isThreatDetectionEnabled: isEnabled, threatList, threatExceptionList, filteredFirewallPolicies } = this;
    if (isEnabled === undefined) return;
    const tab = (
      id: SecurityTabEnum,
      name: string,
      iconClass: string,
      page: string,
      list?: unknown[],
    ): NavigationTab => ({
      id,
      name: `security.${name}.title`,
      iconClass,
      route: `${this.sitePath}/tabs/security/${page}`,
      text: list
        ? this.replacePipe.transform(this.translateService.instant('security.label-top-navigation-count') as string, {
            count: list.length,
          })
        : '',
    });
    const tabs = [
      tab(SecurityTabEnum.THREATS, 'threats', 'qv-threat', 'threat-list', isEnabled ? threatList : undefined),
      ...(isEnabled
        ? [
            tab(
              SecurityTabEnum.THREAT_EXCEPTIONS,
              'threat-exceptions',
              'qv-threat-exception',
              'threat-exceptions-list',
              threatExceptionList,
            ),
          ]
        : []),
      tab(SecurityTabEnum.FIREWALL, 'firewall', 'qv-firewall', 'firewall', filteredFirewallPolicies),
    ];
    // replace the tabs only if they have changed, so that polling doesn't redraw them
    if (JSON.stringify(tabs) !== JSON.stringify(this.topNavigationTabs)) this.topNavigationTabs = tabs;
  }
}
