import { Component } from '@angular/core';
import { injectMainPage } from '@mobile/site/main-page';

import { PAGE_PARTS } from '../../blocks/page-parts';

abstract class StackHelpPageBase {
  protected readonly header = { hasAlertsButton: true, backButtonDefaultHref: injectMainPage().address };
}

/** Explains how to cable a stack. */
@Component({
  selector: 'app-add-stack-device-how-to',
  imports: [PAGE_PARTS],
  styleUrl: '../actions/actions.scss',
  template: `
    <header id="add-stack-device-how-to-page-header"><app-header [headerOptions]="header" /></header>
    <ion-content id="add-stack-device-how-to-page-content">
      <app-page-header title="device-stack-add-device.header-how-to" />
      <app-section-separator text="extend-assistant-wired.stack.title">
        @for (paragraph of $any('extend-assistant-wired.stack.text' | translate); track $index) {
          <p>{{ paragraph }}</p>
        }
      </app-section-separator>
    </ion-content>
  `,
})
export class AddStackDeviceHowToPage extends StackHelpPageBase {}

/** Explains why a switch may be missing in the search for new members. */
@Component({
  selector: 'app-add-stack-device-help-finding-device',
  imports: [PAGE_PARTS],
  styleUrl: '../actions/actions.scss',
  template: `
    <header id="add-stack-device-help-finding-device-page-header"><app-header [headerOptions]="header" /></header>
    <ion-content id="add-stack-device-help-finding-device-page-content">
      <app-page-header title="device-stack-add-device-help-add-device.help-finding-device.header" />
      <app-section-separator text="device-stack-add-device-help-add-device.help-finding-device.section-header">
        @for (
          paragraph of $any('device-stack-add-device-help-add-device.help-finding-device.text' | translate);
          track $index
        ) {
          <p>{{ paragraph }}</p>
        }
      </app-section-separator>
    </ion-content>
  `,
})
export class AddStackDeviceHelpFindingDevicePage extends StackHelpPageBase {}
