import { Accounts } from './accounts';
import { type Alert, nowInSeconds } from './alerts';
import { Domains } from './domains';
import { Nearby } from './nearby';
import { Sites } from './sites';

export interface Takeover {
  organisation: string;
  requestedBy: string;
  alert: Alert;
}

/** The data of the cloud service. All responses are derived from it. */
export class Model {
  readonly accounts = new Accounts();
  readonly sites = new Sites();
  readonly domains = new Domains(this.sites);
  readonly nearby = new Nearby();
  /** Phones that are registered for push notifications, by the user's e-mail address. Each account has at most one. */
  readonly phones = new Map<string, object>();
  /** Requests of organisations to manage a user's sites, by the user's e-mail address. */
  readonly takeovers = new Map<string, Takeover>();

  get isUpdateFailing(): boolean {
    return this.sites.all.some(({ maintenance }) => maintenance.isFailing);
  }

  set isUpdateFailing(isFailing: boolean) {
    for (const { maintenance } of this.sites.all) maintenance.isFailing = isFailing;
  }

  /** Whether clients and usage are frozen. Polling then returns the same data each time. */
  get isFrozen(): boolean {
    return this.sites.all.some(({ network }) => network.frozenSince !== undefined);
  }

  set isFrozen(isFrozen: boolean) {
    for (const { network } of this.sites.all)
      network.frozenSince = isFrozen ? (network.frozenSince ?? nowInSeconds()) : undefined;
  }
}
