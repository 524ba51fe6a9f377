// Combines the text catalogues in assets/i18n, which have one file per area and language, into one file per language.
// Adds non-breaking spaces and hyphenation points on the way.
// With --check, it writes nothing, and fails if a text is missing, incorrect or unknown.
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { fileURLToPath } from 'node:url';

import { writeCountriesAndTimezones } from './countries-timezones.mjs';

export const LANGUAGES = ['de', 'en', 'es', 'fr', 'it', 'ja', 'ko', 'pt', 'zh', 'zt'];
const SOURCE = 'assets/i18n';
const TARGET = 'dist/assets/i18n';

export function joinCatalogues(problems = []) {
  const catalogues = Object.fromEntries(LANGUAGES.map(language => [language, {}]));
  for (const file of filesBelow(SOURCE, /\.json$/)) {
    const language = basename(file, '.json');
    if (catalogues[language]) merge(catalogues[language], JSON.parse(readFileSync(file, 'utf8')), file, '', problems);
    else problems.push(`${file}: unknown language`);
  }
  return catalogues;
}

export function flatten(node, path = '', flat = new Map()) {
  for (const [name, value] of Object.entries(node)) {
    if (isNode(value) || (Array.isArray(value) && value.some(isNode))) flatten(value, `${path}${name}.`, flat);
    else flat.set(path + name, value);
  }
  return flat;
}

function merge(into, from, file, path, problems) {
  for (const [name, value] of Object.entries(from)) {
    const key = path + name;
    if (isNode(value) && isNode(into[name] ?? {})) merge((into[name] ??= {}), value, file, `${key}.`, problems);
    else if (name in into) problems.push(`${file}: ${key} is also defined in another file`);
    else into[name] = value;
  }
}

function isNode(value) {
  return value !== null && typeof value === 'object' && !Array.isArray(value);
}

function filesBelow(folder, pattern) {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { recursive: true })
    .filter(file => pattern.test(file))
    .map(file => join(folder, file))
    .sort();
}

function compareLanguages(catalogues, problems) {
  const english = flatten(catalogues.en);
  const placeholders = text => [...new Set(String(text).match(/\{\{[^}]*\}\}/g))].sort().join(' ');
  const tags = text => (String(text).match(/<[^>]*>/g) ?? []).sort().join(' ');
  for (const language of LANGUAGES.filter(one => one !== 'en')) {
    const texts = flatten(catalogues[language]);
    for (const [key, text] of english) {
      const other = texts.get(key);
      if (other === undefined) problems.push(`${language}: ${key} is missing`);
      else if (key.endsWith('._id') && text !== other) problems.push(`${language}: ${key} must not be translated`);
      else if (Array.isArray(text) !== Array.isArray(other) || (Array.isArray(text) && text.length !== other.length))
        problems.push(`${language}: ${key} has a different structure than in English`);
      else if (placeholders(text) !== placeholders(other))
        problems.push(`${language}: ${key} has different placeholders than in English`);
      else if (tags(text) !== tags(other)) problems.push(`${language}: ${key} has different markup than in English`);
    }
    for (const key of texts.keys())
      if (!english.has(key)) problems.push(`${language}: ${key} does not exist in English`);
  }
}

/** Strings that look like translation keys, but are file names, host names, storage keys or element IDs. */
const NO_KEY = /^(com\.)?vantrel\.|\.(png|js|json|com|org|button-change-country)$/;

/**
 * Reports strings in the code that look like translation keys but are missing in the catalogues. A string may also be
 * the beginning of a key, which the code completes at runtime.
 */
function checkUse(english, problems) {
  const validKeys = new Set();
  for (const key of english.keys())
    for (let at = key.length; at > 0; at = key.lastIndexOf('.', at - 1)) validKeys.add(key.slice(0, at));
  for (const file of [...filesBelow('common', /\.(ts|html)$/), ...filesBelow('mobile', /\.(ts|html)$/)].filter(
    one => !one.endsWith('.spec.ts'),
  )) {
    const code = readFileSync(file, 'utf8')
      .replace(/(?<!\S)(\/\*[^]*?\*\/|\/\/.*)/g, '')
      // remove the quotes around the values of bound attributes such as `[title]="…"`: the value is an expression, so
      // only string literals in it can be keys
      .replace(/([\])]|\*\w+)="([^"]*)"/g, '$1= $2 ');
    const keys = new Set();
    for (const [, , key] of code.matchAll(/(['"`])([a-z][\w-]*(?:\.[\w=-]+)+)\1/g))
      if (!NO_KEY.test(key)) keys.add(key);
    for (const [, , key] of code.matchAll(/(['"`])(\w[\w.=-]*)\1\s*\|\s*translate\b/g)) keys.add(key);
    for (const [, member, roles] of code.matchAll(/\btextKeys\(\s*'([^']+)'([^)]*)\)/g))
      for (const [, role] of roles.matchAll(/'([^']+)'/g)) keys.add(`${member}.${role}`);
    for (const key of keys) if (!validKeys.has(key)) problems.push(`${file}: ${key} is missing in the catalogues`);
  }
}

/**
 * The positions at which long words in titles and labels can be hyphenated, because not every browser has hyphenation
 * rules for each language.
 */
const HYPHENATION_POINTS =
  /(?<=\p{L}{4})(?=fizierungs|(verwaltung|standort|netzwerk|einstellungen|richtigungen|schutz|server|details|tification)(?!\p{L}))/gu;

/**
 * Prevents line breaks within short hyphenated words ("e-mail", "on-line", "VPI-15") and between a number and its unit.
 * Lets browsers hyphenate long words in titles and labels.
 */
function controlLineBreaks(key, text) {
  if (typeof text !== 'string') return text;
  const unbroken = text
    .replace(/\b(e-(?=mail)|o(n|ff)-(?=line)|VP[AI]-(?=\d))/gi, word => word.replace('-', '\u2011'))
    .replace(/(\d) (?=([kMG]?(Hz|bps)|[hmVW])(?![\p{L}\d]))/gu, '$1\u00a0');
  return /^(title|label)/.test(key) ? unbroken.replace(HYPHENATION_POINTS, '\u00ad') : unbroken;
}

function run() {
  const problems = [];
  const catalogues = joinCatalogues(problems);
  if (process.argv.includes('--check')) {
    compareLanguages(catalogues, problems);
    checkUse(flatten(catalogues.en), problems);
  } else {
    mkdirSync(TARGET, { recursive: true });
    for (const [language, texts] of Object.entries(catalogues))
      writeFileSync(`${TARGET}/${language}.json`, JSON.stringify(texts, controlLineBreaks));
    writeCountriesAndTimezones(LANGUAGES);
  }
  if (problems.length) {
    console.error(`${problems.slice(0, 80).join('\n')}\n${problems.length} problems in the catalogues`);
    process.exitCode = 1;
  }
}

if (process.argv[1] === fileURLToPath(import.meta.url)) run();
