/**
 * What moves in the simulated network looks accidental and is none: the same seed at the same time always gives the same,
 * so that two replies agree and a journey can foresee them.
 */
export function seedOf(text: string): number {
  let hash = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 0x01000193);
  return hash >>> 0;
}

/** From 0 to 1. */
export function chance(seed: number, step = 0): number {
  let hash = Math.imul(seed ^ Math.imul(step + 1, 0x9e3779b1), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 15), 0xc2b2ae35);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

/** Goes up and down between 0 and 1 without a jump, with a new aim every period. */
export function wander(seed: number, time: number, periodInSeconds: number): number {
  const step = Math.floor(time / periodInSeconds);
  const part = time / periodInSeconds - step;
  return chance(seed, step) * (1 - part) + chance(seed, step + 1) * part;
}

export const pick = <T>(list: readonly T[], seed: number, step = 0): T =>
  list[Math.floor(chance(seed, step) * list.length)];

/** An address of the range that everyone may use as they like. */
export function macAddressOf(seed: number): string {
  const bytes = [0xd2, 0x4e, ...[0, 1, 2, 3].map(step => Math.floor(chance(seed, step) * 256))];
  return bytes.map(byte => byte.toString(16).padStart(2, '0')).join(':');
}
