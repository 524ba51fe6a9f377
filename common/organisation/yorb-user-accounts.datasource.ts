/*
 * Manages the user accounts of a managing organisation. Replies are converted to `YorbUserAccount`
 * objects, in which missing values get defaults, and `YorbUserAccountList` combines them with the
 * limit on their number. For saving, `prepareData` reduces an account to its ID, address and role.
 * Creating, updating and batch updating send that form and convert the replies with `toAccount`,
 * so callers receive new objects.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';
import { EntityBase } from '@common/core/entity-base';
import { EnumBase } from '@common/core/enum-base';
import { readEach } from '@common/core/lists';
import { UserAccountStatusEnum } from '@common/sites/user-account-status-enum';
import { ApiYorbUserRole } from '@common/wire/access';
import { map } from 'rxjs';

/** Role of a user in a managing organisation. */
export class YorbUserAccountRoleEnum extends EnumBase {
  /**
   * Must precede the roles, since static fields are initialised in the order in which they are
   * written.
   */
  static readonly members: YorbUserAccountRoleEnum[] = [];
  static readonly OWNER = this.addRanked({
    apiId: ApiYorbUserRole.Owner,
    str: 'yorb-user-account-role-enum.OWNER.str',
  });
  static readonly SUPER_ADMIN = this.addRanked({
    apiId: ApiYorbUserRole.SuperAdmin,
    str: 'yorb-user-account-role-enum.SUPER_ADMIN.str',
  });
  static readonly CUSTOMER_ADMIN = this.addRanked({
    apiId: ApiYorbUserRole.CustomerAdmin,
    str: 'yorb-user-account-role-enum.CUSTOMER_ADMIN.str',
  });
}

export interface YorbUserAccountReply {
  id?: string;
  role?: string;
  email?: string;
  managingCustomerCount?: number;
  isActivated?: boolean;
  isMfaEnabled?: boolean;
  capabilities?: object;
}

/** A user account of a managing organisation. */
export class YorbUserAccount extends EntityBase {
  role: YorbUserAccountRoleEnum;
  email: string;
  readonly managingCustomerCount: number;
  readonly state: UserAccountStatusEnum;
  readonly isMfaEnabled: boolean;
  readonly capabilities: object;

  constructor(reply: YorbUserAccountReply = {}) {
    super();
    this.id = reply.id ?? '';
    // A missing or unknown role is read as `CUSTOMER_ADMIN`, so `role` is always set and
    // `prepareData` can call `getApiId` without a check.
    this.role = YorbUserAccountRoleEnum.fromApiId(reply.role) ?? YorbUserAccountRoleEnum.CUSTOMER_ADMIN;
    this.email = reply.email ?? '';
    this.managingCustomerCount = reply.managingCustomerCount ?? 0;
    this.state = UserAccountStatusEnum.fromActivation(reply.isActivated);
    this.isMfaEnabled = reply.isMfaEnabled ?? false;
    this.capabilities = reply.capabilities ?? {};
  }

  /**
   * Accounts have no separate name, so the address stands in for it.
   */
  getName() {
    return this.email;
  }

  prepareData() {
    return { id: this.id, email: this.email, role: this.role.getApiId() };
  }
}

export class YorbUserAccountList {
  readonly userAccounts: YorbUserAccount[];
  readonly metaData: { readonly maxUserAccounts: number };

  constructor(body?: { elements?: YorbUserAccountReply[]; metaData?: { maxUserAccounts?: number } }) {
    this.userAccounts = readEach(body?.elements, reply => new YorbUserAccount(reply));
    // The limit of 250 applies if the reply contains none. `??` keeps a limit of 0, with which no
    // account can be added.
    this.metaData = { maxUserAccounts: body?.metaData?.maxUserAccounts ?? 250 };
  }

  get canAddNewEntities() {
    // Counts the owner too, unlike `getAdminAccounts`.
    return this.userAccounts.length < this.metaData.maxUserAccounts;
  }

  getAdminAccounts() {
    // Roles can be compared by identity because the members of the enum are shared instances.
    // Besides super admins, the result includes customer admins.
    return this.userAccounts.filter(({ role }) => role !== YorbUserAccountRoleEnum.OWNER);
  }

  /**
   * Returns `undefined` if no account has the ID.
   */
  getEntity(id: string) {
    return this.userAccounts.find(account => account.id === id);
  }
}

const CONFLICT = 409;

@Injectable({ providedIn: 'root' })
export class YorbUserAccountsDatasource extends YorbRestDatasource<YorbUserAccountList> {
  protected readonly resourcePath = 'userAccounts';
  protected readonly objectType = YorbUserAccountList;

  /** Creates an account. The caller has to handle status 409, which means that the e-mail address is already in use. */
  typedCreate(account: YorbUserAccount) {
    // For status 409 the function returns `false`, for others such as 500 `true`.
    return this.create<YorbUserAccountReply>(account, {
      processError: ({ status }: HttpErrorResponse) => status !== CONFLICT,
    }).pipe(map(toAccount));
  }

  typedUpdate(account: YorbUserAccount) {
    return this.update<YorbUserAccountReply>(account).pipe(map(toAccount));
  }

  typedBatchUpdate(accounts: YorbUserAccount[]) {
    // The reply is a plain array of accounts, without the `elements` wrapper that the list has.
    return this.batchUpdate<YorbUserAccountReply[]>(accounts).pipe(map(replies => readEach(replies, toAccount)));
  }
}

const toAccount = (reply: YorbUserAccountReply) => new YorbUserAccount(reply);
