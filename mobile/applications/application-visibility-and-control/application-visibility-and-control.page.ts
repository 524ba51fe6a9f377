import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { ApplicationVisibilityAndControlLevelEnum } from '@common/applications/application-visibility-and-control-level-enum';
import { ApplicationsConfigDatasource } from '@common/applications/applications-config.datasource';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import { PolicyTypeEnum } from '@common/policies/policy-type-enum';
import { ApiSitePermission } from '@common/wire/access';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { allOf, injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectSitePath } from '@mobile/site/inject-site-path';

import { PAGE_PARTS } from '../../blocks/page-parts';

const { FULL, SUMMARY } = ApplicationVisibilityAndControlLevelEnum;
const toItem = (level: ApplicationVisibilityAndControlLevelEnum, descriptiveLabel: string): RadioItem<string> => ({
  id: level.getId()!,
  value: String(level.getId()),
  label: level.getName(),
  descriptiveLabel,
});

/** Lets the user choose how closely the server analyses the traffic. Saves the choice immediately. */
@Component({
  selector: 'app-application-visibility-and-control',
  imports: [PAGE_PARTS, FormsModule, RadioGroupBlockComponent],
  template: `
    <header id="visibility-and-control-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="visibility-and-control-page-content">
      @if (selectedVisibilityControl && isControlledByPolicies !== undefined) {
        <div>
          @if (isControlledByPolicies) {
            <app-warning-row [options]="{ text: 'applications.more-actions.text-dpi-banner', type: 'info' }" />
          }
          <app-radio-group-block
            [radioItems]="visibilityItems"
            [readonly]="isControlledByPolicies || !canUpdate()"
            [(ngModel)]="selectedVisibilityControl"
            (radioChange)="onChange($event)"
          />
        </div>
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class ApplicationVisibilityAndControlPage {
  private readonly applicationsConfigDatasource = inject(ApplicationsConfigDatasource);
  private readonly policiesDatasource = inject(PoliciesDatasource);
  private readonly capabilitiesService = inject(CapabilitiesService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.ApplicationCategoryUsageConfigurationUpdateAll);

  protected readonly headerOptions = {
    headerTitleKey: 'application-visibility-and-control.title',
    backButtonDefaultHref: injectSitePath('tabs', 'applications'),
  };
  protected readonly visibilityItems = [
    toItem(FULL, 'application-visibility-and-control.full-control-description'),
    toItem(SUMMARY, 'application-visibility-and-control.summary-control-description'),
  ];
  protected selectedVisibilityControl?: string;
  /** True if there are traffic policies. They depend on the analysis, so the user can't change this setting. */
  protected isControlledByPolicies?: boolean;
  private readonly screen = injectScreenVisibility();
  protected readonly loadState = allOf(
    // if the server refuses the user's choice, the next poll displays the previous choice again
    this.screen.read(this.applicationsConfigDatasource, response => {
      if (this.applicationsConfigDatasource.isUpdating) return;
      const level = ApplicationVisibilityAndControlLevelEnum.fromIsApplicationCategorizationEnabledValue(
        response.getConfiguration().isApplicationCategorizationEnabled,
      );
      this.selectedVisibilityControl = String(level.getId());
    }),
    this.screen.watch(this.policiesDatasource),
  );

  constructor() {
    if (this.capabilitiesService.isPoliciesSupported)
      this.screen.whileVisible(() =>
        this.policiesDatasource
          .getPeriodicallyNonNull()
          .subscribe(
            ({ policies }) =>
              (this.isControlledByPolicies = policies.some(({ policyType }) => policyType === PolicyTypeEnum.TRAFFIC)),
          ),
      );
    else this.isControlledByPolicies = false;
  }

  protected onChange(id: string) {
    const level = ApplicationVisibilityAndControlLevelEnum.fromId(id);
    if (level) this.applicationsConfigDatasource.updateApplicationVisibilityAndControl(level);
  }
}
