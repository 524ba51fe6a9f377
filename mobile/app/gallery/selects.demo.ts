import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { InputSegmentSelectComponent } from '@mobile/blocks/fields/input-segment-select.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { TimePickerComponent } from '@mobile/blocks/fields/time-picker.component';

@Component({
  selector: 'app-selects-demo',
  imports: [FormsModule, InputSegmentSelectComponent, SelectBlockComponent, SubBannerComponent, TimePickerComponent],
  template: `
    <app-sub-banner label="Sorted by name" selectTitle="Sort by" [selectItems]="items" [(ngModel)]="choice" />
    <app-sub-banner label="Last 24 hours" />
    <div>
      <app-select-block label="Country" selectTitle="Country" [selectItems]="items" [(ngModel)]="choice" />
      <app-select-block label="Country" selectTitle="Country" placeholder="Choose one" [selectItems]="items" />
      <app-select-block label="Country" errorMsg="This field is required." [selectItems]="items" />
      <app-select-block label="Read only" [readonly]="true" [selectItems]="items" [(ngModel)]="choice" />
      <app-input-segment-select label="Schedule" [options]="segments" [(ngModel)]="isFixed" />
      <br />
      <app-input-segment-select [readonly]="true" [options]="segments" [(ngModel)]="isFixed" />
      <p>Start <app-time-picker label="Start" fid="gallery-start" [(ngModel)]="time" /></p>
      <p>
        Full hours <app-time-picker label="Full hours" fid="gallery-hours" [hideMinutes]="true" [(ngModel)]="time" />
      </p>
      <p>Read only <app-time-picker label="Read only" fid="gallery-end" [readonly]="true" [(ngModel)]="time" /></p>
    </div>
  `,
})
export default class SelectsDemo {
  protected readonly items = [
    { id: 'name', value: 'Name' },
    { id: 'health', value: 'Health' },
    { id: 'alerts', value: 'Number of alerts' },
  ];
  protected readonly segments = [
    { value: true, label: 'Fixed' },
    { value: false, label: 'Variable' },
  ];
  protected choice = 'name';
  protected isFixed = true;
  protected time = new Date(0);
}
