import { Component } from '@angular/core';

import { APP_PERMISSIONS, HelpFrameComponent } from './help-frame.component';

// Help pages that consist only of texts.

@Component({
  selector: 'app-help-welcome',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-welcome" />',
})
export class HelpWelcomePage {}

@Component({
  selector: 'app-help-login',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-login" />',
})
export class HelpLoginPage {}

@Component({
  selector: 'app-help-create-account',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-create-account" />',
})
export class HelpCreateAccountPage {}

@Component({
  selector: 'app-help-registration-failed',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-registration-failed" />',
})
export class HelpRegistrationFailedPage {}

@Component({
  selector: 'app-help-getting-ready',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-getting-ready" />',
})
export class HelpGettingReadyPage {}

@Component({
  selector: 'app-help-create-network',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-create-network" />',
})
export class HelpCreateNetworkPage {}

@Component({
  selector: 'app-help-location',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-location" />',
})
export class HelpLocationPage {}

@Component({
  selector: 'app-help-app-permissions',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-app-permissions" />',
})
export class HelpAppPermissionsPage {}

@Component({
  selector: 'app-help-bluetooth',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-bluetooth" [linkPages]="links" />',
})
export class HelpBluetoothPage {
  protected readonly links = APP_PERMISSIONS;
}

@Component({
  selector: 'app-help-add-devices-manual',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-add-devices-manual-camera" [linkPages]="links" />',
})
export class HelpAddDevicesManualPage {
  protected readonly links = APP_PERMISSIONS;
}
