import { Component, inject, OnDestroy } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectSitePath } from '@mobile/site/inject-site-path';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ConnectivityTestService, ConnectivityTestTarget } from './connectivity-test.service';
import { DeviceConnectivityTestStateContentComponent } from './device-connectivity-test-state-content.component';
import { StackConnectivityTestStateContentComponent } from './stack-connectivity-test-state-content.component';

/** Shows the progress and the result of a test. Going back cancels the test; opening another page doesn't. */
@Component({
  selector: 'app-connectivity-test-state',
  imports: [
    PAGE_PARTS,
    DeviceConnectivityTestStateContentComponent,
    EmptyStateComponent,
    StackConnectivityTestStateContentComponent,
  ],
  template: `
    <header id="connectivity-test-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="connectivity-test-page-content">
      @if (connectivityTestService.deviceDisplay; as display) {
        <app-device-connectivity-test-state-content [display]="display" />
      } @else if (connectivityTestService.stackDisplay; as display) {
        <app-stack-connectivity-test-state-content [display]="display" />
      } @else if (showTestNotFound) {
        <app-empty-state
          iconClass="qv-list-todo"
          title="connectivity-test.description-test-connection"
          description="connectivity-test.connectivity-test-failure"
        />
      }
    </ion-content>
  `,
})
export class ConnectivityTestStatePage implements OnDestroy {
  protected readonly connectivityTestService = inject(ConnectivityTestService);
  private readonly target = this.getTarget();

  protected readonly headerOptions = {
    headerTitleKey: 'connectivity-test.title',
    backButtonDefaultHref: injectSitePath('connectivity-test'),
    hasAlertsButton: true,
  };
  protected showTestNotFound = !this.target;

  constructor() {
    injectScreenVisibility().whileVisible(
      () =>
        this.target &&
        this.connectivityTestService.trackTestProgress(this.target).subscribe(test => (this.showTestNotFound = !test)),
    );
  }

  ngOnDestroy() {
    this.connectivityTestService.cancelTest();
    this.connectivityTestService.clear();
  }

  private getTarget(): ConnectivityTestTarget | undefined {
    const { queryParamMap } = inject(ActivatedRoute).snapshot;
    const [deviceStackId, deviceId] = [queryParamMap.get('deviceStackId'), queryParamMap.get('deviceId')];
    if (deviceStackId) return { deviceStackId };
    return deviceId ? { deviceId } : undefined;
  }
}
