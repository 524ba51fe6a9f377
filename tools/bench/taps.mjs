import { signIn } from './site.mjs';
import { startOnce } from './start.mjs';

const ROUNDS = 5;
const SLOWER = 4;
const REPLY_MS = 100;
/** How long the empty page took to start on the machine on which the limits were found: they are shares of that. */
const EMPTY_PAGE_MS = 640;
const MOST_FRAME_MS = 150;
/** The display waits for its next beat, on a fast machine too: the same work ends before it or just after. */
const BEAT_MS = 1000 / 60;
/** Long enough for a person to read the screen, and for the phone to load what probably comes next. */
const LOOK_MS = 4_000;

/**
 * The way of a person through a site. `contents` is what the tap was for; `most` how long it may take until that is seen, in
 * ms. Where a tap leads nowhere yet, the area has no screen, and its figure comes with it.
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

/** How long a tap takes until its contents can be seen, with a slow processor and a slow service. */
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
    // the first round warms the machine up
    if (!round) continue;
    starts.push(time);
    for (const { name, ...figures } of taps) results.set(name, [...(results.get(name) ?? []), figures]);
  }
  await Promise.all([server, emptyPage].map(({ stop }) => stop()));

  // whatever else the machine does only adds to a time: the least is the application's own
  const start = Math.min(...starts);
  console.log(`An empty page starts after ${start.toFixed(0)} ms; what follows is a share of that`);
  for (const { name, most } of WAY.filter(step => step.name)) {
    const figures = results.get(name);
    if (!figures) {
      console.log(`       ${name}: no such screen yet`);
      continue;
    }
    const [seen, frame] = ['seen', 'frame'].map(figure => Math.min(...figures.map(one => one[figure])));
    // the reply takes its time on a fast machine, too
    report(
      `From the tap until ${name} can be seen, ${seen.toFixed(0)} ms`,
      seen / start,
      share(most - REPLY_MS) + REPLY_MS / start,
    );
    report(
      `The longest frame meanwhile, ${frame.toFixed(0)} ms`,
      frame / start,
      share(MOST_FRAME_MS) + BEAT_MS / start,
    );
  }
}

const share = ms => ms / EMPTY_PAGE_MS;

/** Runs in the page. */
async function goThrough(way, lookMs) {
  /** Within the screen, and nothing lies above it. */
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
      if (now - start > 10_000) throw new Error(`In vain after the tap: ${name}`);
    }
    // the frame that shows it
    await bench.nextFrame();
    results.push({ name, seen: performance.now() - start, frame });
  }
  return results;
}
