import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';
import { EntityBase } from '@common/core/entity-base';
import { EnumBase } from '@common/core/enum-base';
import { ifPresent } from '@common/core/records';
import { readName } from '@common/core/texts';
import { ApiYorbType, ApiYorbUserRole } from '@common/wire/access';
import { map } from 'rxjs';

import { YorbAccountCapabilities } from './yorb-account-capabilities';

export class YorbTypeEnum extends EnumBase {
  static readonly members: YorbTypeEnum[] = [];
  static readonly SINGLE_CUSTOMER = this.addMember({ apiId: ApiYorbType.SingleCustomer });
  static readonly MULTI_CUSTOMER = this.addMember({ apiId: ApiYorbType.MultiCustomer });

  static readonly fallback = this.MULTI_CUSTOMER;
}

interface YorbAccountReply {
  id?: string;
  name?: string;
  ownerEmail?: string;
  yorbType?: string;
  singleCustomerId?: string;
  currentUserAccount?: { id?: string; email?: string; role?: string };
  capabilities?: { capabilities?: string[] };
}

/** The managing organisation that the user works for. */
export class YorbAccount extends EntityBase {
  name: string;
  readonly ownerEmail: string;
  readonly yorbType: YorbTypeEnum;
  readonly singleCustomerId?: string;
  /** The user's own account in the organisation. */
  readonly currentUserAccount?: { id: string; email: string; isOwner: boolean };
  readonly capabilities: YorbAccountCapabilities;

  constructor(reply: YorbAccountReply = {}) {
    super();
    this.id = reply.id ?? '';
    this.name = readName(reply.name) ?? '';
    this.ownerEmail = reply.ownerEmail ?? '';
    this.yorbType = YorbTypeEnum.fromApiId(reply.yorbType);
    this.singleCustomerId = reply.singleCustomerId;
    this.currentUserAccount = ifPresent(reply.currentUserAccount, ({ id = '', email = '', role }) => ({
      id,
      email,
      isOwner: role === ApiYorbUserRole.Owner,
    }));
    this.capabilities = new YorbAccountCapabilities(reply.capabilities?.capabilities);
  }

  get isYorbOwner() {
    return !!this.currentUserAccount?.isOwner;
  }

  getName() {
    return this.name;
  }

  prepareData() {
    return { name: this.name };
  }
}

export class YorbAccountContainer extends replyOf('yorbAccount', (reply?: YorbAccountReply) => new YorbAccount(reply)) {
  getYorbAccount() {
    return this.yorbAccount;
  }

  /** Ignores the ID: there is only one account. */
  getEntity(_id: string) {
    return this.yorbAccount;
  }
}

@Injectable({ providedIn: 'root' })
export class YorbAccountDatasource extends YorbRestDatasource<YorbAccountContainer> {
  protected readonly resourcePath = 'yorbAccount';
  protected readonly objectType = YorbAccountContainer;

  typedUpdate(account: YorbAccount) {
    return this.update<YorbAccountReply>(account, { skipEntityIdInPath: true }).pipe(
      map(reply => new YorbAccount(reply)),
    );
  }
}
