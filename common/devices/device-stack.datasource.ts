import { Injectable } from '@angular/core';
import { ActionOptions, LostResponseCheck, RestDatasource } from '@common/backend/rest.datasource';
import { ApiStackAction, SWITCH_TO_LOCALLY_MANAGED } from '@common/wire/devices';
import { map, Observable } from 'rxjs';

import { DeviceStack, DeviceStackReply } from './device-stack';
import { DeviceStackList } from './device-stack-list';
import { DeviceStackMemberRequest } from './device-stack-member-request';

/** Forming a stack takes longer than other actions. */
const STACKING_TIMEOUT_MS = 60_000;
/**
 * Disables the default error message. After an error, the caller reads the stacks again and only shows a message if the
 * switches aren't in the stack.
 */
const STACKING_OPTIONS = { processError: () => false, timeoutMs: STACKING_TIMEOUT_MS };

/** The switch stacks of the site, and actions on them. */
@Injectable({ providedIn: 'root' })
export class DeviceStackDatasource extends RestDatasource<DeviceStackList> {
  protected readonly resourcePath = 'deviceStacks';
  protected readonly objectType = DeviceStackList;
  protected override readonly isLarge = true;
  protected override readonly toModel = (reply: DeviceStackReply) => new DeviceStack(reply);
  protected override readonly atomicKeys = [
    ['networkMapping', 'customMappingUntaggedWiredNetworkId', 'customMappingTaggedWiredNetworkIds'],
    // merged as a whole: merging each member separately could assign a role twice
    ['deviceStackMembers'],
  ];

  /** Forms a stack. The first member becomes the conductor. */
  createStack(members: readonly DeviceStackMemberRequest[]) {
    return this.create<DeviceStackReply>({ prepareData: () => bodiesOf(members) }, STACKING_OPTIONS).pipe(
      map(this.toModel),
    );
  }

  addMembers(stackId: string, members: readonly DeviceStackMemberRequest[]) {
    return this.sendAction(
      stackId,
      ApiStackAction.AddMember,
      { members: bodiesOf(members) },
      { ...STACKING_OPTIONS, isIdempotent: false },
    );
  }

  rebootStack(stackId: string, check?: LostResponseCheck<DeviceStackList>['check']) {
    return this.sendAction(stackId, ApiStackAction.RebootAll, { id: stackId }, { isIdempotent: false, check });
  }

  resetTrunkPort(stackId: string, trunkNumber: number) {
    const isDone = (stacks: DeviceStackList) =>
      !stacks.findStack(stackId)?.config.trunkPorts.isTrunkPortUsed(trunkNumber);
    return this.sendAction(stackId, ApiStackAction.ResetTrunkPort, { trunkNumber }, { isDone });
  }

  deleteMember(stackId: string, deviceId: string): Observable<unknown> {
    return this.delete(
      { id: deviceId },
      {
        subPath: stackId,
        isDone: stacks => !stacks.findStack(stackId)?.memberList.some(member => member.deviceId === deviceId),
      },
    );
  }

  /** Removes the stack from the site. The switches keep their configuration. */
  switchToLocallyManaged(stackId: string) {
    return this.delete({ id: stackId }, { action: SWITCH_TO_LOCALLY_MANAGED });
  }

  private sendAction(
    id: string,
    action: ApiStackAction,
    body: object,
    options?: ActionOptions & LostResponseCheck<DeviceStackList>,
  ): Observable<DeviceStack> {
    return this.executeAction<DeviceStackReply>({ id, prepareData: () => body }, { ...options, action }).pipe(
      map(this.toModel),
    );
  }
}

const bodiesOf = (members: readonly DeviceStackMemberRequest[]) => members.map(member => member.prepareData());
