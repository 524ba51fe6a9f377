import { Component } from '@angular/core';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';

@Component({
  selector: 'app-static-field-demo',
  imports: [StaticFieldComponent],
  template: `
    <app-static-field label="Name" text="Lobby" />
    <app-static-field label="Empty" />
    <app-static-field label="Health" text="Good" iconClassWithColor="qv-shape-circle health-severity-good" />
    <app-static-field label="Health" text="Fair" iconClassWithColor="qv-shape-triangle health-severity-fair" />
    <app-static-field label="Health" text="Poor" iconClassWithColor="qv-shape-rhombus health-severity-poor" />
    <app-static-field label="Health" text="None" iconClassWithColor="qv-shape-square health-severity-unknown" />
    <app-static-field label="State" text="Synchronising" [loading]="true" />
    <app-static-field label="Serial number" text="CN0123456789" [textAsAnchor]="true" />
    <app-static-field label="A section" text="Its value" [labelAsTitle]="true" />
    <app-static-field
      label="Verbundene Netzwerkkomponenten"
      [items]="[
        { text: 'Switch im Serverraum des zweiten Obergeschosses', anchorProps: { routerLink: '/gallery' } },
        { text: 'Text only' },
      ]"
    />
  `,
})
export default class StaticFieldDemo {}
