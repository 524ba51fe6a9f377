import { Component } from '@angular/core';
import { FormControl, FormsModule, ReactiveFormsModule, Validators } from '@angular/forms';
import { CheckboxAlignEnum, CheckboxBlockComponent } from '@mobile/blocks/fields/checkbox-block.component';
import { CheckboxListGroupComponent, CheckboxListItem } from '@mobile/blocks/fields/checkbox-list-group.component';

@Component({
  selector: 'app-checkboxes-demo',
  imports: [CheckboxBlockComponent, CheckboxListGroupComponent, FormsModule, ReactiveFormsModule],
  template: `
    <app-checkbox-block label="Remember me" [(ngModel)]="isChecked" />
    <app-checkbox-block
      label="At the far end"
      [checkboxOptions]="{ isCheckboxAfterLabel: true, additionalText: '12 clients', allowLines: true }"
      [(ngModel)]="isChecked"
    />
    <app-checkbox-block
      label="Ein Netzwerkname, der nicht in die Zeile passt"
      [checkboxOptions]="{ isCheckboxAfterLabel: true, additionalText: '12 Clients', allowLines: true }"
      [(ngModel)]="isChecked"
    />
    <app-checkbox-block
      label="Ich habe die Nutzungsbedingungen und die Datenschutzerklärung gelesen und stimme ihnen zu."
      [checkboxOptions]="{ checkboxAlign: align.TOP, labelBold: true }"
      [(ngModel)]="isChecked"
    />
    <app-checkbox-block label="Read-only" [readonly]="true" [ngModel]="true" />
    <app-checkbox-block label="Disabled" [disabled]="true" [ngModel]="true" />
    <app-checkbox-list-group
      label="At most two, at least one"
      [items]="days"
      [options]="{ showSelectAll: true, labelAsTitle: true, limitSelectionNumber: 2 }"
      [formControl]="control"
    />
    <app-checkbox-list-group
      label="At the far end, with lines"
      [items]="items"
      [options]="{ isCheckboxAfterLabel: true, allowLines: true, showSelectAll: true }"
      [(ngModel)]="values"
    />
    <app-checkbox-list-group label="Read-only" [readonly]="true" [items]="items" [(ngModel)]="values" />
  `,
})
export default class CheckboxesDemo {
  protected readonly align = CheckboxAlignEnum;
  protected readonly days: CheckboxListItem<string>[] = ['Monday', 'Tuesday', 'Wednesday'].map(day => ({
    id: day,
    value: day,
    label: day,
  }));
  protected readonly items: CheckboxListItem<number>[] = [
    { id: 1, value: 1, label: 'Lobby' },
    {
      id: 2,
      value: 2,
      label: 'Besprechungsraum im Verwaltungsgebäude',
      additionalText: 'Gastnetzwerk mit Geschwindigkeitsbegrenzung und Zeitplan',
    },
    { id: 3, value: 3, label: '访客网络', additionalText: 'Not available', disabled: true },
  ];
  protected readonly control = new FormControl<string[]>(['Monday'], [Validators.required, Validators.maxLength(2)]);
  protected isChecked = true;
  protected values = [2];
}
