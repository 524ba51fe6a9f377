import { AppLocale } from '@common/core/app-locale';
import { DataSize } from '@common/core/data-size';
import { defaultTimeZone } from '@common/core/default-time-zone';
import { Throughput } from '@common/core/throughput';
import { TranslateSingleton } from '@common/core/translate-singleton';

// All test files run one after another in the same page. The original units are kept, so that each file starts with
// them even if an earlier file has changed the language.
const shared = globalThis as { firstUnits?: [string[], string[]]; nextFrame?: typeof requestAnimationFrame };
const [dataUnits, throughputUnits] = (shared.firstUnits ??= [DataSize.units, Throughput.units]);

// jsdom draws all animation frames with one timer, which runs only while callbacks are waiting. If it were started in a
// test with fake timers, later tests would get no frames. So two callbacks, of which one is always waiting, keep the
// real timer running.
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
