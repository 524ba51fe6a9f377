import { Component, input } from '@angular/core';
import { IonAccordion } from '@ionic/angular/ion-accordion';
import { IonAccordionGroup } from '@ionic/angular/ion-accordion-group';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-accordion',
  imports: [IonAccordion, IonAccordionGroup, IonItem, IonLabel, TranslatePipe],
  host: { '[class.include-top-border]': 'includeTopBorder()' },
  template: `
    <ion-accordion-group>
      <ion-accordion>
        <ion-item slot="header" lines="none">
          <ion-label>
            <h2>{{ label() | translate }}</h2>
            @if (description()) {
              <p class="description-grayed">{{ description() | translate }}</p>
            }
          </ion-label>
        </ion-item>
        <div slot="content"><ng-content /></div>
      </ion-accordion>
    </ion-accordion-group>
  `,
  styles: `
    :host {
      display: block;
    }
    :host(.include-top-border) {
      border-top: 1px solid var(--qv-line);
    }
    h2 {
      font-size: var(--qv-text-body);
      font-weight: var(--qv-bold);
    }
    ion-item ::ng-deep .ion-accordion-toggle-icon {
      color: var(--qv-accent);
    }
  `,
})
export class AccordionComponent {
  readonly label = input('');
  readonly description = input('');
  readonly includeTopBorder = input<boolean>();
}
