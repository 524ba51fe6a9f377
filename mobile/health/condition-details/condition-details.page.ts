import { Component, inject, OnDestroy } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { HealthProblemItem } from '@common/health/health-problem-item';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { ConditionDetailsService } from '@mobile/site/condition-details.service';
import { NavigationService } from '@mobile/site/navigation.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** A health problem at the selected time, with its causes and solutions. */
@Component({
  selector: 'app-health-condition-details',
  imports: [PAGE_PARTS, StaticFieldComponent],
  templateUrl: './condition-details.page.html',
  styles: `
    ul {
      margin: 0;
      padding: 0 var(--qv-space-4) var(--qv-space-2) calc(var(--qv-space-4) + 1.25em);
    }
    li + li {
      margin-top: var(--qv-space-2);
    }
    button {
      padding: 0 var(--qv-space-4);
    }
  `,
})
export class HealthConditionDetailsPage implements OnDestroy {
  protected readonly conditionDetailsService = inject(ConditionDetailsService);
  private readonly navigationService = inject(NavigationService);
  private readonly pluralService = inject(PluralService);
  private readonly translateService = inject(TranslateService);
  private readonly phoneBrowser = inject(PhoneBrowser);

  protected readonly headerOptions = { headerTitleKey: 'system-health.details.title', hasAlertsButton: true };
  protected readonly condition = toSignal(this.conditionDetailsService.getSelectedCondition$());

  constructor() {
    injectScreenVisibility().whileVisible(() => {
      this.conditionDetailsService.startPolling();
      return () => this.conditionDetailsService.stopPolling();
    });
  }

  ngOnDestroy() {
    this.conditionDetailsService.clearCondition();
  }

  protected getHeading(key: string, texts: string[]) {
    return selectPlural(this.pluralService.createPluralMapping(key), texts.length) ?? '';
  }

  protected canShowSource({ category, sourceId }: HealthProblemItem) {
    return (
      !this.conditionDetailsService.isEntityRemoved &&
      !!sourceId &&
      this.navigationService.hasConditionEntityScreen(category, sourceId)
    );
  }

  protected showSource({ category, sourceId }: HealthProblemItem) {
    this.navigationService.navigateToConditionEntity(category, sourceId);
  }

  protected showAlert(alertId: string) {
    this.navigationService.navigateToAlertDetails(alertId);
  }

  protected openTroubleshooting() {
    void this.phoneBrowser.open(this.translateService.instant('online-help-url') as string);
  }
}
