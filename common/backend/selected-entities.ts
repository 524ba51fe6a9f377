import { inject, Injectable } from '@angular/core';
import { defaultTimeZone } from '@common/core/default-time-zone';
import { UserSiteRoleEnum } from '@common/core/user-site-role-enum';
import { Observable, Subject } from 'rxjs';

import { EntitySubscriberService, SelectableSite } from './entity-subscriber.service';
import {
  SelectableContainer,
  SelectableEntity,
  SelectedEntityService,
  SubscribedSelectedEntityService,
} from './selected-entity.service';

export interface SelectedSite extends SelectableSite {
  timezoneIana?: string;
  domainName?: string;
  getUserRoleOnSite?: () => UserSiteRoleEnum | undefined;
}

/** The site or domain to which the visible policies apply. */
export type PoliciesContext =
  { contextType: 'site'; sitesDomainName: string } | { contextType: 'sitesDomain'; domain: SelectableEntity };

@Injectable({ providedIn: 'root' })
export class SelectedSiteService<
  S extends SelectedSite = SelectedSite,
  C extends SelectableContainer<S> = SelectableContainer<S>,
> extends SubscribedSelectedEntityService<S, C> {
  readonly entityType = 'home.entity-type';
  protected readonly entitySubscriberService = inject(EntitySubscriberService);
  private readonly leaving = new Subject<void>();

  /** Emits just before the selected site changes, so that open screens can still save to the current site. */
  getLeavingObservable(): Observable<void> {
    return this.leaving.asObservable();
  }

  /** Sets the time zone before it selects the site, because screens format times as soon as the site is selected. */
  override setSelected(site: S | undefined) {
    if (this.getSelectedId() && this.getSelectedId() !== site?.id) this.leaving.next();
    defaultTimeZone.next(site?.timezoneIana);
    return super.setSelected(site);
  }

  override clear() {
    defaultTimeZone.next(undefined);
    super.clear();
  }

  getSiteTimezoneIana() {
    return this.getSelected()?.timezoneIana;
  }

  getUserRoleOnSite(): UserSiteRoleEnum {
    return this.getSelected()?.getUserRoleOnSite?.() ?? UserSiteRoleEnum.ADMINISTRATOR;
  }

  isUserAdministratorOnSite() {
    return this.getUserRoleOnSite() === UserSiteRoleEnum.ADMINISTRATOR;
  }

  getPoliciesContext(): PoliciesContext | undefined {
    const site = this.getSelected();
    return site && { contextType: 'site', sitesDomainName: site.domainName ?? '' };
  }
}

@Injectable({ providedIn: 'root' })
export class SelectedDomainService<
  D extends SelectableEntity = SelectableEntity,
  C extends SelectableContainer<D> = SelectableContainer<D>,
> extends SelectedEntityService<D, C> {
  readonly entityType = 'yorb.customers.customer.domains.domain.entity-type';

  getPoliciesContext(): PoliciesContext | undefined {
    const domain = this.getSelected();
    return domain && { contextType: 'sitesDomain', domain };
  }
}

@Injectable({ providedIn: 'root' })
export class SelectedYorbCustomerService extends SelectedEntityService<SelectableEntity> {
  readonly entityType = 'yorb.customers.customer.entity-type';
}

@Injectable({ providedIn: 'root' })
export class SelectedYorbService extends SelectedEntityService<SelectableEntity> {
  readonly entityType = 'yorb.entity-type';
}

@Injectable({ providedIn: 'root' })
export class SelectedSystemHealthEventService<
  E extends SelectableEntity = SelectableEntity,
  C extends SelectableContainer<E> = SelectableContainer<E>,
> extends SelectedEntityService<E, C> {
  readonly entityType = 'system-health.details.entity-type';
}

/** Each open policy has its own instance of this service. */
@Injectable()
export class SelectedPolicyService<
  E extends SelectableEntity = SelectableEntity,
  C extends SelectableContainer<E> = SelectableContainer<E>,
> extends SelectedEntityService<E, C> {
  readonly entityType = 'policies.details.entity-type';
}

/** Each open schedule has its own instance of this service. */
@Injectable()
export class SelectedScheduleService<
  E extends SelectableEntity = SelectableEntity,
  C extends SelectableContainer<E> = SelectableContainer<E>,
> extends SelectedEntityService<E, C> {
  readonly entityType = 'schedules.details.entity-type';
}

@Injectable({ providedIn: 'root' })
export class SelectedThreatService<
  E extends SelectableEntity = SelectableEntity,
  C extends SelectableContainer<E> = SelectableContainer<E>,
> extends SelectedEntityService<E, C> {
  readonly entityType = 'threats.details.entity-type';
}

@Injectable({ providedIn: 'root' })
export class SelectedThreatExceptionService<
  E extends SelectableEntity = SelectableEntity,
  C extends SelectableContainer<E> = SelectableContainer<E>,
> extends SelectedEntityService<E, C> {
  readonly entityType = 'threats-exception.details.entity-type';
}
