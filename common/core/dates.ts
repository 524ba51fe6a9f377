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

// The one way to the date library: from here it speaks the application's language and shows the site's time. All its
// languages come along because a date that is drawn before its language has arrived would read English. Nothing that
// the first screen needs may import this file.

/** Up to here a time reads "a few seconds", from the next second on it is counted. */
const FEW_SECONDS = 29;

AppLocale.getLocaleObservable().subscribe(name => {
  moment.locale(name.startsWith('zh') ? 'zh-cn' : name);
  moment.relativeTimeThreshold('ss', FEW_SECONDS);
});
defaultTimeZone.subscribe(timezone => moment.tz.setDefault(timezone));

export { moment };
