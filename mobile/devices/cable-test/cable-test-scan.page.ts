import { Component, inject, OnDestroy } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { CableTestFormatter } from '@common/ports/cable-test-formatter';
import { CableTestResultEnum } from '@common/ports/cable-test-result-enum';
import { CableTestStateEnum } from '@common/ports/cable-test-state-enum';
import { NavController } from '@ionic/angular/nav-controller';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { injectMainPage } from '@mobile/site/main-page';
import { TranslateService } from '@ngx-translate/core';
import { Subscription } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { CABLE_TEST, CableTestService } from './cable-test.service';

/** Shows the progress and the result of the cable test, which continues if the user leaves the page. */
@Component({
  selector: 'app-cable-test-scan',
  imports: [PAGE_PARTS, FormattedTextComponent, StaticFieldComponent],
  providers: [CABLE_TEST],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'device-details.cable-test.title',
          backButtonDefaultHref: setupAddress,
          hasAlertsButton: true,
          onDiscardChanges: cancelTest,
        }"
        [editionStatus]="{ isEdited: isTesting, isValid: false }"
      />
    </header>
    <ion-content>
      <app-page-header title="device-details.cable-test.testing.title" />
      <p class="ion-padding-horizontal"><app-formatted-text [text]="description" /></p>
      @if (cableTest; as test) {
        <app-static-field
          label="device-details.cable-test.label-diagnostic"
          [text]="diagnostic.getStr()"
          [loading]="isTesting"
          [iconClassWithColor]="isTesting ? '' : diagnostic.getIconClassWithColor()"
        />
        @if (distanceToFault) {
          <app-static-field label="device-details.cable-test.label-distance-to-fault" [text]="distanceToFault" />
        }
        @if (cableLength) {
          <app-static-field label="device-details.cable-test.label-cable-length" [text]="cableLength" />
        }
      } @else {
        <app-warning-row
          iconType="alert"
          [asError]="true"
          text="device-details.cable-test.banner-description-test-could-not-start"
        />
      }
    </ion-content>
  `,
})
export class CableTestScanPage implements OnDestroy {
  private readonly cableTestService = inject(CableTestService);
  private readonly translateService = inject(TranslateService);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  protected readonly setupAddress = `${injectMainPage().address}/cable-test-setup`;
  private readonly tracking = new Subscription();

  protected readonly description = {
    textTemplate: 'device-details.cable-test.testing.description',
    replace: {
      portName: { text: this.cableTestService.formattedPortName, isEntityName: true },
      deviceName: { text: this.cableTestService.deviceName, isEntityName: true },
    },
  };

  constructor() {
    const { cableTest } = this.cableTestService;
    if (cableTest?.isRunning) this.tracking.add(this.cableTestService.startPolling(cableTest.deviceId).subscribe());
  }

  protected get cableTest() {
    return this.cableTestService.cableTest;
  }

  protected get isTesting() {
    return !!this.cableTest?.isRunning;
  }

  protected get diagnostic() {
    const { result, state } = this.cableTest!;
    if (this.isTesting) return state;
    return (state === CableTestStateEnum.COMPLETE && result) || CableTestResultEnum.UNKNOWN;
  }

  protected get distanceToFault() {
    return this.formatter.getFormattedDistanceToFault();
  }

  protected get cableLength() {
    return this.formatter.getCableLengthDescription();
  }

  ngOnDestroy() {
    this.tracking.unsubscribe();
    this.cableTestService.reset();
  }

  /** Returns to the device without stopping the test. */
  protected readonly cancelTest = () => void this.navController.navigateBack(['../..'], { relativeTo: this.route });

  private get formatter() {
    return new CableTestFormatter(this.cableTest!, this.translateService);
  }
}
