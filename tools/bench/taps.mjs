import { signIn } from './site.mjs';
import { startOnce } from './start.mjs';

const ROUNDS = 5;
const SLOWER = 4;
const REPLY_MS = 100;
/**
 * How long the empty page took to start on the machine for which the limits were set. On other machines, the limits are
 * scaled by the start time measured there.
 */
const EMPTY_PAGE_MS = 640;
const MOST_FRAME_MS = 150;
/**
 * The time between two frames of the display. It is added to the limit of the longest frame, because the same work can
 * end just before or just after a frame.
 */
const BEAT_MS = 1000 / 60;
/** The time that a user looks at a screen before the next tap. Meanwhile the application preloads the next screens. */
const LOOK_MS = 4_000;

/**
 * The path of a user through a site. `contents` is the element that the user wants to see, and `most` is the maximum
 * time until it is visible, in ms.
 */
const WAY = [
  {
    name: "a site's dashboard",
    tap: ['app-site-list h2', 'Harbour Hotel'],
    contents: '[data-testid=home-tile-inventory] .figure',
    most: 500,
  },
  {
    name: 'the device list',
    tap: ['[data-testid=home-tile-inventory]'],
    contents: 'app-device-list li .name',
    most: 250,
  },
  {
    name: 'a switch, first time',
    tap: ['app-device-list li button', 'Kitchen switch'],
    contents: 'app-device-details app-device-description',
    most: 300,
  },
  { back: 'app-device-details' },
  {
    name: 'another switch',
    tap: ['app-device-list li button', 'Bar switch'],
    contents: 'app-device-details app-device-description',
    most: 175,
  },
  { back: 'app-device-details' },
  {
    name: 'the topology',
    tap: ['app-device-list app-navigation-tabs [role=tab]', 'Topology'],
    contents: 'lib-site-topology .node',
    most: 300,
  },
  { back: 'app-topology' },
  { name: 'the clients', tap: ['button[data-testid=home-tile-clients]'], contents: 'app-client-list .name', most: 250 },
  { back: 'app-client-list' },
  {
    name: 'the networks',
    tap: ['button[data-testid=home-tile-networks]'],
    contents: 'app-networks-list .name',
    most: 250,
  },
  { back: 'app-networks-list' },
  {
    name: 'the policies',
    tap: ['button[data-testid=home-tile-policies]'],
    contents: 'app-policy-list-content .text-bold',
    most: 250,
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
  for (let round = 0; round <= ROUNDS; round++) {
    const { time } = await startOnce(browser, emptyPage, SLOWER);
    const page = await signIn(browser, server);
    await page.call('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    server.cloud.faults.list = [{ kind: 'slow', path: '/', delayMs: REPLY_MS }];
    await page.open(`${server.url}/site-list`);
    const taps = await page.run(goThrough, WAY, LOOK_MS);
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
  for (const { name, most } of WAY.filter(step => step.name)) {
    const figures = results.get(name);
    if (!figures) {
      console.log(`       ${name}: not found`);
      continue;
    }
    const [seen, frame] = ['seen', 'frame'].map(figure => Math.min(...figures.map(one => one[figure])));
    // adjust the limit to the speed of the machine, except for the simulated delay of the response
    report(
      `Time from the tap until ${name} is visible, ${seen.toFixed(0)} ms`,
      seen / start,
      share(most - REPLY_MS) + REPLY_MS / start,
    );
    report(
      `The longest frame during that time, ${frame.toFixed(0)} ms`,
      frame / start,
      share(MOST_FRAME_MS) + BEAT_MS / start,
    );
  }
}

const share = ms => ms / EMPTY_PAGE_MS;

/**
 * Runs in the page: taps through the site. Returns the time until the contents of each screen were visible, and the
 * longest frame.
 */
async function goThrough(way, lookMs) {
  /** Whether the element is within the screen and not covered. */
  const isSeen = selector =>
    [...document.querySelectorAll(selector)].some(element => {
      if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) || !element.textContent.trim())
        return false;
      const { left, right, top, bottom } = element.getBoundingClientRect();
      const [x, y] = [
        Math.max(left, 0) + Math.min(right, innerWidth),
        Math.max(top, 0) + Math.min(bottom, innerHeight),
      ].map(sum => sum / 2);
      const above = left < innerWidth && top < innerHeight && document.elementFromPoint(x, y);
      return above && (element.contains(above) || above.contains(element));
    });
  const results = [];
  await bench.until(() => bench.find(way[0].tap[0]));
  for (const { name, tap, contents, back } of way) {
    await bench.wait(lookMs);
    if (back) {
      bench.find(`${back} ion-back-button`)?.click();
      continue;
    }
    const target = bench.find(...tap);
    if (!target) continue;
    const start = performance.now();
    target.click();
    let [last, frame] = [start, 0];
    while (!isSeen(contents)) {
      await bench.nextFrame();
      const now = performance.now();
      frame = Math.max(frame, now - last);
      last = now;
      if (now - start > 10_000) throw new Error(`Timed out after the tap: ${name}`);
    }
    // wait for the frame that displays the contents
    await bench.nextFrame();
    results.push({ name, seen: performance.now() - start, frame });
  }
  return results;
}
