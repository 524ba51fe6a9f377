import { inject } from '@angular/core';
import type { ActivatedRouteSnapshot } from '@angular/router';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { AccountLocationServiceDatasource, LocationServiceDatasource } from '@common/sites/location-service.datasource';
import { SiteLocationChangeService } from '@common/sites/site-location-change.service';
import { redirectIfNotStarted, redirectIfFinished } from '@mobile/site/guards/wizard.guards';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { sharedByPages } from '@mobile/site/shared-by-pages';

import { CreateSiteService } from '../create-site/create-site.service';
import { ExtendNetworkService } from '../extend-network/extend-network.service';
import { ReplaceDeviceStepService, ReplaceGatewayStepService } from '../replace-device/replace-device-step.service';
import { MobileStepBaseService } from './mobile-step-base.service';
import { OpenWizard } from './open-wizard';

/**
 * The services that the pages of a wizard share. Pages that several wizards use inject `MobileStepBaseService`, which
 * provides the step service of the open wizard.
 */
export const WIZARD = sharedByPages(
  CreateSiteService,
  DependenciesService,
  EditionStateService,
  ExtendNetworkService,
  OpenWizard,
  PageFormEditionService,
  ReplaceDeviceStepService,
  ReplaceGatewayStepService,
  SiteLocationChangeService,
  { provide: LocationServiceDatasource, useExisting: AccountLocationServiceDatasource },
  { provide: MobileStepBaseService, useFactory: () => inject(OpenWizard).steps },
);

export const isWizardOpen = (route: ActivatedRouteSnapshot) => !!WIZARD.getInjector(route).get(OpenWizard).steps;
export const wizardStartedGuard = redirectIfNotStarted(isWizardOpen);
/** Guard for the wizards within a site. If "Back" leads into a finished wizard, redirects to the device list. */
export const wizardNotFinishedGuard = redirectIfFinished(isWizardOpen, () =>
  injectSitePath('tabs', 'inventory', 'device-list'),
);
