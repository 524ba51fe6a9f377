import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';

@Component({
  selector: 'app-radio-group-block-demo',
  imports: [FormsModule, RadioGroupBlockComponent],
  template: `
    <app-radio-group-block
      label="With content below the chosen item"
      [boldLabel]="true"
      [radioItems]="items"
      [(ngModel)]="choice"
    >
      <ng-template let-value="value"
        ><p class="ion-padding-horizontal">Content of "{{ value }}"</p></ng-template
      >
    </app-radio-group-block>
    <app-radio-group-block label="Nothing chosen" [enableLabelColorSelector]="false" [radioItems]="german" />
    <app-radio-group-block label="Read-only" [readonly]="true" [radioItems]="readonly" ngModel="all" />
    <app-radio-group-block label="Disabled" [disableItems]="true" [radioItems]="disabled" ngModel="all" />
  `,
})
export default class RadioGroupBlockDemo {
  protected readonly items: RadioItem<string>[] = [
    { id: 'all', value: 'all', label: 'All entities' },
    {
      id: 'some',
      value: 'some',
      label: 'Some',
      descriptiveEmphasisLabel: 'Recommended',
      descriptiveLabel: 'Choose them one by one.',
      descriptiveLabelArray: ['First line', 'Second line'],
    },
    { id: 'none', value: 'none', label: 'None', descriptiveLabel: 'Not available here.', disabled: true },
  ];
  protected readonly german: RadioItem<string>[] = [
    {
      id: 'de-1',
      value: '1',
      label: 'Bandbreitenbegrenzung für jedes verbundene Gerät',
      descriptiveLabel: 'Jedes Gerät erhält höchstens die eingestellte Geschwindigkeit, unabhängig von den anderen.',
    },
    { id: 'de-2', value: '2', label: 'Netzwerkgeschwindigkeitsbegrenzungseinstellungen' },
    { id: 'zh', value: '3', label: '整个网络' },
  ];
  protected readonly readonly = this.items.map(item => ({ ...item, id: `readonly-${item.id}` }));
  protected readonly disabled = this.items.map(item => ({ ...item, id: `disabled-${item.id}` }));
  protected choice = 'some';
}
