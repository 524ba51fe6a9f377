import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { injectMainPage } from '@mobile/site/main-page';
import { TranslatePipe } from '@ngx-translate/core';

abstract class StackHelpPageBase {
  protected readonly header = { hasAlertsButton: true, backButtonDefaultHref: injectMainPage().address };
}

/** How the cables of a stack lie. */
@Component({
  selector: 'app-add-stack-device-how-to',
  imports: [HeaderComponent, IonContent, PageHeaderComponent, SectionSeparatorComponent, TranslatePipe],
  styleUrl: '../actions/actions.scss',
  template: `
    <header><app-header [headerOptions]="header" /></header>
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

/** Why a switch may be missing among those that can join. */
@Component({
  selector: 'app-add-stack-device-help-finding-device',
  imports: [HeaderComponent, IonContent, PageHeaderComponent, SectionSeparatorComponent, TranslatePipe],
  styleUrl: '../actions/actions.scss',
  template: `
    <header><app-header [headerOptions]="header" /></header>
    <ion-content id="add-stack-device-help-finding-device-page-content">
      <app-page-header title="device-stack-add-device-help-add-device.help-finding-device.header" />
      <app-section-separator text="device-stack-add-device-help-add-device.help-finding-device.section-header">
        @for (paragraph of $any('device-stack-add-device-help-add-device.help-finding-device.text' | translate); track $index) {
          <p>{{ paragraph }}</p>
        }
      </app-section-separator>
    </ion-content>
  `,
})
export class AddStackDeviceHelpFindingDevicePage extends StackHelpPageBase {}
