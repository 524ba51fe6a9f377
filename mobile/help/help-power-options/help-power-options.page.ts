import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

import { HelpFrameComponent } from '../help-frame.component';

@Component({
  selector: 'app-help-power-options',
  imports: [HelpFrameComponent, TranslatePipe],
  template: `
    <app-help-frame name="help-power-options">
      <table>
        <thead>
          <tr>
            <th>{{ 'help-power-options.table.titles.col1' | translate }}</th>
            <th>{{ 'help-power-options.table.titles.col2' | translate }}</th>
          </tr>
        </thead>
        <tbody>
          @for (row of $any('help-power-options.table.rows' | translate); track $index) {
            <tr>
              <td>{{ row.col1 }}</td>
              <td>{{ row.col2 }}</td>
            </tr>
          }
        </tbody>
      </table>
    </app-help-frame>
  `,
  styleUrl: '../help.scss',
})
export class HelpPowerOptionsPage {}
