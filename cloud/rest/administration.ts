/** Endpoints for the name and location of a site, its accounts, and access for support. */
import { randomBytes, randomUUID } from 'node:crypto';
import Type from 'typebox';
import { ApiSitePermission, ApiSiteRole } from '@common/wire/access';
import { ApiCountryCode } from '@common/wire/countries';
import { ApiAdministrationAction } from '@common/wire/sites';
import type { Cloud } from '../cloud';
import type { Account } from '../model/accounts';
import { nowInSeconds } from '../model/alerts';
import { capabilitiesOf } from '../model/capabilities';
import { permissionsOf, roleOf, type Site, type SiteMember } from '../model/sites';
import { badRequest, conflict, forbidden, notFound } from '../http-error';
import type { Rest, SiteCall } from './rest';
import { GeoLocation } from './sites';
import { oneOf } from '../validation';

const Update = Type.Object({
  siteName: Type.String({ minLength: 1, maxLength: 64 }),
  regulatoryDomain: Type.Optional(oneOf(ApiCountryCode)),
  configuredLocation: Type.Optional(GeoLocation),
});
const Email = Type.String({ minLength: 3, maxLength: 100 });

export function administration(rest: Rest): void {
  const {
    AdministrationUpdateAll,
    AdministrationExecuteAddAccount,
    AdministrationExecuteChangeRole,
    AdministrationExecuteCheckAccount,
  } = ApiSitePermission;

  // The same member list looks different to each caller: isCurrentUser and capabilities depend on
  // who asks, and the web UI token is left undefined unless the caller's role includes the
  // permission to read it.
  rest.site.get('administration', ({ model, site, account }) => ({
    siteName: site.name,
    regulatoryDomain: site.countryCode,
    configuredLocation: site.configuredLocation,
    detectedLocation: site.detectedLocation,
    accounts: site.members.map(member => {
      // A member without a matching account is still listed, with an undefined userId and all
      // three flags false.
      const memberAccount = model.accounts.find(member.email);
      return {
        userId: memberAccount?.id,
        email: member.email,
        isActivated: !!memberAccount?.isActivated,
        isCurrentUser: memberAccount === account,
        isMfaEnabled: !!memberAccount?.authenticatorKey,
        roleOnSite: member.role,
        capabilities: accountCapabilities(site, account, member),
      };
    }),
    supportToken: site.supportToken,
    deviceWebUiToken: permissionsOf(account, site).includes(ApiSitePermission.AdministrationReadDeviceWebUiToken)
      ? { token: site.deviceWebUiToken }
      : undefined,
    isMaintenanceMode: site.isMaintenanceMode,
  }));

  // The name is required and replaced on each call. The other two fields are written only when
  // they are sent, so leaving one out keeps the stored value.
  rest.site.put('administration', { permission: AdministrationUpdateAll, body: Update }, ({ site, body }) => {
    site.name = body.siteName;
    if (body.regulatoryDomain) site.countryCode = body.regulatoryDomain;
    if (body.configuredLocation) site.configuredLocation = body.configuredLocation;
    return {
      siteName: site.name,
      regulatoryDomain: site.countryCode,
      configuredLocation: site.configuredLocation,
      detectedLocation: site.detectedLocation,
    };
  });

  rest.site.action(
    'administration',
    ApiAdministrationAction.CheckAccount,
    { permission: AdministrationExecuteCheckAccount, body: Type.Object({ email: Email }) },
    ({ model, body }) => ({
      exists: !!model.accounts.find(body.email),
    }),
  );

  rest.site.action(
    'administration',
    ApiAdministrationAction.AddAccount,
    {
      permission: AdministrationExecuteAddAccount,
      body: Type.Object({ email: Email, roleOnSite: oneOf(ApiSiteRole) }),
    },
    ({ cloud, site, body }) => {
      // Checked before invite runs, so a full site neither creates an account nor sends a message.
      if (site.members.length >= capabilitiesOf(site).maxUserAccountCount)
        throw conflict('The site has the maximum number of accounts');
      // The argument is evaluated before the push. If invite throws because the address already
      // has access, the member list stays as it was.
      site.members.push({ email: invite(cloud, site, body.email), role: body.roleOnSite });
    },
  );

  // No fixed permission is declared, because the right depends on the member concerned: users may
  // remove themselves without being administrators. The check is made by memberOn.
  rest.site.action(
    'administration',
    ApiAdministrationAction.RemoveAccount,
    { body: Type.Object({ email: Email }) },
    call => {
      const member = memberOn(call, ({ email }) => email === call.body.email.toLowerCase(), 'removeAccess');
      call.site.members = call.site.members.filter(one => one !== member);
    },
  );

  // Hands a membership over to another address. The last administrator may do this too, since
  // transferAccess doesn't depend on how many administrators are left.
  rest.site.action(
    'administration',
    ApiAdministrationAction.ReplaceAccount,
    { body: Type.Object({ currentAccountEmail: Email, newAccountEmail: Email }) },
    call => {
      const member = memberOn(
        call,
        ({ email }) => email === call.body.currentAccountEmail.toLowerCase(),
        'transferAccess',
      );
      // Only the address changes, so the new user takes over the role. If the new address is
      // already a member, invite throws and the old one stays in place.
      member.email = invite(call.cloud, call.site, call.body.newAccountEmail);
    },
  );

  rest.site.action(
    'administration',
    ApiAdministrationAction.ChangeRole,
    {
      permission: AdministrationExecuteChangeRole,
      body: Type.Object({ accountId: Type.String(), roleOnSite: oneOf(ApiSiteRole) }),
    },
    call => {
      // Members are stored by email, so the account id is resolved through the account of each
      // member. A member without an account yields undefined and can't match.
      const member = memberOn(
        call,
        ({ email }) => call.model.accounts.find(email)?.id === call.body.accountId,
        'changeRole',
      );
      member.role = call.body.roleOnSite;
    },
  );

  // Registers the two opposite actions with one handler. Here void discards the value of the
  // assignment, so the handler returns nothing.
  for (const isOn of [true, false])
    rest.site.action(
      'administration',
      isOn ? ApiAdministrationAction.EnableMaintenanceMode : ApiAdministrationAction.DisableMaintenanceMode,
      { permission: AdministrationUpdateAll },
      ({ site }) => void (site.isMaintenanceMode = isOn),
    );

  rest.site.action(
    'administration',
    ApiAdministrationAction.GenerateSupportToken,
    { permission: ApiSitePermission.AdministrationExecuteGenerateSupportToken },
    ({ site }) => {
      // Four random bytes give eight hexadecimal digits. The token is valid for 7 × 86,400 =
      // 604,800 seconds, and a new one replaces the one before.
      site.supportToken = {
        token: randomBytes(4).toString('hex').toUpperCase(),
        validUntil: nowInSeconds() + 7 * 86_400,
      };
      return { supportToken: site.supportToken };
    },
  );
}

