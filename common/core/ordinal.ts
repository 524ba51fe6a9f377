import { moment } from './dates';

/** Formats an ordinal number in the current language, such as "3rd". */
export const ordinal = (count: number) => moment.localeData().ordinal(count);
