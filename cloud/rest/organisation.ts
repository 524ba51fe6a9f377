/** Endpoints for organisations that manage other customers' networks, as far as the phone application needs them. */
import Type from 'typebox';
import { ApiSiteRole, ApiYorbPermission, ApiYorbType, ApiYorbUserRole } from '@common/wire/access';
import { ApiTakeoverAction } from '@common/wire/sites';
import type { Account } from '../model/accounts';
import type { Model } from '../model/model';
import { notFound } from '../http-error';
import { listOf, type Rest } from './rest';

const SiteIds = Type.Object({ siteIds: Type.Array(Type.String()) });

export function organisation(rest: Rest): void {
  // the application sends this request for every user who opens a domain, even without an organisation
  rest.organisation.get('permissions', ({ account }) => ({
    permissions: account.yorbId ? Object.values(ApiYorbPermission).map(permission => ({ permission })) : [],
  }));

  rest.organisation.get('yorbAccount', ({ account }) => {
    if (!account.yorbId) throw notFound('Organisation');
    return {
      id: account.yorbId,
      name: 'Northwind IT',
      ownerEmail: account.email,
      yorbType: account.yorbSingleCustomerId ? ApiYorbType.SingleCustomer : ApiYorbType.MultiCustomer,
      singleCustomerId: account.yorbSingleCustomerId,
      currentUserAccount: {
        id: account.id,
        email: account.email,
        role: ApiYorbUserRole.Owner,
        isActivated: true,
        isMfaEnabled: !!account.authenticatorKey,
      },
      capabilities: { capabilities: [] },
    };
  });

  // The simulated organisation has no customers of its own.
  rest.organisation.get('customers/:customerId/sites', () => listOf([]));

  rest.account.get('yorbTakeover', ({ model, account }) => {
    const { alert, organisation, requestedBy } = takeoverOf(model, account);
    return {
      id: alert.id,
      alertId: alert.id,
      yorbId: organisation,
      yorbName: organisation,
      yorbUserEmail: requestedBy,
      sites: administeredBy(model, account).map(site => ({
        siteId: site.id,
        siteName: site.name,
        siteAccounts: site.members.map(({ email, role }) => ({
          id: model.accounts.find(email)?.id,
          email,
          isCurrentUser: email === account.email,
          roleOnSite: role,
        })),
      })),
    };
  });

  rest.account.action(
    'yorbTakeover',
    ApiTakeoverAction.AcceptYorbTakeoverRequest,
    { body: SiteIds },
    ({ model, account, body }) => {
      const { requestedBy } = takeoverOf(model, account);
      for (const site of administeredBy(model, account))
        if (body.siteIds.includes(site.id)) site.members.push({ email: requestedBy, role: ApiSiteRole.Administrator });
      model.takeovers.delete(account.email);
    },
  );

  rest.account.action('yorbTakeover', ApiTakeoverAction.DenyYorbTakeoverRequest, {}, ({ model, account }) => {
    takeoverOf(model, account);
    model.takeovers.delete(account.email);
  });
}

function takeoverOf(model: Model, account: Account) {
  const takeover = model.takeovers.get(account.email);
  if (!takeover) throw notFound('Takeover request');
  return takeover;
}

const administeredBy = (model: Model, account: Account) =>
  model.sites.all.filter(site =>
    site.members.some(({ email, role }) => email === account.email && role === ApiSiteRole.Administrator),
  );
