import { Component } from '@angular/core';
import type { FormattedText } from '@common/core/formatted-text';
import { FontResizeTextComponent } from '@mobile/blocks/font-resize-text.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { TextWithLinksComponent } from '@mobile/blocks/text-with-links.component';

@Component({
  selector: 'app-texts-demo',
  imports: [FontResizeTextComponent, FormattedTextComponent, TextWithLinksComponent],
  host: { class: 'ion-padding-horizontal', style: 'display: grid; grid-template-columns: minmax(0, 1fr); gap: 12px' },
  template: `
    <app-formatted-text text="global-common.loading" />
    <app-formatted-text [text]="formatted" />
    <app-text-with-links
      linkIdPrefix="gallery"
      text="View {{ '{{alerts}}' }} for more details."
      [links]="[{ id: 'alerts', text: 'alerts', onclick: count }]"
    />
    <div>
      <app-font-resize-text text="Fits as it is" />
      <app-font-resize-text text="Switch im Serverraum des zweiten Stocks" />
      <app-font-resize-text
        text="Zugangspunkt im Eingangsbereich des Verwaltungsgebäudes neben dem Empfang"
        [minFontSize]="12"
      />
      <app-font-resize-text
        text="Zugangspunkt im Eingangsbereich des Verwaltungsgebäudes neben dem Empfang"
        [minFontSize]="12"
        [allowWrap]="true"
      />
    </div>
    <button type="button" (click)="count()">Tapped {{ taps }} times</button>
  `,
})
export default class TextsDemo {
  protected taps = 0;
  protected readonly count = () => void this.taps++;
  protected readonly formatted: FormattedText = {
    textTemplate: 'global-common.default-entity-template',
    className: 'description-grayed',
    replace: { entityName: { text: 'Besprechungsraum', isEntityName: true } },
  };
}
