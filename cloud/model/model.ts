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

/** What the cloud service knows. Every reply is derived from it; a reset builds a new one. */
export class Model {
  readonly accounts = new Accounts();
  readonly sites = new Sites();
  readonly domains = new Domains(this.sites);
  readonly nearby = new Nearby();
  /** The phone that last registered for push notifications, by e-mail. */
  readonly phones = new Map<string, object>();
  /** Organisations that ask to manage someone's sites, by that person's e-mail. */
  readonly takeovers = new Map<string, Takeover>();

  get isUpdateFailing(): boolean {
    return this.sites.all.some(({ maintenance }) => maintenance.isFailing);
  }

  set isUpdateFailing(isFailing: boolean) {
    for (const { maintenance } of this.sites.all) maintenance.isFailing = isFailing;
  }

  /** While it stands still nobody comes or goes and no usage changes: a poll brings nothing new. */
  get isStill(): boolean {
    return this.sites.all.some(({ network }) => network.stillSince !== undefined);
  }

  set isStill(isStill: boolean) {
    for (const { network } of this.sites.all)
      network.stillSince = isStill ? (network.stillSince ?? nowInSeconds()) : undefined;
  }
}
