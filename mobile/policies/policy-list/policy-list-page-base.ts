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
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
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

/**
 * The navigation state for a filtered list. For example, the page of a network passes the network, and the list shows
 * only the policies that affect this network.
 */
export interface PolicyListState {
  network?: Named;
  application?: Named;
  firewall?: unknown;
}

/** Base of the lists of policies, for a site and for a domain. */
@Directive()
export abstract class PolicyListPageBase {
  protected readonly navController = inject(NavController);
  protected readonly translateService = inject(TranslateService);
  private readonly policiesDatasource = inject(PoliciesDatasource);

  protected abstract readonly headerOptions: HeaderOptions;

  /** If set, the list shows only the policies that affect this entity. */
  protected readonly filter = this.readFilter(
    inject(Router).getCurrentNavigation()?.extras.state as PolicyListState | undefined,
  );
  protected container?: PolicyContainer;
  protected rows: PolicyDisplayItem[] = [];
  /** True if the user has moved rows, but not yet saved or discarded the new order. */
  protected policyOrderChanged = false;
  /** The new order while it is being saved. */
  private pendingOrder?: PolicyContainer;
  protected readonly loadState = injectScreenVisibility().read(
    this.policiesDatasource,
    container => this.showPolicies(container),
    this.filter?.options,
  );

  constructor() {
    this.translateService.onLangChange.pipe(takeUntilDestroyed()).subscribe(() => {
      if (!this.policyOrderChanged) this.fillRows();
    });
  }

  /** Shows the new order. It isn't saved before the user applies it. */
  protected reorder(rows: PolicyDisplayItem[]) {
    this.rows = rows.map((row, index) => ({ ...row, priority: index + 1 }));
    this.policyOrderChanged = true;
  }

  protected discardChanges() {
    this.policyOrderChanged = false;
    this.fillRows();
  }

  /**
   * Saves the new order. Until the response arrives, the list ignores polled data, which may still have the old order.
   */
  protected applyChanges() {
    if (!this.container) return;
    const copy = (this.pendingOrder = copyToEdit(this.pendingOrder ?? this.container));
    copy.policies = this.rows.flatMap(({ policy }) => copy.getEntity(policy.id) ?? []);
    this.policyOrderChanged = false;
    const finish = () => {
      // ignores this result if the user has saved another order in the meantime
      if (this.pendingOrder !== copy) return;
      this.pendingOrder = undefined;
      if (!this.policyOrderChanged) this.fillRows();
    };
    this.policiesDatasource
      .typedUpdate(copy)
      .subscribe({ next: container => (this.container = container), error: finish, complete: finish });
  }

  private showPolicies(container: PolicyContainer) {
    if (this.policyOrderChanged || this.pendingOrder) return;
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
    let params: QueryParams = { effectiveFirewallPolicies: true };
    if (network) params = { effectiveOnNetworkId: network.id };
    else if (application) params = { effectiveOnApplicationCategory: application.id };
    const label: string = entity
      ? this.translateService.instant('portal-view.text-filter-for', { entityName: entity.name })
      : this.translateService.instant('portal-view.text-filter-for-firewall');
    return { options: { params }, label };
  }
}
