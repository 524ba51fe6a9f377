import { AppLocale } from '@common/core/app-locale';
import { DataSize } from '@common/core/data-size';
import { defaultTimeZone } from '@common/core/default-time-zone';
import { Throughput } from '@common/core/throughput';
import { TranslateSingleton } from '@common/core/translate-singleton';

// Files of tests run one after the other in the same page: none finds the language that another one chose.
const kept = globalThis as { firstUnits?: [string[], string[]] };
const [dataUnits, throughputUnits] = (kept.firstUnits ??= [DataSize.units, Throughput.units]);

beforeAll(() => {
  AppLocale.setLocale('en-us');
  DataSize.units = dataUnits;
  Throughput.units = throughputUnits;
  defaultTimeZone.next(undefined);
  TranslateSingleton['instance'] = undefined;
});
