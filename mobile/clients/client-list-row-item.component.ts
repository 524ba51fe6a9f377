import { ChangeDetectionStrategy, Component, inject, Injector, input, OnDestroy, output } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { TranslatePipe } from '@ngx-translate/core';

/** A client in a list. A tap opens its page, unless the client is blocked or power cycling. */
@Component({
  selector: 'app-client-list-row-item',
  imports: [LoadingSpinnerComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let one = client();
    @if (one.isBlocked || one.isPowerCycling) {
      <div class="list-row">
        <i aria-hidden="true" [class]="one.type?.getIcon()"></i>
        <span class="texts">
          <span class="name">{{ one.name }}</span>
          <span class="detail">{{
            (one.isBlocked ? 'clients-list.blocked' : 'clients-list.power-cycling') | translate
          }}</span>
        </span>
        <app-loading-spinner size="xmedium" [showMessage]="false" />
      </div>
    } @else {
      <button
        type="button"
        class="list-row"
        [class.poor]="one.health.severity === poor"
        [class.down]="!one.isOnline"
        (click)="open()"
      >
        <i aria-hidden="true" [class]="one.type?.getIcon()"></i>
        <span class="texts">
          <span class="name">{{ one.name }}</span>
          @if (one.duration; as duration) {
            <span class="detail"
              >{{
                (one.isOnline ? 'clients-list.text-duration.connected' : 'clients-list.text-duration.disconnected')
                  | translate
              }}&nbsp;{{ duration.getFormattedStrEx(true) }}</span
            >
          }
        </span>
        @if (one.health.severity; as severity) {
          <i
            role="img"
            [class]="severity.getIconClassWithColor()"
            [attr.aria-label]="severity.getStr() | translate"
          ></i>
        }
      </button>
    }
  `,
})
export class ClientListRowItemComponent implements OnDestroy {
  /** Used to get services only after a tap: injecting them for each row would slow down scrolling. */
  private readonly injector = inject(Injector);

  readonly client = input.required<ClientListEntry>();
  /**
   * Whether the page of a client is being opened. All rows share this value, so that tapping two rows at once opens
   * only one page.
   */
  readonly clientNavigationInProgress = input(false);
  readonly clientNavigationInProgressChange = output<boolean>();

  protected readonly poor = HealthSeverityEnum.POOR;

  private isDestroyed = false;

  ngOnDestroy() {
    this.isDestroyed = true;
  }

  protected async open() {
    if (this.clientNavigationInProgress()) return;
    this.clientNavigationInProgressChange.emit(true);
    try {
      await this.injector
        .get(NavController)
        .navigateForward(
          sitePath(
            this.injector.get(SelectedSiteService).getSelectedId() ?? '',
            'clients',
            'client-overview',
            this.client().id,
          ),
        );
    } finally {
      // the row may have been removed by a poll
      if (!this.isDestroyed) this.clientNavigationInProgressChange.emit(false);
    }
  }
}
