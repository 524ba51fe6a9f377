// Creates one file per language with the names of countries and time zones, from the Unicode locale data.
import { mkdirSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import moment from 'moment-timezone';

const require = createRequire(import.meta.url);
const TARGET = 'dist/assets/i18n/countries-timezones';
const LOCALES = { zh: 'zh-Hans', zt: 'zh-Hant' };
const NO_COUNTRIES = ['EZ', 'UN', 'XA', 'XB', 'ZZ'];

/** Renamed time zones, which the locale data lists under their former names. */
const FORMER_NAMES = {
  'Africa/Asmara': 'Africa/Asmera',
  'America/Argentina/Buenos_Aires': 'America/Buenos_Aires',
  'America/Argentina/Catamarca': 'America/Catamarca',
  'America/Argentina/Cordoba': 'America/Cordoba',
  'America/Argentina/Jujuy': 'America/Jujuy',
  'America/Argentina/Mendoza': 'America/Mendoza',
  'America/Atikokan': 'America/Coral_Harbour',
  'America/Indiana/Indianapolis': 'America/Indianapolis',
  'America/Kentucky/Louisville': 'America/Louisville',
  'America/Nuuk': 'America/Godthab',
  'Asia/Ho_Chi_Minh': 'Asia/Saigon',
  'Asia/Kathmandu': 'Asia/Katmandu',
  'Asia/Kolkata': 'Asia/Calcutta',
  'Asia/Yangon': 'Asia/Rangoon',
  'Atlantic/Faroe': 'Atlantic/Faeroe',
  'Europe/Kyiv': 'Europe/Kiev',
  'Pacific/Chuuk': 'Pacific/Truk',
  'Pacific/Kanton': 'Pacific/Enderbury',
  'Pacific/Pohnpei': 'Pacific/Ponape',
};

export function countriesAndTimezones(language) {
  const locale = LOCALES[language] ?? language;
  const territories = require(`cldr-localenames-full/main/${locale}/territories.json`).main[locale].localeDisplayNames
    .territories;
  const names = require(`cldr-dates-full/main/${locale}/timeZoneNames.json`).main[locale].dates.timeZoneNames;
  const countries = Object.entries(territories).filter(
    ([code]) => /^[A-Z]{2}$/.test(code) && !NO_COUNTRIES.includes(code),
  );
  const timezones = Object.keys(require('moment-timezone/data/meta/latest.json').zones)
    .sort()
    .map(zone => {
      const offset = standardOffset(zone);
      return [zone, { offset, label: `(${gmtText(names, offset)}) ${cityOf(names.zone, zone)}` }];
    });
  return { regulatoryDomainList: Object.fromEntries(countries), timezones: Object.fromEntries(timezones) };
}

/** Returns the offset from UTC in minutes, without daylight saving time. */
function standardOffset(zone) {
  const year = new Date().getUTCFullYear();
  return Math.min(...[0, 6].map(month => moment.tz(Date.UTC(year, month), zone).utcOffset()));
}

function gmtText({ hourFormat, gmtFormat }, offset) {
  const [east, west] = hourFormat.split(';');
  const [hours, minutes] = [Math.floor(Math.abs(offset) / 60), Math.abs(offset) % 60].map(part =>
    String(part).padStart(2, '0'),
  );
  return gmtFormat.replace('{0}', (offset < 0 ? west : east).replace('HH', hours).replace('mm', minutes));
}

/** Returns the name of the time zone's city, taken from the zone's ID if the language has no name for it. */
function cityOf(zones, zone) {
  const entry = (FORMER_NAMES[zone] ?? zone).split('/').reduce((node, name) => node?.[name], zones);
  return entry?.exemplarCity ?? zone.split('/').at(-1).replaceAll('_', ' ');
}

export function writeCountriesAndTimezones(languages) {
  mkdirSync(TARGET, { recursive: true });
  for (const language of languages)
    writeFileSync(`${TARGET}/${language}.json`, JSON.stringify(countriesAndTimezones(language)));
}
