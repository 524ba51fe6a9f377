import { Component, inject } from '@angular/core';
import { SelectedDomainService } from '@common/backend/selected-entities';
import type { Policy } from '@common/policies/policy';
import { UpdateRequiredComponent } from '@mobile/blocks/update-required.component';
import { PoliciesRoutePathEnum } from '@mobile/site/route-paths';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { PolicyListContentComponent } from '../policy-list/policy-list-content.component';
import { PolicyListPageBase } from '../policy-list/policy-list-page-base';
import { domainPath } from './domain-policies';

/** The policies of a domain. They are created together with the connections of the domain, and can't be reordered. */
@Component({
  selector: 'app-domain-policy-list',
  imports: [PAGE_PARTS, PolicyListContentComponent, UpdateRequiredComponent],
  template: `
    <header id="policy-list-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="policy-list-page-content">
      @if (!container) {
        <app-pending-state [loadState]="loadState" />
      } @else if (container.isApiVersionIncompatible) {
        <app-update-required />
      } @else {
        <app-policy-list-content [rows]="rows" (editPolicy)="editPolicy($event)" />
      }
    </ion-content>
  `,
})
export class DomainPolicyListPage extends PolicyListPageBase {
  private readonly selectedDomainService = inject(SelectedDomainService);

  protected readonly headerOptions = {
    headerTitleKey: 'policies.title',
    backButtonDefaultHref: domainPath(this.selectedDomainService, 'home'),
  };

  protected editPolicy({ id }: Policy) {
    void this.navController.navigateForward([
      domainPath(this.selectedDomainService, 'policies'),
      PoliciesRoutePathEnum.DETAILS,
      id,
    ]);
  }
}
