import { Component, inject, viewChild } from '@angular/core';
import { DeviceSearchStepEnum } from '@common/onboarding/step-names';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';

import { ReviewDevicesComponent } from '../blocks/review-devices.component';
import { CreateSiteHeaderComponent } from '../wizard/create-site-header.component';
import { MobileStepBaseService } from '../wizard/mobile-step-base.service';
import { RedirectingComponent } from '../wizard/redirecting.component';
import { WIZARD } from '../wizard/shared-by-wizard';

/** The results of the search, for a new or an existing site. */
@Component({
  selector: 'app-review-devices-page',
  imports: [CreateSiteHeaderComponent, RedirectingComponent, ReviewDevicesComponent, TranslatePipe],
  providers: [WIZARD],
  template: `
    <div class="page" [hidden]="stepBaseService.isRedirecting">
      <app-create-site-header [pageName]="pageName">
        @if (review()?.bleErrors?.length; as numberOfIssues) {
          <button
            type="button"
            class="bar-button issues"
            right-side
            [id]="pageName + '-page-show-error-help-button'"
            [attr.aria-label]="'account-frame.help' | translate"
            (click)="showIssues()"
          >
            <i aria-hidden="true" class="qv-info-circled"></i>{{ numberOfIssues }}
          </button>
        }
      </app-create-site-header>
      <app-review-devices
        [pageName]="pageName"
        [siteName]="stepBaseService.siteName"
        [country]="stepBaseService.country"
        [clonedSiteId]="stepBaseService.clonedSiteId"
      />
    </div>
    @if (stepBaseService.isRedirecting) {
      <app-redirecting />
    }
  `,
  styles: `
    .page:not([hidden]) {
      display: contents;
    }
    .issues {
      color: var(--qv-poor-text);
    }
    i {
      transform: rotate(180deg);
      margin-inline-end: 4px;
    }
  `,
})
export class ReviewDevicesPage {
  protected readonly stepBaseService = inject(MobileStepBaseService);
  private readonly navController = inject(NavController);

  protected readonly review = viewChild(ReviewDevicesComponent);
  protected readonly pageName = `${this.stepBaseService.idPrefix}-review-devices`;

  ionViewWillEnter() {
    this.stepBaseService.setCurrentStep(DeviceSearchStepEnum.REVIEW_DEVICE);
    this.review()?.startPoll();
  }

  ionViewWillLeave() {
    this.review()?.stopPolling();
  }

  protected showIssues() {
    const ids = this.review()?.bleErrors.map(({ id }) => id);
    void this.navController.navigateForward('/help/help-add-devices-auto-discovery', { state: { ids } });
  }
}
