import { Component, signal } from '@angular/core';
import { ColorPickerComponent } from '@mobile/blocks/fields/color-picker.component';

@Component({
  selector: 'app-color-picker-demo',
  imports: [ColorPickerComponent],
  host: { class: 'ion-padding', style: 'display: block' },
  template: '<app-color-picker label="Colour" [color]="color()" (onColorChanged)="color.set($event)" />',
})
export default class ColorPickerDemo {
  protected readonly color = signal('#2f6fed');
}
