import { EnumBase } from '@common/core/enum-base';
import { ApiAllowListState } from '@common/wire/networks';

/** Whether clients can be added to an allow list, or the reason why not. */
export class AllowListStateEnum extends EnumBase {
  static readonly members: AllowListStateEnum[] = [];
  static readonly ALLOWED = this.addMember({ apiId: ApiAllowListState.Allowed });
  /** The device has reached its maximum number of allow lists. */
  static readonly MAX_ENTITY_ALLOWED_ALLOW_LIST_REACHED = this.addMember({
    apiId: ApiAllowListState.MaxEntityAllowedAllowListReached,
  });
  /** The list has reached its maximum number of clients. */
  static readonly MAX_ALLOWED_CLIENTS_REACHED = this.addMember({ apiId: ApiAllowListState.MaxAllowedClientsReached });
  static readonly FORBIDDEN = this.addMember({ apiId: ApiAllowListState.Forbidden });

  static readonly fallback = this.FORBIDDEN;
}
