import { Component, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TileGridComponent } from '@mobile/blocks/tile-grid.component';
import { TouchButtonComponent } from '@mobile/blocks/fields/touch-button.component';

@Component({
  selector: 'app-tiles-demo',
  imports: [FormsModule, TileGridComponent, TouchButtonComponent],
  host: { style: 'display: block' },
  template: `
    <app-tile-grid [tiles]="tiles" [(ngModel)]="when" />
    <p></p>
    @for (channel of channels; track channel) {
      <app-touch-button
        [fid]="'channel-' + channel"
        [value]="channel"
        [checked]="checked().includes(channel)"
        (buttonClick)="toggle(channel)"
      />
    }
    <br />
    <app-touch-button fid="readonly-1" value="1" [readonly]="true" [checked]="true" />
    <app-touch-button fid="readonly-6" value="6" [readonly]="true" />
    <app-touch-button fid="disabled-1" value="1" [disabled]="true" [checked]="true" />
    <app-touch-button fid="disabled-6" value="6" [disabled]="true" />
  `,
})
export default class TilesDemo {
  protected readonly tiles = [
    { id: 'now', value: 'now', label: 'Add devices now', icon: 'qv-add' },
    { id: 'later', value: 'later', label: 'Netzwerkgeräte zu einem späteren Zeitpunkt hinzufügen', icon: 'qv-clock' },
  ];
  protected readonly channels = ['1', '6', '11', '149', 'Mo', 'Di', '周三'];
  protected readonly checked = signal(['6', 'Mo']);
  protected when = 'now';

  protected toggle(channel: string) {
    this.checked.update(checked =>
      checked.includes(channel) ? checked.filter(other => other !== channel) : [...checked, channel],
    );
  }
}
