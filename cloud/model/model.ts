import { Accounts } from './accounts';
import { fillDemonstration } from './demonstration';
import { Sites } from './sites';

/** The demonstration network as the cloud service knows it. Every reply is derived from it; a reset builds a new one. */
export class Model {
  readonly accounts = new Accounts();
  readonly sites = new Sites();
  /** The phone that last registered for push notifications, by e-mail. */
  readonly phones = new Map<string, object>();

  constructor(readonly isLarge: boolean) {
    fillDemonstration(this);
  }
}
