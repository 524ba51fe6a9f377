import { signIn } from './site.mjs';
import { startOnce } from './start.mjs';

const REPETITIONS = 5;
const CPU_SLOWDOWN = 4;
const RESPONSE_DELAY_MS = 100;
/**
 * The start time of an empty page on the machine for which the limits were set. On other machines, the limits are
 * adjusted in proportion to the start time of that page.
 */
const EMPTY_PAGE_MS = 640;
const MAX_FRAME_MS = 150;
/**
 * The time between two frames of the display. A frame that is finished slightly too late appears one period later, so
 * the limit of the longest frame is raised by this time.
 */
const FRAME_PERIOD_MS = 1000 / 60;
/** The time that a user looks at a screen before the next tap. Meanwhile the application preloads the next screens. */
const PAUSE_MS = 4_000;

/**
 * What a user does on a site. `contents` is the element that the user wants to see after the tap, and `maxMs` is the
 * maximum time until it is visible.
 */
const STEPS = [
  {
    name: "a site's dashboard",
    tap: ['app-site-list h2', 'Harbour Hotel'],
    contents: '[data-testid=home-tile-inventory] .figure',
    maxMs: 500,
  },
  {
    name: 'the device list',
    tap: ['[data-testid=home-tile-inventory]'],
    contents: 'app-device-list li .name',
    maxMs: 250,
  },
  {
    name: 'a switch, first time',
    tap: ['app-device-list li button', 'Kitchen switch'],
    contents: 'app-device-details app-device-description',
    maxMs: 300,
  },
  { back: 'app-device-details' },
  {
    name: 'another switch',
    tap: ['app-device-list li button', 'Bar switch'],
    contents: 'app-device-details app-device-description',
    maxMs: 175,
  },
  { back: 'app-device-details' },
  {
    name: 'the topology',
    tap: ['app-device-list app-navigation-tabs [role=tab]', 'Topology'],
    contents: 'lib-site-topology .node',
    maxMs: 300,
  },
  { back: 'app-topology' },
  {
    name: 'the clients',
    tap: ['button[data-testid=home-tile-clients]'],
    contents: 'app-client-list .name',
    maxMs: 250,
  },
  { back: 'app-client-list' },
  {
    name: 'the networks',
    tap: ['button[data-testid=home-tile-networks]'],
    contents: 'app-networks-list .name',
    maxMs: 250,
  },
  { back: 'app-networks-list' },
  {
    name: 'the policies',
    tap: ['button[data-testid=home-tile-policies]'],
    contents: 'app-policy-list-content .text-bold',
    maxMs: 250,
  },
];

/**
 * Measures the time from a tap until the next screen is visible with its contents, with a slow processor and a slow
 * server.
 */
export async function measureTaps(browser, startCloud, report) {
  const [server, emptyPage] = [await startCloud({ port: 0 }), await startCloud({ port: 0, application: 'dist/bench' })];
  server.cloud.model.isFrozen = true;
  const starts = [];
  const results = new Map();
  for (let round = 0; round <= REPETITIONS; round++) {
    const { time } = await startOnce(browser, emptyPage, CPU_SLOWDOWN);
    const page = await signIn(browser, server);
    await page.call('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });
    server.cloud.faults.list = [{ kind: 'slow', path: '/', delayMs: RESPONSE_DELAY_MS }];
    await page.open(`${server.url}/site-list`);
    const taps = await page.run(tapThroughSite, STEPS, PAUSE_MS);
    server.cloud.faults.list = [];
    await page.close();
    // the first round only warms up the machine
    if (!round) continue;
    starts.push(time);
    for (const { name, ...figures } of taps) results.set(name, [...(results.get(name) ?? []), figures]);
  }
  await Promise.all([server, emptyPage].map(({ stop }) => stop()));

  // use the minimum, because other work on the machine can only add time
  const start = Math.min(...starts);
  console.log(`An empty page starts after ${start.toFixed(0)} ms; the following results are relative to that`);
  for (const { name, maxMs } of STEPS.filter(step => step.name)) {
    const figures = results.get(name);
    if (!figures) {
      console.log(`       ${name}: not found`);
      continue;
    }
    const [visibleMs, longestFrameMs] = ['visibleMs', 'longestFrameMs'].map(figure =>
      Math.min(...figures.map(one => one[figure])),
    );
    report(
      `Time from the tap until ${name} is visible, ${visibleMs.toFixed(0)} ms`,
      visibleMs / start,
      // the delay of the response is the same on every machine: adjust only the rest of the time
      relativeToEmptyPage(maxMs - RESPONSE_DELAY_MS) + RESPONSE_DELAY_MS / start,
    );
    report(
      `The longest frame during that time, ${longestFrameMs.toFixed(0)} ms`,
      longestFrameMs / start,
      relativeToEmptyPage(MAX_FRAME_MS) + FRAME_PERIOD_MS / start,
    );
  }
}

const relativeToEmptyPage = ms => ms / EMPTY_PAGE_MS;

/**
 * Runs in the page: taps through the site. Returns the time until the contents of each screen were visible, and the
 * longest frame.
 */
async function tapThroughSite(steps, pauseMs) {
  /** Whether the element is within the screen and not covered. */
  const isVisible = selector =>
    [...document.querySelectorAll(selector)].some(element => {
      if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) || !element.textContent.trim())
        return false;
      const { left, right, top, bottom } = element.getBoundingClientRect();
      const [x, y] = [
        Math.max(left, 0) + Math.min(right, innerWidth),
        Math.max(top, 0) + Math.min(bottom, innerHeight),
      ].map(sum => sum / 2);
      const topElement = left < innerWidth && top < innerHeight && document.elementFromPoint(x, y);
      return topElement && (element.contains(topElement) || topElement.contains(element));
    });
  const results = [];
  await bench.until(() => bench.find(steps[0].tap[0]));
  for (const { name, tap, contents, back } of steps) {
    await bench.wait(pauseMs);
    if (back) {
      bench.find(`${back} ion-back-button`)?.click();
      continue;
    }
    const target = bench.find(...tap);
    if (!target) continue;
    const start = performance.now();
    target.click();
    let [lastFrame, longestFrameMs] = [start, 0];
    while (!isVisible(contents)) {
      await bench.nextFrame();
      const now = performance.now();
      longestFrameMs = Math.max(longestFrameMs, now - lastFrame);
      lastFrame = now;
      if (now - start > 10_000) throw new Error(`Timed out after the tap: ${name}`);
    }
    // wait for the frame that displays the contents
    await bench.nextFrame();
    results.push({ name, visibleMs: performance.now() - start, longestFrameMs });
  }
  return results;
}
