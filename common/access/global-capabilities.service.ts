import { inject, Injectable } from '@angular/core';
import { SecurityService } from '@common/backend/security.service';
import { ApiGlobalCapability } from '@common/wire/access';

import { CapabilitiesServiceBase } from './capabilities-service-base';
import { GlobalCapabilities, GlobalCapabilitiesDatasource } from './capabilities.datasource';

/** Features that the service offers to the signed-in user, independent of the site. */
@Injectable({ providedIn: 'root' })
export class GlobalCapabilitiesService extends CapabilitiesServiceBase<GlobalCapabilities> {
  private readonly securityService = inject(SecurityService);
  private readonly globalCapabilitiesDatasource = inject(GlobalCapabilitiesDatasource);

  get isOnlineHelpSupported() {
    return this.hasCapability(ApiGlobalCapability.OnlineHelp);
  }

  get isSingleCustomerDomainsSupported() {
    return this.hasCapability(ApiGlobalCapability.SingleCustomerYorb);
  }

  protected watchSubject() {
    return this.securityService.isLoggedInObservable();
  }

  protected read() {
    return this.globalCapabilitiesDatasource.getOnce({ isBackground: true });
  }
}
