import { Component } from '@angular/core';
import { HelpLinkPage } from '@mobile/blocks/collapsible-help.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';

import { HelpFrameComponent, LIGHTS } from '../help-frame.component';

/** Explains how to connect a device. Hides the section about problems, which is part of the troubleshooting page. */
@Component({
  selector: 'app-help-topology',
  imports: [HelpFrameComponent],
  template:
    '<app-help-frame name="help-topology" textKey="help-getting-started" [initialIndexSection]="section" [hiddenSections]="[2]" [linkPages]="links" />',
})
export class HelpTopologyPage {
  protected readonly section = injectNavigationState<{ initialIndexSection: number }>().initialIndexSection ?? 0;
  protected readonly links: HelpLinkPage[] = [
    { id: 0, route: LIGHTS },
    { id: 1, route: '/help/help-topology', state: { initialIndexSection: 3 } },
    { id: 2, route: LIGHTS },
    { id: 3, route: LIGHTS },
  ];
}
