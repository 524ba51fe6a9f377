import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { PortalManagerDatasource } from '@common/backend/portal-manager.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { MobileConnectivityService } from '@mobile/shell/mobile-connectivity.service';
import { MobileDeviceService } from '@mobile/shell/mobile-device.service';
import { Subject } from 'rxjs';

import { SoftwareCompatibilityGuard } from './software-compatibility.guard';

it('the compatibility check runs once, and repeated navigations get the same result', async () => {
  const answer = new Subject<{ isApiSupported: boolean }>();
  const getPortalManagerVersion = vi.fn(() => answer);
  const navigateRoot = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: PortalManagerDatasource, useValue: { getPortalManagerVersion } },
      { provide: MobileConnectivityService, useValue: { isOffline: () => false } },
      { provide: MobileDeviceService, useValue: { createMobileDevice: async () => ({}) } },
      { provide: Router, useValue: { lastSuccessfulNavigation: () => ({}) } },
      { provide: NavController, useValue: { navigateRoot } },
    ],
  });
  const guard = TestBed.inject(SoftwareCompatibilityGuard);
  const open = () => guard.canActivateChild(undefined!, { url: '/site-list' });
  const verdicts = Promise.all([open(), open()]);
  await vi.waitFor(() => expect(getPortalManagerVersion).toHaveBeenCalled());
  answer.next({ isApiSupported: false });
  expect([...(await verdicts), await open()]).toEqual([false, false, false]);
  expect(getPortalManagerVersion).toHaveBeenCalledOnce();
  expect(navigateRoot).toHaveBeenCalledWith('/incompatible-software');
});
