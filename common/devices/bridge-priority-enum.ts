import { EnumBase, EnumRecord } from '@common/core/enum-base';

interface BridgePriorityRecord extends EnumRecord {
  value: number;
}

const STEP = 4096;

/** The bridge priorities of the spanning tree protocol. The switch with the lowest value becomes the root. */
export class BridgePriorityEnum extends EnumBase<BridgePriorityRecord> {
  static readonly members: BridgePriorityEnum[] = [];
  private static readonly all = Array.from({ length: 16 }, (_, step) =>
    this.addMember({ id: `priority-${step * STEP}`, value: step * STEP, str: String(step * STEP) }),
  );
  static readonly PRIORITY_32768 = this.all[8];

  static fromValue(value?: number | null) {
    return this.members.find(member => member.getValue() === value) ?? this.PRIORITY_32768;
  }

  getValue() {
    return this.memberItem.value;
  }
}
