import { Component } from '@angular/core';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

@Component({
  selector: 'app-warning-row-demo',
  imports: [WarningRowComponent],
  template: `
    <app-warning-row text="The change reaches all devices within a minute." />
    <app-warning-row
      iconType="alert"
      text="Die Geräte starten neu. Während dieser Zeit ist das Netzwerk für alle verbundenen Personen nicht erreichbar."
    />
    <app-warning-row [asError]="true" text="The limit of 8 networks is reached." />
    <app-warning-row iconType="blocked" text="This client is blocked." [useDefaultIconColor]="false" />
    <app-warning-row
      [options]="{
        text: 'With options and a link.',
        type: 'alert',
        anchor: { text: 'Update now', anchorProps: { routerLink: '/gallery' } },
      }"
    />
  `,
})
export default class WarningRowDemo {}
