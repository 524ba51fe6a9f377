import { Component, inject, OnDestroy } from '@angular/core';
import { SelectedThreatExceptionService } from '@common/backend/selected-entities';
import { ThreatException } from '@common/security/threat-exception';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { showMoreMenu } from '@mobile/blocks/more-menu-pop-over.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ThreatExceptionsService } from '../threat-exceptions.service';

const REMOVE = 'security.threat-exceptions.details.label-remove-exception';

/** The details of an exception, which decides whether threats with a certain signature are allowed or blocked. */
@Component({
  selector: 'app-threat-exception-overview',
  imports: [PAGE_PARTS, StaticFieldComponent],
  template: `
    <header id="threat-exception-overview-page-header">
      <app-header [headerOptions]="headerOptions">
        @if (exception && exceptions.hasPermissionToDelete()) {
          <button
            type="button"
            class="bar-button"
            right-side
            [attr.aria-label]="'global-common.more-actions' | translate"
            (click)="onMoreActions($event, exception)"
          >
            <i aria-hidden="true" class="qv-more"></i>
          </button>
        }
      </app-header>
    </header>
    <ion-content id="threat-exception-overview-page-content">
      @if (exception; as exception) {
        <div class="ion-padding-top padding-small">
          <app-static-field label="security.threats.details.label-name" [text]="exception.description" />
          <app-static-field
            label="security.threats.details.label-severity"
            [text]="exception.severity.getStr()"
            [iconClassWithColor]="exception.severity.getIconClassWithColor()"
          />
          <app-static-field
            label="security.threat-exceptions.details.label-action"
            [text]="exception.action.getStr()"
            [iconClassWithColor]="exception.action.getIconClassWithColor()"
          />
          <app-static-field
            label="security.threat-exceptions.details.label-added"
            [text]="exception.updatedDate.getFormattedDateTimeStr(true)"
          />
          <app-section-separator text="security.threats.details.label-signature">
            <app-static-field label="security.threats.details.label-category" [text]="exception.category.getStr()" />
            @if (exception.type) {
              <app-static-field label="security.threats.details.label-type" [text]="exception.type.getStr()" />
            }
          </app-section-separator>
        </div>
      }
    </ion-content>
  `,
})
export class ThreatExceptionOverviewPage implements OnDestroy {
  private readonly selectedThreatExceptionService =
    inject<SelectedThreatExceptionService<ThreatException>>(SelectedThreatExceptionService);
  protected readonly exceptions = inject(ThreatExceptionsService);
  private readonly translateService = inject(TranslateService);
  private readonly popoverController = inject(PopoverController);
  private readonly submitService = inject(SubmitService);

  protected readonly headerOptions = {
    headerTitleKey: 'security.threat-exceptions.details.title',
    backButtonDefaultHref: injectSitePath('tabs', 'security', 'threat-exceptions-list'),
    hasAlertsButton: true,
  };
  protected exception?: ThreatException;

  constructor() {
    injectScreenVisibility().whileVisible(() =>
      this.selectedThreatExceptionService
        .getSelectedNonNullObservable()
        .subscribe(exception => (this.exception = exception)),
    );
  }

  ngOnDestroy() {
    this.selectedThreatExceptionService.clearIfSelected(this.exception?.id);
  }

  protected async onMoreActions(event: Event, exception: ThreatException) {
    if (
      !(await showMoreMenu(
        this.popoverController,
        [{ id: REMOVE, label: this.translateService.instant(REMOVE) as string }],
        event,
      ))
    )
      return;
    this.exceptions.remove(exception);
    void this.submitService.leave(this.headerOptions.backButtonDefaultHref);
  }
}
