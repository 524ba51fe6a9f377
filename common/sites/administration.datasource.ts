import { Injectable } from '@angular/core';
import { ActionOptions, ReadOptions, RestDatasource, UpdateOptions } from '@common/backend/rest.datasource';
import { UserSiteRoleEnum } from '@common/core/user-site-role-enum';
import { ApiAdministrationAction } from '@common/wire/sites';
import { map, Observable } from 'rxjs';

import { SiteAdministration, SiteAdministrationContainer, SiteAdministrationReply } from './site-administration';

/**
 * Actions that can remove the user's own access to the site. If the response is lost and reading the site then fails
 * with 404, the action has succeeded.
 */
const ACCESS_REMOVING_ACTIONS = [ApiAdministrationAction.RemoveAccount, ApiAdministrationAction.ReplaceAccount];

/** The name, location and accounts of the site, and its access for technical support. */
@Injectable({ providedIn: 'root' })
export class AdministrationDatasource extends RestDatasource<SiteAdministrationContainer> {
  protected readonly resourcePath = 'administration';
  protected readonly objectType = SiteAdministrationContainer;
  protected override readonly toModel = (reply: SiteAdministrationReply) => new SiteAdministration(reply);
  protected override readonly atomicKeys = [['configuredLocation']];

  /** Repeats the read if the user's changes are saved meanwhile: the response could contain the old name of the site. */
  override getOnce(options?: ReadOptions) {
    return this.repeatReadAfterWrite(() => super.getOnce(options));
  }

  updateTyped(administration: SiteAdministration, options?: UpdateOptions) {
    return this.update<SiteAdministrationReply>(administration, options).pipe(map(this.toModel));
  }

  /** Changes the name of the site. Sends no other settings. */
  rename(siteName: string, options?: UpdateOptions): Observable<unknown> {
    return this.update({ prepareData: () => ({ siteName }) }, options);
  }

  checkAccount(email: string): Observable<boolean> {
    return this.sendAction<{ exists?: boolean }>(ApiAdministrationAction.CheckAccount, { email }, undefined, {
      kind: 'query',
    }).pipe(map(reply => !!reply?.exists));
  }

  addAccount(email: string, roleOnSite: string): Observable<unknown> {
    const isDone = (site: SiteAdministration) => !!site.findAccount(email);
    return this.sendAction(ApiAdministrationAction.AddAccount, { email, roleOnSite }, isDone, { isIdempotent: false });
  }

  revokeAccount(email: string): Observable<unknown> {
    return this.sendAction(ApiAdministrationAction.RemoveAccount, { email }, site => !site.findAccount(email));
  }

  transferAccount(currentAccountEmail: string, newAccountEmail: string): Observable<unknown> {
    const isDone = (site: SiteAdministration) =>
      !!site.findAccount(newAccountEmail) && !site.findAccount(currentAccountEmail);
    const body = { currentAccountEmail, newAccountEmail };
    return this.sendAction(ApiAdministrationAction.ReplaceAccount, body, isDone, { isIdempotent: false });
  }

  changeRole(accountId: string, role: UserSiteRoleEnum): Observable<unknown> {
    const isDone = ({ accounts }: SiteAdministration) =>
      accounts.some(({ userId, roleOnSite }) => userId === accountId && roleOnSite === role);
    return this.sendAction(ApiAdministrationAction.ChangeRole, { accountId, roleOnSite: role.getApiId() }, isDone);
  }

  enableMaintenanceMode(): Observable<unknown> {
    return this.sendAction(
      ApiAdministrationAction.EnableMaintenanceMode,
      {},
      ({ isMaintenanceMode }) => isMaintenanceMode,
    );
  }

  disableMaintenanceMode(): Observable<unknown> {
    return this.sendAction(
      ApiAdministrationAction.DisableMaintenanceMode,
      {},
      ({ isMaintenanceMode }) => !isMaintenanceMode,
    );
  }

  /** Creates a code for technical support. Returns an empty string if the response contains no code. */
  generateTechSupportCode(): Observable<string> {
    return this.sendAction<SiteAdministrationReply>(
      ApiAdministrationAction.GenerateSupportToken,
      {},
      ({ supportToken }) => !!supportToken && !supportToken.isExpired,
    ).pipe(map(reply => reply?.supportToken?.token ?? ''));
  }

  private sendAction<R = unknown>(
    action: ApiAdministrationAction,
    body: object,
    isDone?: (site: SiteAdministration) => boolean,
    options?: ActionOptions,
  ): Observable<R | undefined> {
    return this.executeAction<R | undefined>(
      { prepareData: () => body },
      {
        ...options,
        action,
        isDone: isDone && (container => isDone(container.getAdministration())),
        removesAccess: ACCESS_REMOVING_ACTIONS.includes(action),
      },
    );
  }
}
