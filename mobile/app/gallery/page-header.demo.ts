import { Component } from '@angular/core';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { SectionSeparatorComponent, SectionTextStyle } from '@mobile/blocks/section-separator.component';

@Component({
  selector: 'app-page-header-demo',
  imports: [PageHeaderComponent, SectionSeparatorComponent],
  template: `
    <app-page-header title="Connect your first device" />
    <app-page-header title="Eingangsbereich Erdgeschoss, Serverschrank links" iconClass="qv-device-switch" />
    <app-section-separator text="Always open"><p class="ion-padding-horizontal">Content</p></app-section-separator>
    <app-section-separator text="Open" [isMoreOptionsExpanded]="true"
      ><p class="ion-padding-horizontal">Content</p></app-section-separator
    >
    <app-section-separator text="Weitere Einstellungen" [textStyle]="style.Normal" [isMoreOptionsExpanded]="false"
      ><p class="ion-padding-horizontal">Content</p></app-section-separator
    >
  `,
})
export default class PageHeaderDemo {
  protected readonly style = SectionTextStyle;
}
