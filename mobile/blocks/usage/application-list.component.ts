import { Component, input, output } from '@angular/core';
import { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';

/** How much each category of applications has moved. */
@Component({
  selector: 'app-application-list',
  imports: [IonItem, IonLabel, IonList, TranslatePipe],
  template: `
    <ion-list id="application-list-container">
      @for (usage of applicationUsageSortedList(); track usage.id) {
        @let isBlocked = usage.isAllBlocked();
        <ion-item button [detail]="false" [id]="'application-list-item-' + usage.id" (click)="applicationSelected.emit(usage)">
          <i slot="start" aria-hidden="true" [class]="usage.getIcon()" [style.--category]="usage.getColor()"></i>
          <ion-label [class.muted]="isBlocked">{{ usage.getName() | translate }}</ion-label>
          <span slot="end" [class.muted]="isBlocked">{{ isBlocked ? (usage.getStatus().getStr() | translate) : usage.getDataTransferred().getFormattedValue() + '\u00a0' + usage.getDataTransferred().getFormattedUnit() }}</span>
        </ion-item>
      }
    </ion-list>
  `,
  styles: `
    i {
      color: color-mix(in srgb, var(--category) 62%, var(--qv-text));
    }
    ion-label {
      font-weight: var(--qv-bold);
    }
    .muted {
      color: var(--qv-muted);
    }
  `,
})
export class ApplicationListComponent {
  readonly applicationUsageSortedList = input<ApplicationCategoryUsage[]>([]);

  readonly applicationSelected = output<ApplicationCategoryUsage>();
}
