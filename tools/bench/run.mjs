// `npm run bench` measures how long users wait, and compares each result with its limit. To measure only a part:
//   npm run bench -- start   the start of the application
//   npm run bench -- taps    the response to taps
//   npm run bench -- site    a site of the maximum size
import { register } from 'tsx/esm/api';
import { build, install, runBuild } from '../prepare.mjs';
import { Browser } from './browser.mjs';
import { measureSite } from './site.mjs';
import { measureStart } from './start.mjs';
import { measureTaps } from './taps.mjs';

const [only] = process.argv.slice(2);
const isAsked = measure => !only || only === measure;

install();
console.log('Building ...');
await build();
if (isAsked('start') || isAsked('taps')) await runBuild('production,empty-page');

register();
const { startCloud } = await import('../../cloud/server.ts');
const browser = new Browser();
try {
  if (isAsked('start')) await measureStart(browser, startCloud, report);
  if (isAsked('taps')) await measureTaps(browser, startCloud, report);
  if (isAsked('site')) await measureSite(browser, startCloud, report);
} finally {
  await browser.close();
}
// exit explicitly, because open connections to the servers would keep the process running
process.exit();

function report(text, value, most) {
  const isMissed = !(value <= most);
  if (isMissed) process.exitCode = 1;
  console.log(
    `${isMissed ? 'MISSED' : 'ok    '} ${text}: ${Number(value.toFixed(2))} (at most ${Number(most.toFixed(2))})`,
  );
}
