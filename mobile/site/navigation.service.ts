import { inject, Injectable } from '@angular/core';
import { SelectedDomainService, SelectedSiteService } from '@common/backend/selected-entities';
import { Logger } from '@common/core/logger';
import { EventAttributeKeyEnum } from '@common/health/event-attribute-key-enum';
import { EventCategoryEnum } from '@common/health/event-category-enum';
import { HealthEntityKindEnum } from '@common/health/health-entity-kind-enum';
import { NavController } from '@ionic/angular/nav-controller';
import { NavigationOrigin } from '@mobile/app/paths';

import {
  NetworksRoutePathEnum,
  PoliciesRoutePathEnum,
  PolicyDetailsRoutePathEnum,
  SchedulesRoutePathEnum,
  ScheduleStepRoutePathEnum,
} from './route-paths';

export enum NavigationEntityKind {
  CLIENT = 'client',
  NETWORK = 'network',
  WAN = 'wan',
  DEVICE = 'device',
  STACK = 'stack',
  SITE = 'site',
  POLICY = 'policy',
  SCHEDULE = 'schedule',
  DOMAIN = 'domain',
  ALERTS = 'alerts',
}

interface EventAttribute {
  getKey(): EventAttributeKeyEnum;
  getId(): string;
}

const KINDS_OF_EVENTS = new Map([
  [EventCategoryEnum.CLIENT, NavigationEntityKind.CLIENT],
  [EventCategoryEnum.NETWORK, NavigationEntityKind.NETWORK],
  [EventCategoryEnum.WAN, NavigationEntityKind.WAN],
  [EventCategoryEnum.DEVICE, NavigationEntityKind.DEVICE],
  [EventCategoryEnum.POLICY, NavigationEntityKind.POLICY],
  [EventCategoryEnum.SCHEDULE, NavigationEntityKind.SCHEDULE],
]);

const KINDS_OF_CONDITIONS = new Map([
  [HealthEntityKindEnum.CLIENT, NavigationEntityKind.CLIENT],
  [HealthEntityKindEnum.NETWORK, NavigationEntityKind.NETWORK],
  [HealthEntityKindEnum.LAN, NavigationEntityKind.NETWORK],
  [HealthEntityKindEnum.WAN, NavigationEntityKind.WAN],
  [HealthEntityKindEnum.DEVICE, NavigationEntityKind.DEVICE],
]);

const KINDS_OF_ATTRIBUTES = new Map([
  [EventAttributeKeyEnum.CLIENT, NavigationEntityKind.CLIENT],
  [EventAttributeKeyEnum.NETWORK, NavigationEntityKind.NETWORK],
  [EventAttributeKeyEnum.DEVICE, NavigationEntityKind.DEVICE],
  [EventAttributeKeyEnum.PORT, NavigationEntityKind.DEVICE],
  [EventAttributeKeyEnum.TRUNK, NavigationEntityKind.DEVICE],
  [EventAttributeKeyEnum.NAME, NavigationEntityKind.SITE],
  [EventAttributeKeyEnum.DOMAIN, NavigationEntityKind.DOMAIN],
]);

const OUTSIDE_OF_SITES = [NavigationEntityKind.SITE, NavigationEntityKind.DOMAIN];

