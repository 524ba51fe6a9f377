/** Endpoints for the account of the signed-in user. */
import Type from 'typebox';
import { ApiLanguage, ApiThemingMode, ApiTourAction } from '@common/wire/application';
import { ApiCountryCode } from '@common/wire/countries';
import type { Account } from '../model/accounts';
import type { Rest } from './rest';
import { oneOf } from '../validation';

const UserUpdate = Type.Object({
  notificationSettings: Type.Optional(Type.Record(Type.String(), Type.Boolean())),
  preferredLanguage: Type.Optional(oneOf(ApiLanguage)),
  themingMode: Type.Optional(oneOf(ApiThemingMode)),
  countryCode: Type.Optional(oneOf(ApiCountryCode)),
  // can only be turned off here: to turn it on, the user enrols an authenticator app at the sign-on service
  isMfaEnabled: Type.Optional(Type.Literal(false)),
  recoveryEmail: Type.Optional(Type.String({ minLength: 3, maxLength: 100 })),
});
const MarketingFlags = Type.Object({ promotionalOffersEmailEnabled: Type.Boolean() });
const Tour = Type.Object({ tourName: Type.String() });

export function users(rest: Rest): void {
  rest.account.get('users', ({ account }) => userRecord(account));

  for (const path of ['users', 'users/:id'])
    rest.account.put(path, { body: UserUpdate }, ({ account, body: { isMfaEnabled, ...changes } }) => {
      Object.assign(account, changes);
      if (isMfaEnabled === false) delete account.authenticatorKey;
      return userRecord(account);
    });

  rest.account.delete('users', {}, ({ model, account }) => {
    for (const site of model.sites.of(account))
      site.members = site.members.filter(member => member.email !== account.email);
    model.accounts.remove(account);
  });

  rest.account.get('users/marketingFlags', ({ account }) => marketingFlags(account));

  rest.account.put('users/marketingFlags', { body: MarketingFlags }, ({ account, body }) => {
    account.promotionalOffersEmailEnabled = body.promotionalOffersEmailEnabled;
    return marketingFlags(account);
  });

  rest.account.action('users/tour', ApiTourAction.IsTourAvailable, { body: Tour }, ({ account, body }) => ({
    isTourActive: !account.seenTours.has(body.tourName),
  }));

  rest.account.action('users/tour', ApiTourAction.DeactivateTour, { body: Tour }, ({ account, body }) => {
    account.seenTours.add(body.tourName);
    return { isTourActive: false };
  });
}

const marketingFlags = ({ promotionalOffersEmailEnabled }: Account) => ({ promotionalOffersEmailEnabled });

function userRecord(account: Account): object {
  const {
    id,
    email,
    recoveryEmail,
    yorbId,
    yorbSingleCustomerId,
    countryCode,
    preferredLanguage,
    themingMode,
    notificationSettings,
  } = account;
  return {
    id,
    email,
    isMfaEnabled: !!account.authenticatorKey,
    recoveryEmail,
    yorbId,
    yorbSingleCustomerId,
    countryCode,
    preferredLanguage,
    themingMode,
    notificationSettings,
  };
}
