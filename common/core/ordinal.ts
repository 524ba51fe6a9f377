import { moment } from './dates';

/** "3rd", in the application's language. */
export const ordinal = (count: number) => moment.localeData().ordinal(count);
