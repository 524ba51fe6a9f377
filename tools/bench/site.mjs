import { median } from './median.mjs';

const SITE = '/site/convention-centre';
const ACCOUNT = 'owner@demo.example';
const POLL_PERIOD_MS = 10_000;
const DRAWINGS = 40;
const WARM_UP_DRAWINGS = 15;
const SCREEN_ANIMATION_MS = 500;
const MAX_DRAWING_RATIO = 1.5;
const SCROLLS = 5;
const CPU_SLOWDOWN = 4;
const MAX_FRAME_MS = 50;
const BASELINE_REPETITIONS = 20;
const TOTAL_REPETITIONS = 200;
const MAX_MEMORY_RATIO = 1.1;

/**
 * Measures drawing, scrolling, polling and memory with a site of the maximum size. Freezes the data of the site, so
 * that every poll returns the same data.
 */
export async function measureSite(browser, startCloud, report) {
  const server = await startCloud({ port: 0, isLarge: true });
  server.cloud.model.isFrozen = true;
  const open = async address => {
    const page = await signIn(browser, server);
    await page.open(`${server.url}${SITE}${address}`);
    return page;
  };
  await measureDrawing(browser, server, open, report);
  await measureScrolling(browser, open, report);
  await measurePolls(open, report);
  await measureMemory(open, report);
  await server.stop();
}

/**
 * Opens a page as a signed-in user, and adds `window.bench` with the helpers for the functions that run in the page.
 */
export async function signIn(browser, { cloud, url }) {
  const page = await browser.openPage({ cpuSlowdown: 1 });
  await page.call('Page.enable');
  await page.call('Page.addScriptToEvaluateOnNewDocument', { source: `window.bench = (${defineHelpers})()` });
  await page.open(`${url}/signed-in`);
  const tokens = {
    'com.vantrel.mobile.ACCESS_TOKEN': cloud.accessTokens.issue(cloud.model.accounts.find(ACCOUNT), 86_400),
    'com.vantrel.mobile.REFRESH_TOKEN': cloud.signOn.refreshTokens.issue({ email: ACCOUNT, code: '' }),
  };
  await page.run(async values => {
    await bench.until(() => document.readyState === 'complete');
    for (const [key, value] of Object.entries(values)) localStorage.setItem(key, value);
  }, tokens);
  return page;
}

/** Runs in the page: defines `window.bench`. */
function defineHelpers() {
  const wait = ms => new Promise(resolve => setTimeout(resolve, ms));
  const nextFrame = () => new Promise(resolve => requestAnimationFrame(resolve));
  const until = async condition => {
    for (const start = performance.now(); performance.now() - start < 60_000; await wait(20)) {
      const result = condition();
      if (result) return result;
    }
    throw new Error(`Timed out at ${location.pathname}: ${condition}`);
  };
  /** Finds the first matching element on the visible page. */
  const find = (selector, text = '') =>
    [...document.querySelectorAll(selector)].find(
      element =>
        element.textContent.includes(text) &&
        element.checkVisibility() &&
        !element.closest('.ion-page-hidden, .ion-page-invisible'),
    );
  const tap = async (selector, text) => (await until(() => find(selector, text))).click();
  const goBack = async screen => {
    await tap(`${screen} ion-back-button`);
    await until(() => !document.querySelector(screen));
  };

  /**
   * Waits before each measurement, like a user who looks at the screen between two taps. Browsers draw faster right
   * after other work, which would distort the result.
   */
  const pause = () => wait(500);

  const markDrawn = () => {
    document.body.getBoundingClientRect();
    console.timeStamp('drawn');
  };
  // Detects when the application creates an element with the awaited tag. `createElement` is replaced only once,
  // because replacing it before every measurement would slow down the drawing.
  const { createElement } = Document.prototype;
  let awaited;
  Document.prototype.createElement = function (tag, options) {
    if (tag === awaited?.tag) awaited.start();
    return createElement.call(this, tag, options);
  };
  /**
   * Measures how long the application takes to draw the next element with this tag. Sets one mark when the element is
   * created, and another when the element and its content are laid out.
   */
  const markDrawing = tag =>
    new Promise(resolve => {
      // Changing this text calls the observer as soon as the script that creates the element has ended, before any
      // other task.
      const signal = document.createTextNode('');
      new MutationObserver(() => resolve(markDrawn())).observe(signal, { characterData: true });
      const start = () => {
        awaited = undefined;
        signal.data = tag;
        console.timeStamp('start');
      };
      awaited = { tag, start };
    });
  /**
   * Measures how long the browser takes to draw the markup of an element without the application's code, and sets two
   * marks like `markDrawing`. Removes the element before the first mark, because the application also removes the old
   * element before it draws a new one.
   */
  const markBareDrawing = async element => {
    const markup = element.outerHTML;
    await pause();
    const placeholder = document.createElement('div');
    element.replaceWith(placeholder);
    console.timeStamp('start');
    placeholder.innerHTML = markup;
    markDrawn();
    placeholder.replaceWith(element);
  };
  return { find, goBack, markBareDrawing, markDrawing, nextFrame, pause, tap, until, wait };
}

