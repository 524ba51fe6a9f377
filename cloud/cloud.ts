import { type CloudAddresses, demoCloud } from '@common/wire/demo-cloud';
import { Faults } from './demo/faults';
import { Outbox } from './demo/outbox';
import { Phone } from './demo/phone';
import { DEMONSTRATION_ACCOUNTS, createDemonstration } from './model/demonstration';
import type { Model } from './model/model';
import type { CloudSettings } from './settings';
import { Credentials } from './sso/credentials';
import { AccountServiceState, SignOnState } from './sso/issued-tokens';
import { AccessTokens } from './sso/tokens';

/** A request that the application shouldn't have sent, or that the simulated cloud failed to process. */
export interface RequestProblem {
  method: string;
  /** Without the query, which may contain secrets. */
  path: string;
  reason: string;
}

/** The state of the simulated cloud. `reset` restores the initial state. */
export class Cloud {
  readonly phone = new Phone();
  model!: Model;
  outbox!: Outbox;
  faults!: Faults;
  credentials!: Credentials;
  signOn!: SignOnState;
  accountService!: AccountServiceState;
  accessTokens!: AccessTokens;
  problems!: RequestProblem[];
  private readonly initialSettings: CloudSettings;

  constructor(public settings: CloudSettings) {
    this.initialSettings = { ...settings };
    this.reset();
  }

  reset(): void {
    this.settings = { ...this.initialSettings, port: this.settings.port };
    this.model = createDemonstration(this.settings.isLarge);
    this.outbox = new Outbox();
    this.faults = new Faults();
    this.credentials = new Credentials(this.model.accounts, this.settings);
    for (const { email, isLocked } of DEMONSTRATION_ACCOUNTS) if (isLocked) this.credentials.lock(email, Infinity);
    this.signOn = new SignOnState();
    this.accountService = new AccountServiceState();
    this.accessTokens = new AccessTokens();
    this.problems = [];
    this.phone.reset();
  }

  readonly addresses = (): CloudAddresses => demoCloud(this.settings.port);

  reportProblem(problem: RequestProblem): void {
    this.problems.push(problem);
    console.error(`cloud: ${problem.method} ${problem.path}: ${problem.reason}`);
  }
}
