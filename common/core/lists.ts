import { describeError } from './describe-error';
import type { EnumBase } from './enum-base';
import { Logger } from './logger';

export function isTruthy<T>(value: T | null | undefined | false | 0 | ''): value is T {
  return !!value;
}

/** Builds a model from each entry of a list in a response. An entry that can't be read is logged and skipped. */
export function readEach<Reply, Model>(
  replies: readonly Reply[] | null | undefined,
  read: (reply: Reply, index: number) => Model,
): Model[] {
  return (Array.isArray(replies) ? (replies as readonly Reply[]) : []).flatMap((reply, index) => {
    try {
      return reply === null ? [] : [read(reply, index)];
    } catch (error) {
      new Logger().error(`Skipped an invalid entry in a response: ${describeError(error)}`);
      return [];
    }
  });
}

export function chunkArray<T>(list: readonly T[], size: number): T[][] {
  return size > 0
    ? Array.from({ length: Math.ceil(list.length / size) }, (_, index) => list.slice(index * size, (index + 1) * size))
    : [];
}

/** Returns a random integer from `min` to `max`, including both. */
export function randomInt(min: number, max: number) {
  return min + Math.floor(Math.random() * (max - min + 1));
}

interface Identified {
  getId(): unknown;
}

/** Whether both lists contain the same entities, in any order. */
export function sameEntityIds(a: readonly Identified[], b: readonly Identified[]) {
  return a.length === b.length && a.every(one => b.some(other => other.getId() === one.getId()));
}

/** Formats enum members for the log. */
export function enumIdsText(members: EnumBase | readonly EnumBase[]) {
  return members instanceof Array
    ? `Enums: [ ${members.map(member => member.getId()).join(', ')} ]`
    : `Enum: ${(members as EnumBase).getId()}`;
}