type AccountCapability = 'transferAccess' | 'removeAccess' | 'changeRole';

/** Returns what the user may do with an account of the site. The last administrator can't be removed. */
function accountCapabilities(site: Site, account: Account, member: SiteMember): Record<AccountCapability, boolean> {
  const isAdministrator = roleOf(account, site) === ApiSiteRole.Administrator;
  const isSelf = member.email === account.email;
  // True just for an administrator with no other beside them. With two administrators either can
  // be removed; once one is gone, removeAccess turns false for the other, even when they ask for
  // it themselves.
  const isLast =
    member.role === ApiSiteRole.Administrator &&
    site.members.filter(({ role }) => role === ApiSiteRole.Administrator).length === 1;
  // A role change needs no check of isLast: the caller must be an administrator and can't be the
  // member concerned, so at least the caller remains an administrator.
  return {
    transferAccess: isAdministrator,
    removeAccess: (isAdministrator || isSelf) && !isLast,
    changeRole: isAdministrator && !isSelf,
  };
}

/**
 * Finds a member and checks the caller's right in one step, so that the actions can change the
 * result directly. It uses the same rules that the GET endpoint reports as capabilities. A missing
 * member is reported before a missing right.
 */
function memberOn(
  { site, account }: SiteCall,
  matches: (member: SiteMember) => boolean,
  capability: AccountCapability,
): SiteMember {
  const member = site.members.find(matches);
  if (!member) throw notFound('Account');
  if (!accountCapabilities(site, account, member)[capability]) throw forbidden('You may not do this with the account');
  return member;
}

/** Sends an invitation to the site. A new user gets an account that is pending until they choose a password. */
function invite({ model, outbox, accountService, addresses }: Cloud, site: Site, address: string): string {
  // Addresses are stored in lower case. The duplicate check here and the lookups for removal and
  // replacement compare exact strings and rely on this.
  const email = address.toLowerCase();
  if (site.members.some(member => member.email === email))
    throw badRequest('The account already has access to the site');
  const account = model.accounts.find(email);
  if (account?.isActivated) outbox.send(email, `You can now use ${site.name}`, 'Open the application to see the site.');
  else {
    // An account that is still pending is reused, for example when a second site invites the same
    // person. The random password is only a filler that is neither returned nor sent.
    if (!account) model.accounts.add({ email, password: randomUUID(), isActivated: false });
    const link = `${addresses().ssoFqdn}/new-password?token=${accountService.passwordResets.issue(email)}`;
    outbox.send(
      email,
      `You are invited to ${site.name}`,
      'Open this link to choose a password for your Vantrel account.',
      link,
    );
  }
  return email;
}
