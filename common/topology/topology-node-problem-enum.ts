/*
 * Defines the problems of a topology node as enum objects, each with an id and a text key. Static
 * fields initialize from top to bottom, so the array exists before the first member is added.
 */
import { EnumBase } from '@common/core/enum-base';

export class TopologyNodeProblemEnum extends EnumBase {
  static readonly members: TopologyNodeProblemEnum[] = [];
  static readonly LOOP_DETECTED = this.addMember({
    id: 'loop-detected',
    str: 'topology-node-problem-enum.LOOP_DETECTED.str',
  });
  static readonly LINK_FLAPPING = this.addMember({
    id: 'link-flapping',
    str: 'topology-node-problem-enum.LINK_FLAPPING.str',
  });
  static readonly BPDU_GUARD = this.addMember({ id: 'bpdu-guard', str: 'topology-node-problem-enum.BPDU_GUARD.str' });
}
