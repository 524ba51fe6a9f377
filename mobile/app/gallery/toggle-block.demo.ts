import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';

@Component({
  selector: 'app-toggle-block-demo',
  imports: [FormsModule, ToggleBlockComponent],
  template: `
    <app-toggle-block label="Guest portal" [(ngModel)]="isOn" />
    <app-toggle-block label="The same, as a dependent row" type="secondary" [(ngModel)]="isOn" />
    <app-toggle-block
      icon="qv-wireless"
      label="Broadcast"
      additionalText="2.4 GHz"
      descriptiveLabel="Devices nearby see the network."
      descriptiveEmphasisLabel="Recommended"
      [checked]="true"
    />
    <app-toggle-block label="Read-only, on" [readonly]="true" [checked]="true" />
    <app-toggle-block label="Read-only, off" [readonly]="true" />
    <app-toggle-block label="Disabled" [disabled]="true" [checked]="true" />
    <app-toggle-block
      label="Disabled with a reason"
      descriptiveLabel="Tap the icon."
      disabledReason="Only one network can have a guest portal."
      [disabled]="true"
    />
    <app-toggle-block
      icon="qv-lock"
      label="Geschwindigkeitsbegrenzungen für Gastnetzwerke"
      additionalText="Alle Zugangspunkte"
      descriptiveLabel="Gilt für alle Geräte, die mit einem Gastnetzwerk dieses Standorts verbunden sind."
      [checked]="true"
    />
    <app-toggle-block label="访客网络" descriptiveLabel="对所有设备生效。" [checked]="true"
      ><p class="description-grayed">Projected content</p></app-toggle-block
    >
  `,
})
export default class ToggleBlockDemo {
  protected isOn = true;
}