async function measureDrawing(browser, { cloud }, open, report) {
  for (const [name, address, draw] of [
    ['device list', '/home', drawList],
    ['48-port faceplate', '/inventory/device-list', drawFaceplate],
  ]) {
    // Delay the response with the devices until the screen has slid in: during the animation, browsers take longer to style elements.
    cloud.faults.list = draw === drawList ? [{ kind: 'slow', path: '/inventory', delayMs: SCREEN_ANIMATION_MS }] : [];
    const page = await open(address);
    const marks = (await browser.record(() => page.run(draw, DRAWINGS))).slice(4 * WARM_UP_DRAWINGS);
    await page.close();
    const times = marks.flatMap(({ time }, index) => (index % 2 ? [time - marks[index - 1].time] : []));
    const [drawn, bare] = [0, 1].map(turn => times.filter((_, index) => index % 2 === turn));
    // Each drawing by the application is followed by one of the bare markup. Compare these two, because other work on
    // the machine slows down both.
    const ratio = median(drawn.map((time, round) => time / bare[round]));
    report(
      `The ${name} takes ${median(drawn).toFixed(1)} ms to draw, its bare markup ${median(bare).toFixed(1)} ms: ratio`,
      ratio,
      MAX_DRAWING_RATIO,
    );
  }
}

/**
 * Runs in the page: measures how long the device list takes to draw, without the screen around it. Opens the site again
 * after each measurement. This empties the cache, so the devices arrive only after the screen is drawn.
 */
async function drawList(rounds) {
  for (let round = 0; round < rounds; round++) {
    const drawing = bench.markDrawing('ul');
    await bench.tap('[data-testid=home-tile-inventory]');
    await drawing;
    await bench.markBareDrawing(await bench.until(() => bench.find('app-device-list ul')));
    await bench.goBack('app-device-list');

    const name = bench.find('app-home h1.lead').textContent.trim();
    await bench.tap('#home-menu-button');
    await bench.tap('#hamburger-list-item-site-selection');
    await bench.until(() => !document.querySelector('app-home'));
    await bench.tap('app-site-list h2', name);
    await bench.until(() => !document.querySelector('app-site-list'));
  }
}

/**
 * Runs in the page: displays the ports of one switch of a stack after another, and measures how long they take to draw.
 */
async function drawFaceplate(rounds) {
  const faceplate = 'app-device-stack-details lib-ethernet-ports-panel';
  await bench.tap('app-device-list li button', 'North rack');
  await bench.until(() => bench.find(faceplate));
  const panels = document.querySelectorAll('app-device-stack-details app-expansion-panel');
  for (let round = 0; round < rounds; round++) {
    await bench.pause();
    const drawing = bench.markDrawing('lib-ethernet-ports-panel');
    // Open the panel below the current one: Angular updates the page from top to bottom, so it removes the old ports
    // first.
    panels[(round + 1) % panels.length].querySelector('button').click();
    await drawing;
    await bench.markBareDrawing(await bench.until(() => bench.find(faceplate)));
  }
}

/**
 * Measures the longest frame while the device list is scrolled. Each scroll lasts a full polling period, so that it
 * includes a poll. CPU times are multiplied by four, for a phone with a quarter of the speed.
 */
