import { EnumBase } from '@common/core/enum-base';
import { ApiCableTestState } from '@common/wire/ports';

export class CableTestStateEnum extends EnumBase {
  static readonly members: CableTestStateEnum[] = [];
  /** The test is still running. All other states are final. */
  static readonly IN_PROGRESS = this.addMember({
    apiId: ApiCableTestState.InProgress,
    str: 'cable-test-state-enum.IN_PROGRESS.str',
  });
  static readonly COMPLETE = this.addMember({
    apiId: ApiCableTestState.Complete,
    str: 'cable-test-state-enum.COMPLETE.str',
  });
  static readonly ABORT = this.addMember({ apiId: ApiCableTestState.Abort, str: 'cable-test-state-enum.ABORT.str' });

  static readonly fallback = this.IN_PROGRESS;
}
