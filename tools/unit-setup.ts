import { AppLocale } from '@common/core/app-locale';
import { DataSize } from '@common/core/data-size';
import { defaultTimeZone } from '@common/core/default-time-zone';
import { Throughput } from '@common/core/throughput';
import { TranslateSingleton } from '@common/core/translate-singleton';

// Files of tests run one after the other in the same page: none finds the language that another one chose.
const kept = globalThis as { firstUnits?: [string[], string[]]; nextFrame?: typeof requestAnimationFrame };
const [dataUnits, throughputUnits] = (kept.firstUnits ??= [DataSize.units, Throughput.units]);

// One timer draws the page's frames as long as somebody waits for one. Had it begun while a test played the time, no later test
// would see a frame: two that always wait keep the first timer going.
if (!kept.nextFrame) {
  const nextFrame = (kept.nextFrame = (window as unknown as Record<string, typeof requestAnimationFrame>)[
    '__zone_symbol__requestAnimationFrame'
  ]);
  const wait = () => nextFrame(wait);
  wait();
  wait();
}

beforeAll(() => {
  AppLocale.setLocale('en-us');
  DataSize.units = dataUnits;
  Throughput.units = throughputUnits;
  defaultTimeZone.next(undefined);
  TranslateSingleton['instance'] = undefined;
});
