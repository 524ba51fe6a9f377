import { Component } from '@angular/core';
import { HelpLinkPage } from '@mobile/blocks/collapsible-help.component';

import { HelpFrameComponent, LIGHTS } from '../help-frame.component';

const PPPOE = { route: '/help/help-topology', state: { initialIndexSection: 3 } };

@Component({
  selector: 'app-help-troubleshooting',
  imports: [HelpFrameComponent],
  template: '<app-help-frame name="help-troubleshooting" textKey="help-getting-started" [linkPages]="links" />',
})
export class HelpTroubleshootingPage {
  protected readonly links: HelpLinkPage[] = [
    { id: 0, route: LIGHTS },
    { id: 1, ...PPPOE },
    { id: 2, route: LIGHTS },
    { id: 3, route: LIGHTS },
    { id: 4, ...PPPOE },
    { id: 5, route: LIGHTS },
  ];
}
