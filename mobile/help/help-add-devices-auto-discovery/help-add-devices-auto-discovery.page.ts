import { Component, inject } from '@angular/core';
import { BleService } from '@mobile/shell/ble.service';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { TranslateService } from '@ngx-translate/core';

import { HelpFrameComponent, LIGHTS } from '../help-frame.component';

const NAME = 'help-add-devices-auto-discovery';

/** Explains why discovered devices can't be added. Shows only the problems that the discovered devices have. */
@Component({
  selector: 'app-help-add-devices-auto-discovery',
  imports: [HelpFrameComponent],
  template: '<app-help-frame [name]="name" [hiddenSections]="hiddenSections" [linkPages]="links" />',
})
export class HelpAddDevicesAutoDiscoveryPage {
  private readonly problems = new Set([
    ...(injectNavigationState<{ ids: string[] }>().ids ?? []),
    ...[...inject(BleService).detectedDevicesWithIssues.keys()].map(state => String(state.getId())),
  ]);
  private readonly sections: { _id: string; links?: string[] }[] = inject(TranslateService).instant(`${NAME}.sections`);

  protected readonly name = NAME;
  protected readonly hiddenSections = this.sections.flatMap(({ _id }, index) =>
    this.problems.has(_id) ? [] : [index],
  );
  protected readonly links = this.sections.filter(({ links }) => links).map((_, id) => ({ id, route: LIGHTS }));
}
