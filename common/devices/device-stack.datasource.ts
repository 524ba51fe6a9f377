import { Injectable } from '@angular/core';
import { StoredRecord } from '@common/backend/record-saver';
import { ActionOptions, LookedInto, RestDatasource } from '@common/backend/rest.datasource';
import { ApiStackAction, SWITCH_TO_LOCALLY_MANAGED } from '@common/wire/devices';
import { map, Observable } from 'rxjs';

import { withoutDefaultName } from './device-config-base';
import { DeviceStack, DeviceStackReply } from './device-stack';
import { DeviceStackList } from './device-stack-list';
import { DeviceStackMemberRequest } from './device-stack-member-request';

/** Switches take a while to become one. */
const STACKING_TIMEOUT_MS = 60_000;
/** Whoever waits for the stack looks whether it was made, and tells of a failure. */
const WAITED_FOR = { processError: () => false, timeoutMs: STACKING_TIMEOUT_MS };

/** The switch stacks of the site, and what can be done with them. */
@Injectable({ providedIn: 'root' })
export class DeviceStackDatasource extends RestDatasource<DeviceStackList> {
  protected readonly resourcePath = 'deviceStacks';
  protected readonly objectType = DeviceStackList;
  protected override readonly isLarge = true;
  protected override readonly savedTogether = [
    ['customMappingUntaggedWiredNetworkId', 'customMappingTaggedWiredNetworkIds'],
    // each role once
    ['deviceStackMembers'],
  ];

  /** The first member is to be the conductor. */
  createStack(members: readonly DeviceStackMemberRequest[]) {
    return this.create<DeviceStackReply>({ prepareData: () => bodiesOf(members) }, WAITED_FOR).pipe(map(toStack));
  }

  addMembers(stackId: string, members: readonly DeviceStackMemberRequest[]) {
    return this.act(stackId, ApiStackAction.AddMember, { members: bodiesOf(members) }, WAITED_FOR);
  }

  rebootStack(stackId: string, look?: LookedInto<DeviceStackList>['look']) {
    return this.act(stackId, ApiStackAction.RebootAll, { id: stackId }, { look });
  }

  resetTrunkPort(stackId: string, trunkNumber: number) {
    const isDone = (stacks?: DeviceStackList) =>
      !stacks?.findStack(stackId)?.config.trunkPorts.isTrunkPortUsed(trunkNumber);
    return this.act(stackId, ApiStackAction.ResetTrunkPort, { trunkNumber }, { isDone });
  }

  deleteMember(stackId: string, deviceId: string): Observable<unknown> {
    return this.delete(
      { id: deviceId },
      {
        subPath: stackId,
        isDone: stacks => !stacks?.findStack(stackId)?.memberList.some(member => member.deviceId === deviceId),
      },
    );
  }

  /** The stack leaves the site with its settings. */
  switchToLocallyManaged(stackId: string) {
    return this.delete({ id: stackId }, { action: SWITCH_TO_LOCALLY_MANAGED });
  }

  protected override toSentForm(stored: StoredRecord) {
    const { deviceStackMembers = [] } = stored as DeviceStackReply;
    return {
      ...withoutDefaultName(stored),
      deviceStackMembers: deviceStackMembers.map(({ deviceId, deviceStackRole }) => ({ deviceId, deviceStackRole })),
    };
  }

  private act(
    id: string,
    action: ApiStackAction,
    body: object,
    options?: ActionOptions & LookedInto<DeviceStackList>,
  ): Observable<DeviceStack> {
    return this.executeAction<DeviceStackReply>({ id, prepareData: () => body }, { ...options, action }).pipe(
      map(toStack),
    );
  }
}

const toStack = (reply: DeviceStackReply) => new DeviceStack(reply);

const bodiesOf = (members: readonly DeviceStackMemberRequest[]) => members.map(member => member.prepareData());
