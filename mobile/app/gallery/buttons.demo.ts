import { Component } from '@angular/core';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';

@Component({
  selector: 'app-buttons-demo',
  imports: [ButtonSquareComponent],
  host: { style: 'display: block' },
  template: `
    <app-button-square type="primary" title="Sign in" />
    <app-button-square type="primary" title="Sign in" [disabled]="true" />
    <app-button-square title="Create an account" />
    <app-button-square title="Create an account" [disabled]="true" />
    <app-button-square title="Add a device" iconClass="qv-add" />
    <app-button-square type="primary" title="Netzwerkeinstellungen zurücksetzen und neu starten" />
  `,
})
export default class ButtonsDemo {}
