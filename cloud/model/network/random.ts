/**
 * Returns a seed for the pseudo-random functions below. They always return the same value for the same seed and step,
 * so that all responses agree and the end-to-end tests can rely on them.
 */
export function seedOf(text: string): number {
  let hash = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 0x01000193);
  return hash >>> 0;
}

/** Returns a value from 0 to 1. */
export function seededRandom(seed: number, step = 0): number {
  let hash = Math.imul(seed ^ Math.imul(step + 1, 0x9e3779b1), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 15), 0xc2b2ae35);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

/** Returns a value from 0 to 1 that changes smoothly over time and has a new random target each period. */
export function smoothRandom(seed: number, time: number, periodInSeconds: number): number {
  const step = Math.floor(time / periodInSeconds);
  const part = time / periodInSeconds - step;
  return seededRandom(seed, step) * (1 - part) + seededRandom(seed, step + 1) * part;
}

export const pickRandom = <T>(list: readonly T[], seed: number, step = 0): T =>
  list[Math.floor(seededRandom(seed, step) * list.length)];

/** Returns a locally administered MAC address. */
export function macAddressOf(seed: number): string {
  const bytes = [0xd2, 0x4e, ...[0, 1, 2, 3].map(step => Math.floor(seededRandom(seed, step) * 256))];
  return bytes.map(byte => byte.toString(16).padStart(2, '0')).join(':');
}
