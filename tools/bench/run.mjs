// `npm run bench`: how long the application takes until its first text shows, measured against an empty page of the same
// libraries. Both are loaded by turns, so that whatever else the machine does meets both.
import { gzipSync } from 'node:zlib';
import { chromium } from '@playwright/test';
import { register } from 'tsx/esm/api';
import { findChromium } from '../chromium.mjs';
import { build, install, run, TOOLS } from '../prepare.mjs';

const ROUNDS = 15;
const SLOWER = 4;
const MOST_TIME = 1.3;
const MOST_SCRIPT_KB = 250;

install();
console.log('Building both pages ...');
await build();
await run([...TOOLS.ng, 'build', '--configuration', 'production,empty-page', '--progress=false']);

register();
const { startCloud } = await import('../../cloud/server.ts');
const pages = { application: 'dist/app', empty: 'dist/bench' };
const servers = {};
for (const [name, application] of Object.entries(pages)) servers[name] = await startCloud({ port: 0, application });

const browser = await chromium.launch({ executablePath: findChromium(), args: process.getuid?.() === 0 ? ['--no-sandbox'] : [] });
const times = { application: [], empty: [] };
let script = 0;
for (let round = 0; round <= ROUNDS; round++)
  for (const name of Object.keys(pages)) {
    const { time, scriptBytes } = await load(servers[name].url);
    // The first round warms the machine up.
    if (round > 0) times[name].push(time);
    if (name === 'application') script = Math.max(script, scriptBytes);
  }
await browser.close();
await Promise.all(Object.values(servers).map(server => server.stop()));

const ratio = median(times.application) / median(times.empty);
const kilobytes = script / 1000;
console.log(`First text after ${median(times.application).toFixed(0)} ms, on an empty page after ${median(times.empty).toFixed(0)} ms`);
console.log(`${ratio.toFixed(2)} times as long (at most ${MOST_TIME})`);
console.log(`${kilobytes.toFixed(0)} kB of script, compressed, before it (at most ${MOST_SCRIPT_KB})`);
process.exit(ratio > MOST_TIME || kilobytes > MOST_SCRIPT_KB ? 1 : 0);

async function load(url) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  const scripts = [];
  page.on('response', response => response.request().resourceType() === 'script' && scripts.push(response));
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  await page.addInitScript(watchForText);
  await page.goto(url, { waitUntil: 'commit' });
  const time = await page.waitForFunction(() => window.firstText).then(handle => handle.jsonValue());
  const loaded = await page.evaluate(until => performance.getEntriesByType('resource').filter(entry => entry.startTime < until).map(entry => entry.name), time);
  const bodies = await Promise.all(scripts.filter(response => loaded.includes(response.url())).map(response => response.body()));
  await context.close();
  return { time, scriptBytes: bodies.reduce((sum, body) => sum + gzipSync(body, { level: 9 }).length, 0) };
}

/** Runs in the page: settles `firstText` at the frame in which a person can read something. */
function watchForText() {
  window.firstText = new Promise(resolve => {
    const look = () => {
      const texts = document.body && document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
      while (texts?.nextNode()) {
        const { data, parentElement } = texts.currentNode;
        if (data.trim() && !['SCRIPT', 'STYLE', 'NOSCRIPT'].includes(parentElement.tagName) && parentElement.checkVisibility({ opacityProperty: true, visibilityProperty: true }))
          return requestAnimationFrame(() => resolve(performance.now()));
      }
      return requestAnimationFrame(look);
    };
    look();
  });
}

function median(values) {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)];
}
