// Moment.js is deprecated for new projects, but its locale files hold the texts that the application shows, such as "Last
// Friday at 2:00 PM (CEST)". `Intl` words most dates and relative times differently, has no calendar texts, names most
// zones by their offset ("GMT+2"), and its texts change between browser versions. Day.js has calendar texts in English
// only and takes the names of zones from `Intl`. Any replacement needs its own texts for all locales and time zones.
import moment from 'moment-timezone/builds/moment-timezone-with-data-10-year-range.js';
import 'moment/locale/de.js';
import 'moment/locale/de-at.js';
import 'moment/locale/de-ch.js';
import 'moment/locale/en-au.js';
import 'moment/locale/en-ca.js';
import 'moment/locale/en-gb.js';
import 'moment/locale/en-ie.js';
import 'moment/locale/en-il.js';
import 'moment/locale/en-in.js';
import 'moment/locale/en-nz.js';
import 'moment/locale/en-sg.js';
import 'moment/locale/es.js';
import 'moment/locale/es-do.js';
import 'moment/locale/es-mx.js';
import 'moment/locale/es-us.js';
import 'moment/locale/fr.js';
import 'moment/locale/fr-ca.js';
import 'moment/locale/fr-ch.js';
import 'moment/locale/it.js';
import 'moment/locale/it-ch.js';
import 'moment/locale/ja.js';
import 'moment/locale/ko.js';
import 'moment/locale/pt.js';
import 'moment/locale/pt-br.js';
import 'moment/locale/zh-cn.js';

import { AppLocale } from './app-locale';
import { defaultTimeZone } from './default-time-zone';
import { PreferredLanguageEnum } from './preferred-language-enum';
import { ServerClock } from './server-clock';

// The one way to the date library: from here it speaks the application's language and shows the site's time. All its
// languages come along because a date that is drawn before its language has arrived would read English. Nothing that
// the first screen needs may import this file.

// "today" and "5 minutes ago" are relative to it
Object.assign(moment, { now: () => ServerClock.now() });

/** Up to here a time reads "a few seconds", from the next second on it is counted. */
const FEW_SECONDS = 29;

/** Simplified Chinese in traditional characters. The library's own puts a day of this week into the one before or after. */
const TRADITIONAL_CHINESE = 'zh-tw';
moment.defineLocale(TRADITIONAL_CHINESE, {
  parentLocale: 'zh-cn',
  weekdaysShort: ['週日', '週一', '週二', '週三', '週四', '週五', '週六'],
  longDateFormat: { LLL: 'YYYY年M月D日Ah點mm分' } as moment.LongDateFormatSpec,
  relativeTime: {
    future: '%s後',
    s: '幾秒',
    m: '1 分鐘',
    mm: '%d 分鐘',
    h: '1 小時',
    hh: '%d 小時',
    w: '1 週',
    ww: '%d 週',
    M: '1 個月',
    MM: '%d 個月',
  },
});

AppLocale.getLocaleObservable().subscribe(name => {
  const chinese = AppLocale.getPreferredLanguage(name) === PreferredLanguageEnum.ZH_TW ? TRADITIONAL_CHINESE : 'zh-cn';
  moment.locale(name.startsWith('zh') ? chinese : name);
  moment.relativeTimeThreshold('ss', FEW_SECONDS);
});
defaultTimeZone.subscribe(timezone => moment.tz.setDefault(timezone));

export { moment };
