import { Component } from '@angular/core';
import { AccordionComponent } from '@mobile/blocks/accordion.component';
import { ExpansionPanelComponent, ExpansionPanelListComponent } from '@mobile/blocks/expansion-panel.component';

@Component({
  selector: 'app-folding-demo',
  imports: [AccordionComponent, ExpansionPanelComponent, ExpansionPanelListComponent],
  template: `
    <app-accordion label="Erweiterte Sicherheitseinstellungen" description="Verschlüsselung und Zugriffsbeschränkungen"
      ><p class="ion-padding">Content</p></app-accordion
    >
    <app-accordion label="With a border" [includeTopBorder]="true"><p class="ion-padding">Content</p></app-accordion>
    <div>
      <app-expansion-panel-list>
        <app-expansion-panel titleText="Folded" titleIconClass="qv-wireless"
          ><p class="ion-padding">Content</p></app-expansion-panel
        >
        <app-expansion-panel titleText="Open" titleIconClass="qv-wire" [expanded]="true"
          ><p class="ion-padding">Content</p></app-expansion-panel
        >
        <app-expansion-panel titleText="Without a caret" [hideToggle]="true"
          ><p class="ion-padding">Content</p></app-expansion-panel
        >
      </app-expansion-panel-list>
    </div>
  `,
})
export default class FoldingDemo {}
