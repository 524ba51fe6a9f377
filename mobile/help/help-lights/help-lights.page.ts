import { Component, inject } from '@angular/core';
import { TroubleshooterTypeSimplifiedEnum } from '@common/help/troubleshooter-type-simplified-enum';
import { NavController } from '@ionic/angular/nav-controller';
import { TextWithLinksComponent, toTextLinks } from '@mobile/blocks/text-with-links.component';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { HelpFrameComponent } from '../help-frame.component';

/** The URLs for the placeholders `link-0`, `link-1` and so on in the texts. */
const LINKS = [
  '/help/help-power-options',
  '/help/help-topology',
  '/help/help-troubleshooting',
  '/help/help-and-support',
];

@Component({
  selector: 'app-help-lights',
  imports: [HelpFrameComponent, TextWithLinksComponent, TranslatePipe],
  template: `
    <app-help-frame name="help-lights">
      <table>
        <thead>
          <tr>
            <th>{{ 'help-lights.table.titles.color' | translate }}</th>
            <th>{{ 'help-lights.table.titles.meaning' | translate }}</th>
          </tr>
        </thead>
        <tbody>
          @for (light of lights; track light) {
            <tr>
              <td><img alt="" width="48" height="48" [src]="light.getPicture()" />{{ light.getStr() | translate }}</td>
              <td>
                <strong>{{ light.getTitle() | translate }}</strong>
                <app-text-with-links
                  linkIdPrefix="help-lights"
                  [text]="light.getDescription() | translate"
                  [links]="links"
                />
              </td>
            </tr>
          }
        </tbody>
      </table>
    </app-help-frame>
  `,
  styleUrl: '../help.scss',
  styles: `
    img,
    strong {
      display: block;
    }
    img {
      margin-bottom: var(--qv-space-1);
    }
  `,
})
export class HelpLightsPage {
  private readonly navController = inject(NavController);

  protected readonly lights = TroubleshooterTypeSimplifiedEnum.members;
  protected readonly links = toTextLinks(
    inject(TranslateService).instant('help-lights.table.links'),
    ...LINKS.map(route => () => void this.navController.navigateForward(route)),
  );
}
