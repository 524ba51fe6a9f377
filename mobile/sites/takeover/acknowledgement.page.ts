import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { TAKEOVER } from './takeover';
import { TakeoverPageBase } from './takeover-page-base';

/** Shows which organisation asks to manage the user's sites. */
@Component({
  selector: 'app-msp-takeover-acknowledgement',
  imports: [PAGE_PARTS],
  providers: [TAKEOVER],
  template: `
    <header id="msp-takeover-acknowledgement-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="msp-takeover-acknowledgement-page-content">
      <app-page-header title="msp-takeover.title" />
      @for (paragraph of yorbTakeoverService.getMspTakeoverAcknowledgeText(); track $index) {
        <p class="under-heading">{{ paragraph }}</p>
      }
    </ion-content>
    <footer class="ion-padding-horizontal">
      <app-button-square
        type="primary"
        id="msp-takeover-acknowledgement-button-accept"
        title="global-common.button-accept"
        [disabled]="isSaving"
        (buttonClick)="accept()"
      />
      <app-button-square
        id="msp-takeover-acknowledgement-button-deny"
        title="global-common.button-deny"
        [disabled]="isSaving"
        (buttonClick)="deny()"
      />
    </footer>
  `,
})
export class AcknowledgementPage extends TakeoverPageBase {
  private readonly route = inject(ActivatedRoute);

  protected accept() {
    void this.navController.navigateForward(['..', 'msp-takeover-add'], { relativeTo: this.route });
  }

  protected deny() {
    void this.answer(this.yorbTakeoverDatasource.denyMspTakeoverRequest());
  }
}
