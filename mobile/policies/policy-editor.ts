import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateFn, RouterStateSnapshot } from '@angular/router';
import { EntityDetailsGuard } from '@common/backend/entity-details.guard';
import { SelectedPolicyService } from '@common/backend/selected-entities';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import type { Policy } from '@common/policies/policy';
import type { PolicyContainer } from '@common/policies/policy-container';
import { redirectIfFinished } from '@mobile/site/guards/wizard.guards';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { sharedByPages } from '@mobile/site/shared-by-pages';
import { SiteInjectorHolder } from '@mobile/site/site-injector-holder';
import { map } from 'rxjs';

import type { PolicyEditForm } from './policy-edit-form';

/** Manages the form of a policy. The pages of the policy, or the steps of creating it, share this form. */
@Injectable()
export class PolicyFormEditService extends PageFormEditionService<PolicyEditForm> {}

/** Guard that selects the policy in the URL, and keeps it up to date while its pages are open. */
@Injectable()
export class PolicySelectedGuard extends EntityDetailsGuard<Policy, PolicyContainer> {
  protected readonly datasource = inject(PoliciesDatasource);
  protected readonly selectedEntityService =
    inject<SelectedPolicyService<Policy, PolicyContainer>>(SelectedPolicyService);
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);

  override canActivate(route: ActivatedRouteSnapshot, state: RouterStateSnapshot) {
    return super
      .canActivate(route, state)
      .pipe(map(isFound => isFound === true || this.siteInjectorHolder.denyNavigation()));
  }
}

/** Services shared by the pages of a stored, a suggested or a new policy. Add them to the `providers` of each page. */
export const POLICY_EDITOR = sharedByPages(
  DependenciesService,
  EditionStateService,
  PolicyFormEditService,
  PolicySelectedGuard,
  SelectedPolicyService,
);

export const policySelectedGuard: CanActivateFn = (route, state) =>
  POLICY_EDITOR.getInjector(route).get(PolicySelectedGuard).canActivate(route, state);

/**
 * Guard for the steps of creating a policy. Redirects to the list of policies if the user goes back to a step after the
 * policy has been sent.
 */
export const policyNotCreatedGuard = redirectIfFinished(
  route => {
    const edition = POLICY_EDITOR.getInjector(route).get(PolicyFormEditService);
    return edition.isInitialized && !edition.editionStatus().isSaving;
  },
  () => injectSitePath('tabs', 'policies'),
);
