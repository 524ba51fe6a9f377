import { Component, input, output } from '@angular/core';
import { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import { TranslatePipe } from '@ngx-translate/core';

/** The data usage of each application category. */
@Component({
  selector: 'app-application-list',
  imports: [TranslatePipe],
  template: `
    <ul role="list" class="rows" id="application-list-container">
      @for (usage of applicationUsageSortedList(); track usage.id) {
        @let isBlocked = usage.isAllBlocked();
        <li>
          <button
            type="button"
            class="link-row"
            [id]="'application-list-item-' + usage.id"
            (click)="applicationSelected.emit(usage)"
          >
            <i aria-hidden="true" [class]="usage.getIcon()" [style.--category]="usage.getColor()"></i>
            <div class="text-bold" [class.muted]="isBlocked">{{ usage.getName() | translate }}</div>
            <span [class.muted]="isBlocked">{{
              isBlocked
                ? (usage.getStatus().getStr() | translate)
                : usage.getDataTransferred().getFormattedValue() + ' ' + usage.getDataTransferred().getFormattedUnit()
            }}</span>
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    i {
      color: color-mix(in srgb, var(--category) 62%, var(--qv-text));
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
