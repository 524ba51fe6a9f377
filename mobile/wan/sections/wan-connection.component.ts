import { Component, computed, inject, input } from '@angular/core';
import { PriorityEnum } from '@common/core/priority-enum';
import { EthernetConnectionFormatter } from '@common/ports/ethernet-connection-formatter';
import type { WanStatus } from '@common/wan/wan-status';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { TranslateService } from '@ngx-translate/core';

/** Shows the status of an internet connection. While the connection is being created, shows only its priority. */
@Component({
  selector: 'app-wan-connection',
  imports: [SectionSeparatorComponent, StaticFieldComponent],
  template: `
    <app-section-separator text="wans.details.title-connection">
      @for (field of fields(); track field.label) {
        <app-static-field [label]="field.label" [text]="field.text" />
      }
    </app-section-separator>
  `,
  styleUrl: '../../blocks/section-holder.scss',
})
export class WanConnectionComponent {
  private readonly translateService = inject(TranslateService);

  readonly wan = input<WanStatus>();

  protected readonly fields = computed(() => {
    const wan = this.wan();
    const priority = { label: 'priority-enum.label', text: (wan?.priority ?? PriorityEnum.SECONDARY).getStr() };
    if (!wan) return [priority];
    const speed = new EthernetConnectionFormatter(this.translateService, wan).getSpeedDuplex();
    return [
      priority,
      { label: 'link-enum.label', text: wan.linkType.getStr() },
      ...(speed ? [{ label: speed.label, text: speed.description }] : []),
    ];
  });
}
