import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { InventoryService } from '@mobile/site/inventory.service';
import { SiteInjectorHolder } from '@mobile/site/site-injector-holder';

/** Redirects to the device list if the stack no longer exists: it can be dissolved while one of its pages is open. */
export const stackExists: CanActivateFn = ({ paramMap }) => {
  const stacks = inject(SiteInjectorHolder).injector.get(InventoryService).getDeviceStackContainer();
  if (stacks?.findStack(paramMap.get('id') ?? '')) return true;
  void inject(NavController).navigateBack(injectSitePath('tabs', 'inventory', 'device-list'));
  return false;
};
