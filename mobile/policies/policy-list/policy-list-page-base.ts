import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { copyToEdit } from '@common/backend/copy-to-edit';
import type { QueryParams, ReadOptions } from '@common/backend/rest.datasource';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import type { Policy } from '@common/policies/policy';
import type { PolicyContainer } from '@common/policies/policy-container';
import { PolicyDisplayText } from '@common/policies/policy-display-text';
import { ScheduleStateEnum } from '@common/schedules/schedule-state-enum';
import { NavController } from '@ionic/angular/nav-controller';
import type { HeaderOptions } from '@mobile/blocks/header.component';
import { injectShownScreen } from '@mobile/shell/shown-screen';
import { TranslateService } from '@ngx-translate/core';

export interface PolicyDisplayItem {
  policy: Policy;
  priority: number;
  name: string;
  description: string;
}

interface Named {
  id: string;
  name: string;
}

/** The pages of a network, of an application category and of the firewall open the list with what rules them. */
export interface PolicyListState {
  network?: Named;
  application?: Named;
  firewall?: unknown;
}

/** What the lists of a site's and of a domain's policies have in common. */
@Directive()
export abstract class PolicyListPageBase {
  protected readonly navController = inject(NavController);
  protected readonly translateService = inject(TranslateService);
  private readonly policiesDatasource = inject(PoliciesDatasource);

  protected abstract readonly headerOptions: HeaderOptions;

  /** The one thing that the list is limited to. */
  protected readonly filter = this.readFilter(
    inject(Router).getCurrentNavigation()?.extras.state as PolicyListState | undefined,
  );
  protected container?: PolicyContainer;
  protected rows: PolicyDisplayItem[] = [];
  /** The person has moved rows, and neither applied nor discarded that. */
  protected policyOrderChanged = false;
  /** On its way. */
  private applied?: PolicyContainer;
  protected readonly reading = injectShownScreen().read(
    this.policiesDatasource,
    container => this.take(container),
    this.filter?.options,
  );

  constructor() {
    this.translateService.onLangChange.pipe(takeUntilDestroyed()).subscribe(() => {
      if (!this.policyOrderChanged) this.fillRows();
    });
  }

  /** The new order, which holds once it is applied. */
  protected reorder(rows: PolicyDisplayItem[]) {
    this.rows = rows.map((row, index) => ({ ...row, priority: index + 1 }));
    this.policyOrderChanged = true;
  }

  protected discardChanges() {
    this.policyOrderChanged = false;
    this.fillRows();
  }

  /** What was applied shows until the service has answered, whatever is read meanwhile. */
  protected applyChanges() {
    if (!this.container) return;
    const copy = (this.applied = copyToEdit(this.applied ?? this.container));
    copy.policies = this.rows.flatMap(({ policy }) => copy.getEntity(policy.id) ?? []);
    this.policyOrderChanged = false;
    const settle = () => {
      // a later one decides
      if (this.applied !== copy) return;
      this.applied = undefined;
      if (!this.policyOrderChanged) this.fillRows();
    };
    this.policiesDatasource
      .typedUpdate(copy)
      .subscribe({ next: container => (this.container = container), error: settle, complete: settle });
  }

  private take(container: PolicyContainer) {
    if (this.policyOrderChanged || this.applied) return;
    this.container = container;
    this.fillRows();
  }

  private fillRows() {
    this.rows = (this.container?.getFilteredEntities() ?? []).map(policy => ({
      policy,
      priority: policy.displayedPriority,
      name: PolicyDisplayText.getName(policy, this.translateService),
      description: this.getPolicyDescriptionFragments(policy).join(' '),
    }));
  }

  private getPolicyDescriptionFragments({ action, capabilities, isEnabled, policyType, schedule }: Policy): string[] {
    const names = {
      action: this.translateService.instant(action.getStr()) as string,
      type: this.translateService.instant(policyType.getStr()) as string,
    };
    const texts: string[] = [this.translateService.instant('policies.text-action-of-type', names)];
    if (!capabilities?.schedule) return texts;
    const state = isEnabled ? ScheduleStateEnum.ACTIVE : ScheduleStateEnum.INACTIVE;
    return [
      ...texts,
      '-',
      (isEnabled && schedule?.getName()) || (this.translateService.instant(state.getLongName()) as string),
    ];
  }

  private readFilter({ network, application, firewall }: PolicyListState = {}):
    { options: ReadOptions; label: string } | undefined {
    const entity = network ?? application;
    if (!entity && !firewall) return undefined;
    const params: QueryParams = network
      ? { effectiveOnNetworkId: network.id }
      : application
        ? { effectiveOnApplicationCategory: application.id }
        : { effectiveFirewallPolicies: true };
    const label: string = entity
      ? this.translateService.instant('portal-view.text-filter-for', { entityName: entity.name })
      : this.translateService.instant('portal-view.text-filter-for-firewall');
    return { options: { params }, label };
  }
}
