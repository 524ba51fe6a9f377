import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CheckboxAlignEnum, CheckboxBlockComponent } from '@mobile/blocks/fields/checkbox-block.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { TAKEOVER } from './takeover';
import { TakeoverPageBase } from './takeover-page-base';

/** Selects the sites that the organisation may manage. */
@Component({
  selector: 'app-msp-takeover-add',
  imports: [PAGE_PARTS, CheckboxBlockComponent, FormsModule],
  providers: [TAKEOVER],
  template: `
    <header id="msp-takeover-add-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="msp-takeover-add-page-content">
      <app-page-header title="msp-takeover.title" />
      @for (paragraph of yorbTakeoverService.getMspTakeoverAddText(); track $index) {
        <p class="under-heading">{{ paragraph }}</p>
      }
      @for (row of rows; track row.site.id) {
        <app-checkbox-block
          [label]="row.site.siteName"
          [checkboxOptions]="options"
          [disabled]="isSaving"
          [(ngModel)]="row.isSelected"
        >
          @for (email of row.emails; track email) {
            <span class="email description-grayed">{{ email }}</span>
          }
        </app-checkbox-block>
      }
    </ion-content>
    <footer class="ion-padding-horizontal">
      <app-button-square
        type="primary"
        id="msp-takeover-add-button-confirm"
        title="global-common.button-confirm"
        [disabled]="isSaving || !selectedIds.length"
        (buttonClick)="confirm()"
      />
      <app-button-square
        id="msp-takeover-add-button-cancel"
        title="global-common.cancel"
        [disabled]="isSaving"
        (buttonClick)="cancel()"
      />
    </footer>
  `,
  styles: `
    .email {
      display: block;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class AddPage extends TakeoverPageBase {
  protected readonly options = { checkboxAlign: CheckboxAlignEnum.TOP };
  protected readonly rows = (this.yorbTakeoverService.getYorbTakeover()?.sites ?? []).map(site => ({
    site,
    emails: site
      .getSiteAdministrators()
      .map(({ email }) => email)
      .sort(),
    isSelected: false,
  }));

  protected get selectedIds() {
    return this.rows.filter(({ isSelected }) => isSelected).map(({ site }) => site.id);
  }

  protected confirm() {
    void this.answer(this.yorbTakeoverDatasource.acceptMspTakeoverRequest(this.selectedIds));
  }

  protected cancel() {
    void this.navController.navigateRoot('/site-list');
  }
}
