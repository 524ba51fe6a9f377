// `npm run bench` measures how long users wait, and compares each result with its limit. To measure only a part:
//   npm run bench -- start   the start of the application
//   npm run bench -- taps    the response to taps
//   npm run bench -- site    a site of the maximum size
import { register } from 'tsx/esm/api';
import { provideChromium } from '../chromium.mjs';
import { build, install, runBuild } from '../prepare.mjs';
import { Browser } from './browser.mjs';
import { measureSite } from './site.mjs';
import { measureStart } from './start.mjs';
import { measureTaps } from './taps.mjs';

const [selected] = process.argv.slice(2);
const isSelected = measure => !selected || selected === measure;

install();
provideChromium();
console.log('Building ...');
await build();
if (isSelected('start') || isSelected('taps')) await runBuild('production,empty-page');

register();
const { startCloud } = await import('../../cloud/server.ts');
const browser = new Browser();
try {
  if (isSelected('start')) await measureStart(browser, startCloud, report);
  if (isSelected('taps')) await measureTaps(browser, startCloud, report);
  if (isSelected('site')) await measureSite(browser, startCloud, report);
} finally {
  await browser.close();
}
// exit explicitly, because open connections to the servers would keep the process running
process.exit();

function report(text, value, limit) {
  const isMissed = !(value <= limit);
  if (isMissed) process.exitCode = 1;
  console.log(
    `${isMissed ? 'MISSED' : 'ok    '} ${text}: ${Number(value.toFixed(2))} (at most ${Number(limit.toFixed(2))})`,
  );
}