async function measureScrolling(browser, open, report) {
  const page = await open('/inventory/device-list');
  const longest = [];
  for (let scroll = 0; scroll <= SCROLLS; scroll++) {
    const marks = await browser.record(() => page.run(scrollList, POLL_PERIOD_MS));
    const frames = marks.slice(1).map(({ time }, index) => time - marks[index].time);
    // the first round only warms up the page
    if (scroll > 0) longest.push(Math.max(...frames) * CPU_SLOWDOWN);
  }
  await page.close();
  report('The longest frame while scrolling the device list on a slow phone, in ms', median(longest), MAX_FRAME_MS);
}

/** Runs in the page: scrolls the device list up and down, and marks each frame. */
async function scrollList(duration) {
  const list = await bench.until(() => bench.find('app-device-list li') && bench.find('app-device-list ion-content'));
  const scroller = await list.getScrollElement();
  let step = 40;
  for (const start = performance.now(); performance.now() - start < duration; await bench.nextFrame()) {
    console.timeStamp('frame');
    const { scrollTop } = scroller;
    scroller.scrollTop += step;
    if (scroller.scrollTop === scrollTop) step = -step;
  }
}

async function measurePolls(open, report) {
  for (const [name, address, row, content] of [
    ['dashboard', '/home', '', '[data-testid=home-tile-inventory]'],
    ['device list', '/inventory/device-list', '', 'app-device-list li'],
    ['device details', '/inventory/device-list', 'Access point', 'app-device-details form'],
    ['stack details', '/inventory/device-list', 'North rack', 'app-device-stack-details lib-ethernet-ports-panel'],
  ]) {
    const page = await open(address);
    const changes = await page.run(watchChanges, row, content, POLL_PERIOD_MS);
    await page.close();
    report(`Changes to the page by polls without new data: ${name}`, changes.length, 0);
    for (const change of new Set(changes.slice(0, 5))) console.log(`         ${change}`);
  }
}

/** Runs in the page: returns all changes to the DOM during two polls, after the screen has finished drawing. */
async function watchChanges(row, content, pollPeriod) {
  if (row) await bench.tap('app-device-list li button', row);
  await bench.until(() => bench.find(content));
  await bench.wait(pollPeriod / 2);
  const changes = [];
  const observer = new MutationObserver(records => changes.push(...records));
  observer.observe(document.documentElement, { subtree: true, childList: true, attributes: true, characterData: true });
  await bench.wait(2.2 * pollPeriod);
  observer.disconnect();
  const describe = node =>
    node instanceof Element
      ? node.cloneNode().outerHTML
      : `"${node.textContent.trim()}" in ${node.parentElement?.localName}`;
  return changes.map(
    ({ type, attributeName, target }) => `${attributeName ?? type} of ${describe(target).slice(0, 200)}`,
  );
}

async function measureMemory(open, report) {
  const page = await open('/inventory/device-list');
  const walk = async rounds => {
    await page.run(walkDevices, rounds, BASELINE_REPETITIONS);
    // take the minimum, because a response that is being parsed needs megabytes for a moment
    let usedBytes = Infinity;
    for (let time = 0; time < 8; time++) {
      await page.call('HeapProfiler.collectGarbage');
      usedBytes = Math.min(usedBytes, (await page.call('Runtime.getHeapUsage')).usedSize);
      await page.run(() => bench.wait(700));
    }
    return usedBytes;
  };
  // Warm up the page first, so that compiled code doesn't count as a leak.
  await page.run(walkDevices, BASELINE_REPETITIONS, BASELINE_REPETITIONS);
  const few = await walk(BASELINE_REPETITIONS);
  const many = await walk(TOTAL_REPETITIONS - BASELINE_REPETITIONS);
  await page.close();
  report(
    `Memory after ${TOTAL_REPETITIONS} rounds through list and details (${(many / 1e6).toFixed(1)} MB), relative to ${BASELINE_REPETITIONS} rounds`,
    many / few,
    MAX_MEMORY_RATIO,
  );
}

/** Runs in the page: opens the same devices repeatedly, so that only leaked memory adds up. */
async function walkDevices(rounds, devices) {
  for (let round = 0; round < rounds; round++) {
    const rows = await bench.until(
      () => bench.find('app-device-list li') && document.querySelectorAll('app-device-list li button'),
    );
    rows[round % devices].click();
    const form = await bench.until(() => bench.find('app-device-details form, app-device-stack-details form'));
    await bench.goBack(form.closest('.ion-page').localName);
  }
}
