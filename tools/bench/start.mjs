import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { median } from './median.mjs';

const REPETITIONS = 20;
const CPU_SLOWDOWN = 4;
const MAX_START_RATIO = 1.3;
const MAX_SCRIPT_KB = 250;

/**
 * Measures the time until the application shows its first text, relative to an empty page with the same libraries. Both
 * pages are loaded alternately, so that other work on the machine affects both.
 */
export async function measureStart(browser, startCloud, report) {
  const pages = [{ folder: 'dist/app' }, { folder: 'dist/bench' }].map(page => ({ ...page, times: [] }));
  for (const page of pages) page.server = await startCloud({ port: 0, application: page.folder });

  const scripts = new Set();
  for (let round = 0; round <= REPETITIONS; round++)
    for (const { folder, server, times } of pages) {
      const { time, loaded } = await startOnce(browser, server, CPU_SLOWDOWN);
      // the first round only warms up the machine
      if (round > 0) times.push(time);
      if (folder === 'dist/app') for (const path of loaded) scripts.add(path);
    }
  await Promise.all(pages.map(({ server }) => server.stop()));

  const [application, empty] = pages.map(({ times }) => median(times));
  const kilobytes =
    [...scripts].reduce((sum, path) => sum + gzipSync(readFileSync(join('dist/app', path)), { level: 9 }).length, 0) /
    1000;
  report(
    `First text after ${application.toFixed(0)} ms, on an empty page after ${empty.toFixed(0)} ms: ratio`,
    application / empty,
    MAX_START_RATIO,
  );
  report('Compressed size of the scripts loaded before it, in kB', kilobytes, MAX_SCRIPT_KB);
}

/**
 * Returns the time from the request to the first frame with text, in ms, and the scripts that were loaded before it.
 */
export async function startOnce(browser, { url }, cpuSlowdown) {
  const page = await browser.openPage({ cpuSlowdown });
  await page.open(url);
  const start = await page.run(waitForText);
  await page.close();
  return start;
}

/** Runs in the page: waits for the first frame with visible text. */
async function waitForText() {
  const isReadable = ({ data, parentElement }) =>
    data.trim() &&
    !['SCRIPT', 'STYLE', 'NOSCRIPT'].includes(parentElement.tagName) &&
    parentElement.checkVisibility({ opacityProperty: true, visibilityProperty: true });
  const hasText = () => {
    const texts = document.body && document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    while (texts?.nextNode()) if (isReadable(texts.currentNode)) return true;
    return false;
  };
  const nextFrame = () => new Promise(resolve => requestAnimationFrame(resolve));
  while (!hasText()) {
    if (performance.now() > 60_000) throw new Error('Timed out waiting for the first text');
    await nextFrame();
  }
  const time = await nextFrame();
  const loaded = performance
    .getEntriesByType('resource')
    .filter(entry => entry.startTime < time)
    .map(entry => new URL(entry.name).pathname)
    .filter(path => path.endsWith('.js'));
  return { time, loaded };
}
