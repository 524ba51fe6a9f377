import { ChangeDetectionStrategy, Component, inject, input, model } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { TranslateService } from '@ngx-translate/core';

/** A client in a list, which leads to its overview. While it is shut out or without power it leads nowhere. */
@Component({
  selector: 'app-client-list-row-item',
  imports: [LoadingSpinnerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let one = client();
    @if (one.isBlocked || one.isPowerCycling) {
      <div class="row">
        <span class="texts">
          <span class="name">{{ one.name }}</span>
          <span class="detail">{{ translate(one.isBlocked ? 'clients-list.blocked' : 'clients-list.power-cycling') }}</span>
        </span>
        <app-loading-spinner size="xmedium" [showMessage]="false" />
      </div>
    } @else {
      <button type="button" class="row" [class.poor]="one.health.severity === poor" [class.down]="!one.isOnline" (click)="open()">
        <i aria-hidden="true" [class]="one.type?.getIcon()"></i>
        <span class="texts">
          <span class="name">{{ one.name }}</span>
          @if (one.duration.getDurationInSecond()) {
            <span class="detail">{{ translate(one.isOnline ? 'clients-list.text-duration.connected' : 'clients-list.text-duration.disconnected') }}&nbsp;{{ one.duration.getFormattedStrEx(true) }}</span>
          }
        </span>
        @if (one.health.severity; as severity) {
          <i role="img" [class]="severity.getIconClassWithColor()" [attr.aria-label]="translate(severity.getStr())"></i>
        }
      </button>
    }
  `,
  styleUrl: '../blocks/long-list-row.scss',
})
export class ClientListRowItemComponent {
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId() ?? '';

  readonly client = input.required<ClientListEntry>();
  /** Shared by all rows: of two that are tapped together only the first opens. */
  readonly clientNavigationInProgress = model(false);

  protected readonly poor = HealthSeverityEnum.POOR;

  /** Each pipe of a list would listen for another language. */
  protected translate(key: string): string {
    return this.translateService.instant(key);
  }

  protected async open() {
    if (this.clientNavigationInProgress()) return;
    this.clientNavigationInProgress.set(true);
    try {
      await this.navController.navigateForward(sitePath(this.siteId, 'clients', 'client-overview', this.client().id));
    } finally {
      this.clientNavigationInProgress.set(false);
    }
  }
}
