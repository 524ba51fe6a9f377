import { Component, inject, input } from '@angular/core';
import { WorkflowTypeEnum } from '@common/onboarding/workflow-steps';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { TranslatePipe } from '@ngx-translate/core';

import { MobileStepBaseService } from './mobile-step-base.service';

const TITLES: Partial<Record<WorkflowTypeEnum, string>> = {
  [WorkflowTypeEnum.ExtendNetwork]: 'extend-devices-list.title',
  [WorkflowTypeEnum.CloneSite]: 'site-cloning.title',
  [WorkflowTypeEnum.ReplaceDevice]: 'replace-device.title',
  [WorkflowTypeEnum.ReplaceGateway]: 'replace-gateway.title',
};

/** The header of a wizard's step, with a link to the help of that step. */
@Component({
  selector: 'app-create-site-header',
  imports: [HeaderComponent, TranslatePipe],
  template: `
    <header [id]="pageName() + '-page-header'">
      <app-header [headerOptions]="{ headerTitleKey, backButtonDefaultHref: '/site-list' }">
        @if (!hideDefaultHelpSection() && stepBaseService.hasHelpSection()) {
          <button
            type="button"
            class="bar-button"
            right-side
            [id]="pageName() + '-help-button'"
            [attr.aria-label]="'account-frame.help' | translate"
            (click)="stepBaseService.showHelp()"
          >
            <i aria-hidden="true" class="qv-help-circled"></i>
          </button>
        }
        <ng-content right-side ngProjectAs="[right-side]" />
      </app-header>
    </header>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CreateSiteHeaderComponent {
  protected readonly stepBaseService = inject(MobileStepBaseService);

  readonly pageName = input.required<string>();
  readonly hideDefaultHelpSection = input(false);

  protected readonly headerTitleKey = TITLES[this.stepBaseService.currentWorkFlowType!] ?? 'create-site.title';
}