/** Opens the pages of entities, such as clients and devices, in the selected site or domain. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly navController = inject(NavController);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly selectedDomainService = inject(SelectedDomainService);
  protected readonly logger = inject(Logger);

  get siteId() {
    return this.selectedSiteService.getSelectedId();
  }

  get domainId() {
    return this.selectedDomainService.getSelectedId();
  }

  navigateToEntity(kind: NavigationEntityKind, id: string) {
    switch (kind) {
      case NavigationEntityKind.CLIENT:
        return this.navigateToClientOverview(id);
      case NavigationEntityKind.NETWORK:
        return this.navigateToNetworkOverview(id);
      case NavigationEntityKind.WAN:
        return this.navigateToNetworkWanOverview(id);
      case NavigationEntityKind.DEVICE:
      case NavigationEntityKind.STACK:
        return this.navigateToInventoryDetails(id);
      case NavigationEntityKind.SITE:
        return this.navigateToSite(id);
      case NavigationEntityKind.POLICY:
        return this.navigateToPolicyDetails(id);
      case NavigationEntityKind.SCHEDULE:
        return this.navigateToScheduleDetails(id);
      case NavigationEntityKind.DOMAIN:
        return this.navigateToDomain(id);
      case NavigationEntityKind.ALERTS:
        return this.navigateToAlerts();
    }
  }

  /** Sites and domains always have a page. All other entities have one only while a site is selected. */
  hasEntityScreen(kind: NavigationEntityKind, id: string) {
    return !!id && (!!this.siteId || OUTSIDE_OF_SITES.includes(kind));
  }

  hasEventEntityScreen(category: EventCategoryEnum, id: string) {
    const kind = KINDS_OF_EVENTS.get(category);
    return kind ? this.hasEntityScreen(kind, id) : category === EventCategoryEnum.SITE;
  }

  hasConditionEntityScreen(category: HealthEntityKindEnum, id: string) {
    const kind = KINDS_OF_CONDITIONS.get(category);
    return kind ? this.hasEntityScreen(kind, id) : category === HealthEntityKindEnum.SITE;
  }

  hasAttributeScreen(attribute: EventAttribute) {
    const kind = KINDS_OF_ATTRIBUTES.get(attribute.getKey());
    return kind ? this.hasEntityScreen(kind, attribute.getId()) : attribute.getKey() === EventAttributeKeyEnum.SITE;
  }

  navigateToEventEntity(category: EventCategoryEnum, id: string) {
    const kind = KINDS_OF_EVENTS.get(category);
    if (kind) this.navigateToEntity(kind, id);
    else if (category === EventCategoryEnum.SITE) this.navigateToSiteHome();
    else this.logger.debug(`Unsupported event category ${category.toString()}`);
  }

  navigateToConditionEntity(category: HealthEntityKindEnum, id: string) {
    const kind = KINDS_OF_CONDITIONS.get(category);
    if (kind) this.navigateToEntity(kind, id);
    else if (category === HealthEntityKindEnum.SITE) this.navigateToSiteHome();
    else this.logger.debug(`Unsupported condition category ${category}`);
  }

  navigateToEventAttributeEntity(attribute: EventAttribute) {
    const kind = KINDS_OF_ATTRIBUTES.get(attribute.getKey());
    if (kind) this.navigateToEntity(kind, attribute.getId());
    else if (attribute.getKey() === EventAttributeKeyEnum.SITE) this.navigateToSiteHome();
  }

  navigateToClientOverview(clientId: string) {
    this.fromSiteNavigateTo('clients', 'client-overview', clientId);
  }

  /** Does nothing here. `SiteNavigationService` overrides it, and looks up whether the network is wireless. */
  navigateToNetworkOverview(_networkId: string) {}

  navigateToNetworkWanOverview(wanId: string) {
    this.fromSiteNavigateTo('network', NetworksRoutePathEnum.WAN, wanId);
  }

  navigateToInventory(subPath: string) {
    this.fromSiteNavigateTo('inventory', ...subPath.split('/'));
  }

  /** Does nothing here. `SiteNavigationService` overrides it, and looks up whether the ID belongs to a stack. */
  navigateToInventoryDetails(_deviceOrStackId: string) {}

  navigateToAlertDetails(alertId: string) {
    this.fromSiteNavigateTo('alert-details', alertId);
  }

  navigateToSiteHome() {
    this.fromSiteNavigateTo('home');
  }

  navigateToPolicyDetails(policyId: string) {
    this.fromSiteNavigateTo('policies', PoliciesRoutePathEnum.DETAILS, policyId, PolicyDetailsRoutePathEnum.DETAILS);
  }

  navigateToScheduleDetails(scheduleId: string) {
    this.fromSiteNavigateTo(
      'policies',
      PoliciesRoutePathEnum.SCHEDULES,
      SchedulesRoutePathEnum.DETAILS,
      scheduleId,
      ScheduleStepRoutePathEnum.IDENTIFICATION,
    );
  }

  navigateToDomain(domainId: string) {
    void this.root(NavigationOrigin.DOMAIN_LIST, domainId);
  }

  navigateToSite(siteId: string) {
    void this.root(NavigationOrigin.SITE, siteId);
  }

  navigateToAlerts() {
    if (this.siteId) this.fromSiteNavigateTo(NavigationOrigin.ALERTS_LIST);
    else void this.fromDomainNavigateTo(NavigationOrigin.ALERTS_LIST);
  }

  navigateToMultiSiteList(toDomains = false) {
    return this.root(toDomains ? NavigationOrigin.DOMAIN_LIST : NavigationOrigin.SITE_LIST);
  }

  getBaseRoute() {
    if (this.siteId) return `${NavigationOrigin.SITE}/${encodeURIComponent(this.siteId)}/`;
    return this.domainId ? `${NavigationOrigin.DOMAIN_LIST}/${encodeURIComponent(this.domainId)}/` : '';
  }

  fromSiteNavigateTo(...segments: string[]) {
    if (this.siteId) void this.forward(NavigationOrigin.SITE, this.siteId, ...segments);
  }

  async fromDomainNavigateTo(...segments: string[]) {
    if (this.domainId) await this.forward(NavigationOrigin.DOMAIN_LIST, this.domainId, ...segments);
  }

  private async forward(...segments: string[]) {
    await this.navController.navigateForward(['/', ...segments]);
  }

  private async root(...segments: string[]) {
    await this.navController.navigateRoot(['/', ...segments]);
  }
}
