import { Component } from '@angular/core';
import { DescriptiveParagraphComponent } from '@mobile/blocks/descriptive-paragraph.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';

@Component({
  selector: 'app-rows-demo',
  imports: [DescriptiveParagraphComponent, LinkItemBlockComponent],
  template: `
    <div>
      <app-link-item-block
        iconName="qv-ipaddress"
        label="IP assignment"
        descriptiveLabel="Automatic"
        [anchorProps]="{ routerLink: '/gallery' }"
      />
      <app-link-item-block iconName="qv-speed" label="Handled by the page" />
      <app-link-item-block
        iconName="qv-lock"
        label="Read-only"
        descriptiveLabel="Can be seen, not opened"
        [readonly]="true"
      />
      <app-link-item-block
        label="Drahtlosnetzwerkeinstellungen für Gäste"
        descriptiveLabel="Geschwindigkeitsbegrenzung, Zeitplan und Zugriffsbeschränkungen für alle verbundenen Geräte"
        [anchorProps]="{ routerLink: '/gallery' }"
      />
    </div>
    <div>
      <app-descriptive-paragraph
        iconName="qv-wire"
        label="Wired"
        descriptiveLabel="Connect the new device to the switch."
        [descriptiveLabelArray]="['First line', 'Second line']"
        descriptiveEmphasisLabel="Recommended"
      />
      <app-descriptive-paragraph label="Only a label" />
    </div>
  `,
})
export default class RowsDemo {}
