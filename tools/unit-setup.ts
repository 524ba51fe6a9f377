import { AppLocale } from '@common/core/app-locale';
import { DataSize } from '@common/core/data-size';
import { defaultTimeZone } from '@common/core/default-time-zone';
import { Throughput } from '@common/core/throughput';
import { TranslateSingleton } from '@common/core/translate-singleton';

// All test files run one after another in the same page. A file that changes the language also changes the units of
// data and throughput. So store the original units, and restore them before the tests of each file.
const shared = globalThis as { firstUnits?: [string[], string[]]; nextFrame?: typeof requestAnimationFrame };
const [dataUnits, throughputUnits] = (shared.firstUnits ??= [DataSize.units, Throughput.units]);

// Keeps jsdom's timer for animation frames running. jsdom starts the timer when a callback is requested, and stops it
// when no callback is left. If it started the timer in a test with fake timers, later tests would get no frames. Two
// callbacks are necessary: while one of them runs and requests the next frame, the other is still waiting.
if (!shared.nextFrame) {
  const nextFrame = (shared.nextFrame = (window as unknown as Record<string, typeof requestAnimationFrame>)[
    '__zone_symbol__requestAnimationFrame'
  ]);
  const requestNext = () => nextFrame(requestNext);
  requestNext();
  requestNext();
}

beforeAll(() => {
  AppLocale.setLocale('en-us');
  DataSize.units = dataUnits;
  Throughput.units = throughputUnits;
  defaultTimeZone.next(undefined);
  TranslateSingleton['instance'] = undefined;
});
