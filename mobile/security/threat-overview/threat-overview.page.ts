import { Component, inject, OnDestroy } from '@angular/core';
import { SelectedThreatService } from '@common/backend/selected-entities';
import { SecurityThreatEvent } from '@common/security/security-threat-event';
import { SecurityThreatExceptionsDatasource } from '@common/security/security-threat-exceptions.datasource';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { MoreMenuItem, showMoreMenu } from '@mobile/blocks/more-menu-pop-over.component';
import { WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ThreatExceptionsService } from '../threat-exceptions.service';

/** A threat: its type, whether it was blocked, its source and its destination. */
@Component({
  selector: 'app-threat-overview',
  imports: [PAGE_PARTS, StaticFieldComponent],
  templateUrl: './threat-overview.page.html',
})
export class ThreatOverviewPage implements OnDestroy {
  private readonly selectedThreatService = inject<SelectedThreatService<SecurityThreatEvent>>(SelectedThreatService);
  private readonly securityThreatExceptionsDatasource = inject(SecurityThreatExceptionsDatasource);
  private readonly exceptions = inject(ThreatExceptionsService);
  private readonly translateService = inject(TranslateService);
  private readonly popoverController = inject(PopoverController);
  private readonly submitService = inject(SubmitService);
  private readonly sitePath = injectSitePath();

  protected readonly headerOptions = {
    headerTitleKey: 'security.threats.details.title',
    backButtonDefaultHref: `${this.sitePath}/tabs/security/threat-list`,
    hasAlertsButton: true,
  };
  protected threat?: SecurityThreatEvent;
  protected warningExceptionBanner?: WarningRowOptions;
  private exceptionIds: string[] = [];

  constructor() {
    const screen = injectScreenVisibility();
    screen.whileVisible(() =>
      this.selectedThreatService.getSelectedNonNullObservable().subscribe(threat => {
        this.threat = threat;
        this.setBanner(threat);
      }),
    );
    screen.read(this.securityThreatExceptionsDatasource, ({ threatExceptionList }) => {
      this.exceptionIds = threatExceptionList.map(({ id }) => id);
      if (this.threat) this.setBanner(this.threat);
    });
  }

  ngOnDestroy() {
    this.selectedThreatService.clearIfSelected(this.threat?.id);
  }

  protected getMenuItems(threat: SecurityThreatEvent): MoreMenuItem[] {
    if (!this.exceptions.hasPermissionToAdd()) return [];
    const item = (label: string) => [{ id: label, label: this.translateService.instant(label) as string }];
    if (threat.canAddAllowException()) return item('security.threats.details.label-allow-exception');
    return threat.canAddBlockException() ? item('security.threats.details.label-block-exception') : [];
  }

  protected async onMoreActions(event: Event, threat: SecurityThreatEvent) {
    if (!(await showMoreMenu(this.popoverController, this.getMenuItems(threat), event))) return;
    this.exceptions.add(threat);
    void this.submitService.leave(this.headerOptions.backButtonDefaultHref);
  }

  private setBanner(threat: SecurityThreatEvent) {
    const { exceptionCreationDate, signatureId } = threat;
    if (!exceptionCreationDate) return (this.warningExceptionBanner = undefined);
    const exceptionPath = `${this.sitePath}/security/threat-exception-overview/${encodeURIComponent(signatureId)}`;
    return (this.warningExceptionBanner = {
      type: 'blocked',
      text: {
        textTemplate: threat.isThreatBlocked()
          ? 'security.threats.details.banner-block-exception'
          : 'security.threats.details.banner-allow-exception',
        replace: { date: { text: exceptionCreationDate.getFormattedDateTimeStr(true), isEntityName: true } },
      },
      ...(this.exceptionIds.includes(signatureId) && {
        anchor: { text: 'security.threats.details.anchor-view-exception', anchorProps: { routerLink: exceptionPath } },
      }),
    });
  }
}
