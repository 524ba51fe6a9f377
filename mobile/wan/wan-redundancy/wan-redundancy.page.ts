import { Component, inject, Injectable } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { DeviceWanRedundancyForm } from '@common/wan/device-wan-redundancy-form';
import {
  WanRedundancyConfiguration,
  WanRedundancyConfigurationDatasource,
} from '@common/wan/wan-redundancy-configuration.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectMainPage } from '@mobile/site/main-page';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

@Injectable()
export class WanRedundancyFormEditService extends PageFormEditionService<DeviceWanRedundancyForm> {
  protected override readonly staysOpen = true;
}

/** Selects failover or load balancing between the internet connections of the site. */
@Component({
  selector: 'app-wan-redundancy',
  imports: [PAGE_PARTS, RadioGroupBlockComponent, ReactiveFormsModule],
  providers: [DependenciesService, EditionStateService, WanRedundancyFormEditService],
  template: `
    <header id="wan-redundancy-page-header">
      <app-header
        [headerOptions]="{
          headerTitleKey: 'wans.details.wan-redundancy.title',
          backButtonDefaultHref: mainPage.address,
        }"
        [editionStatus]="{ isEdited: editForm?.formGroup?.dirty, isValid: true }"
        (applyChanges)="onApplyChanges()"
      />
    </header>
    <ion-content id="wan-redundancy-page-content">
      @if (editForm; as form) {
        <app-radio-group-block
          label="wans.details.wan-redundancy.label-wan-redundancy"
          [boldLabel]="true"
          [radioItems]="radioItems"
          [readonly]="!canUpdate()"
          [formControl]="form.formGroup.controls.wanRedundancyMode"
        />
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class WanRedundancyPage {
  private readonly datasource = inject(WanRedundancyConfigurationDatasource);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly submitService = inject(SubmitService);
  private readonly translateService = inject(TranslateService);
  private readonly edition = inject(WanRedundancyFormEditService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.WanRedundancyConfigurationUpdateAll);
  protected readonly mainPage = injectMainPage();

  protected radioItems: RadioItem[] = [];
  protected readonly loadState = injectScreenVisibility().read(this.datasource, ({ wanRedundancyConfiguration }) =>
    this.show(wanRedundancyConfiguration),
  );

  protected get editForm(): DeviceWanRedundancyForm | undefined {
    return this.edition.formEditable;
  }

  protected onApplyChanges() {
    this.edition.onFormSubmit();
  }

  private show(configuration: WanRedundancyConfiguration) {
    if (this.edition.isInitialized) return this.edition.resetFormGroupOnDataRefresh(configuration);
    const form = this.edition.init(new DeviceWanRedundancyForm(this.dependenciesService, configuration));
    this.radioItems = form.radioItems.map(item => ({ ...item, id: item.id ?? item.label }));
    form.saveChanges = changed => this.saveChanges(changed);
  }

  /** Saves the user's choice. After an error, the page keeps the choice. */
  private saveChanges(changed: WanRedundancyConfiguration) {
    void this.submitService.submitAndGoBack({
      request: this.edition.handleUpdate(this.datasource.typedUpdate(changed)),
      name: this.translateService.instant('wans.details.wan-redundancy.title') as string,
      staysOpen: true,
    });
  }
}
