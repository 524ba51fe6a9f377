// Moment.js is deprecated for new projects, but its locale files contain the texts that the application shows, such as
// "Last Friday at 2:00 PM (CEST)". `Intl` formats most dates and relative times differently, has no such calendar
// texts, shows most time zones as an offset ("GMT+2"), and its texts change between browser versions. Day.js has
// calendar texts in English only and takes the names of time zones from `Intl`. Any replacement needs its own texts for
// all locales and time zones.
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

// Always import `moment` from this file, which applies the language of the application and the time zone of the site.
// All languages are bundled: if they were loaded on demand, dates would first appear in English. Code that the first
// screen needs must not import this file, because Moment.js is large.

// Moment.js calls `now` for relative times, such as "today" and "5 minutes ago"
Object.assign(moment, { now: () => ServerClock.now() });

/** Up to 29 seconds, relative times read "a few seconds". From 30 on, they contain the number: "30 seconds". */
const FEW_SECONDS = 29;

/**
 * Derived from Simplified Chinese, because the `zh-tw` locale of Moment.js assigns days of the current week to the
 * previous or next week.
 */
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

// By default, the Korean texts assign days of the current week to the previous week.
moment.updateLocale('ko', { calendar: { lastWeek: '지난 dddd LT' } });

AppLocale.getLocaleObservable().subscribe(name => {
  const chinese = AppLocale.getPreferredLanguage(name) === PreferredLanguageEnum.ZH_TW ? TRADITIONAL_CHINESE : 'zh-cn';
  moment.locale(name.startsWith('zh') ? chinese : name);
  moment.relativeTimeThreshold('ss', FEW_SECONDS);
});
defaultTimeZone.subscribe(timezone => moment.tz.setDefault(timezone));

export { moment };
