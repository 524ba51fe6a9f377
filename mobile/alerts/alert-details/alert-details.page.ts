import { Component, inject, OnDestroy, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Alert } from '@common/alerts/alert';
import { AlertEntityFilter, AlertFilterDef } from '@common/alerts/alert-entity-filter';
import { AlertFormatterService } from '@common/alerts/alert-formatter.service';
import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { YorbTakeover } from '@common/sites/yorb-takeover';
import { YorbTakeoverDatasource } from '@common/sites/yorb-takeover.datasource';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { CarouselComponent } from '@mobile/blocks/carousel.component';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { NavigationService } from '@mobile/site/navigation.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AlertActionsService } from './alert-actions.service';
import { AlertDetailsContentComponent } from './alert-details-content.component';
import { AlertsSourceService } from './alerts-source.service';

/** Limits the alerts in the carousel: 10 stands for the displayed alert and nine alerts on each side of it. */
const SLIDER_NUMBER_OF_ITEMS_AROUND_INDEX = 10;

/** The details of an alert. Swiping opens the next or previous alert of the list. */
@Component({
  selector: 'app-alert-details-page',
  imports: [PAGE_PARTS, AlertDetailsContentComponent, CarouselComponent, EmptyStateComponent, SubBannerComponent],
  providers: [AlertActionsService, AlertsSourceService],
  templateUrl: './alert-details.page.html',
  styleUrl: './alert-details.page.scss',
})
export class AlertDetailsPage implements OnDestroy {
  private readonly combinedAlertDatasource = inject(CombinedAlertDatasource);
  private readonly yorbTakeoverDatasource = inject(YorbTakeoverDatasource);
  private readonly alertFormatter = inject(AlertFormatterService);
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly navController = inject(NavController);
  private readonly outlet = inject(IonRouterOutlet);
  protected readonly actions = inject(AlertActionsService);

  private readonly homePath = `/${inject(NavigationService).getBaseRoute()}home`;
  protected readonly headerOptions = { headerTitleKey: 'alert-details.title', backButtonDefaultHref: this.homePath };
  protected readonly alertFilter = getFilter();
  private readonly carousel = viewChild(CarouselComponent);

  protected alertList?: Alert[];
  /** The alerts in the carousel: the displayed one and its neighbours in the list. */
  protected readonly sliderItems = signal<Alert[]>([]);
  /** The index of the displayed alert in `sliderItems`. */
  protected readonly position = signal(0);
  /** The request of an organisation to manage the site. Undefined until it has loaded. */
  protected readonly takeover = signal<YorbTakeover | undefined>(undefined);
  private isWaiting = false;
  private readonly screen = injectScreenVisibility();
  protected readonly loadState = this.screen.watch(this.combinedAlertDatasource);

  /**
   * The id of the alert to open, from the URL. Reset when the alert is found: a new alert may be missing in the first
   * response.
   */
  private requestedId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? undefined;
  private shownId?: string;
  /** True if the list has changed during a swipe. The carousel is updated after the swipe. */
  private areNeighboursOutdated = false;
  private takeoverAlertId?: string;

  constructor() {
    this.screen.whileVisible(() => {
      const subscription = this.combinedAlertDatasource.getPeriodically().subscribe(list => {
        if (list) this.updateAlerts(list.getSortedAlertList());
        else if (!this.alertList) this.wait(!this.loadState.hasFailed);
      });
      subscription.add(() => this.wait(false));
      return subscription;
    });
    inject(TranslateService)
      .onLangChange.pipe(takeUntilDestroyed())
      .subscribe(() => this.addDescriptions());
  }

  ngOnDestroy() {
    this.combinedAlertDatasource.resumePeriodical();
  }

  protected step(by: number) {
    this.carousel()?.show(this.position() + by);
  }

  protected onSwipeEnd(position: number) {
    const shown = this.sliderItems()[position];
    if (shown && shown.id !== this.shownId) {
      this.shownId = shown.id;
      this.requestedId = undefined;
      this.combinedAlertDatasource.resumePeriodical();
    } else if (!this.areNeighboursOutdated) return;
    this.updateNeighbours();
  }

  protected async answerSiteTakeover(alert: Alert, isAccepted: boolean) {
    const outcome = await this.actions.answerSiteTakeover(alert, isAccepted);
    // don't navigate if the user has already left the page
    if (!this.screen.isVisible) return;
    if (!isAccepted || outcome === 'deleted') await this.goBack();
    else if (outcome === 'done') await this.navController.navigateRoot('/site-list');
  }

  /** Keeps the focus on the page: the "Confirm" button is disabled while the request is in progress, then disappears. */
  protected focusTitle(header: HTMLElement) {
    const title = header.querySelector('h1');
    title?.setAttribute('tabindex', '-1');
    title?.focus();
  }

  private updateAlerts(sorted: Alert[]) {
    this.wait(false);
    this.alertList = this.alertFilter?.applyFilter(sorted) ?? sorted;
    this.actions.restorePending(this.alertList);
    this.addDescriptions();
    this.readTakeover();
    this.areNeighboursOutdated = true;
    // a swipe may have just ended: the carousel reports it up to a frame later
    if (!this.carousel()?.isMoving) this.onSwipeEnd(this.position());
  }

  private addDescriptions() {
    for (const alert of this.alertList ?? [])
      alert.descriptionExtended = this.alertFormatter.getDescriptionExtended(alert);
  }

  private wait(isWaiting: boolean) {
    if (isWaiting === this.isWaiting) return;
    this.isWaiting = isWaiting;
    void (isWaiting
      ? this.loadingSpinnerService.present('global-common.loading')
      : this.loadingSpinnerService.dismiss());
  }

  private updateNeighbours() {
    this.areNeighboursOutdated = false;
    const alerts = this.alertList ?? [];
    const places = [this.requestedId, this.shownId].map(wanted => alerts.findIndex(({ id }) => id === wanted));
    if (places[0] >= 0) this.requestedId = undefined;
    const index = places.find(place => place >= 0) ?? 0;
    const first = Math.max(0, index - SLIDER_NUMBER_OF_ITEMS_AROUND_INDEX + 1);
    this.shownId = alerts[index]?.id;
    this.sliderItems.set(alerts.slice(first, index + SLIDER_NUMBER_OF_ITEMS_AROUND_INDEX));
    this.position.set(index - first);
  }

  private readTakeover() {
    const id = this.alertList?.find(({ type }) => type === AlertTypeEnum.YORB_TAKEOVER_REQUEST)?.id;
    if (!id || id === this.takeoverAlertId) return;
    this.takeoverAlertId = id;
    this.yorbTakeoverDatasource.getOnce().subscribe({
      next: container => this.takeover.set(container.getYorbTakeover()),
      error: () => (this.takeoverAlertId = undefined),
    });
  }

  private async goBack() {
    if (this.outlet.canGoBack()) await this.navController.pop();
    else await this.navController.navigateRoot(this.homePath);
  }
}

function getFilter() {
  const { alertFilter } = injectNavigationState<{ alertFilter: AlertFilterDef }>();
  return alertFilter && new AlertEntityFilter(alertFilter);
}
