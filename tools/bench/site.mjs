import { median } from './median.mjs';

const SITE = '/site/convention-centre';
const ACCOUNT = 'owner@demo.example';
const POLL_PERIOD_MS = 10_000;
const DRAWINGS = 40;
const WARM_UP_DRAWINGS = 15;
const SLIDING_IN_MS = 500;
const MOST_TIMES_BARE = 1.5;
const SCROLLS = 5;
const SLOWER = 4;
const MOST_FRAME_MS = 50;
const FEW_ROUNDS = 20;
const MANY_ROUNDS = 200;
const MOST_MEMORY = 1.1;

/** The screens of a site that holds as much as a site may hold, while nothing changes there. */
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

/** A page that holds what a sign-in leaves there, and what the tasks below have in common. */
export async function signIn(browser, { cloud, url }) {
  const page = await browser.openPage({ slower: 1 });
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

/** Runs in the page. */
function defineHelpers() {
  const wait = ms => new Promise(resolve => setTimeout(resolve, ms));
  const nextFrame = () => new Promise(resolve => requestAnimationFrame(resolve));
  const until = async condition => {
    for (const start = performance.now(); performance.now() - start < 60_000; await wait(20)) {
      const result = condition();
      if (result) return result;
    }
    throw new Error(`In vain at ${location.pathname}: ${condition}`);
  };
  /** The first such element on the page that is shown. */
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

  /** What the browser has touched a moment ago it draws faster: each drawing begins from rest, as after a look at the screen. */
  const rest = () => wait(500);

  const markDrawn = () => {
    document.body.getBoundingClientRect();
    console.timeStamp('drawn');
  };
  // Once for the whole page: to change the document itself for each drawing slows down all that is made in it next.
  const { createElement } = Document.prototype;
  let awaited;
  Document.prototype.createElement = function (tag, options) {
    if (tag === awaited?.tag) awaited.start();
    return createElement.call(this, tag, options);
  };
  /** Marks when the application begins to make such an element, and when all that it makes with it is laid out. */
  const markDrawing = tag =>
    new Promise(resolve => {
      // Tells of the end of the task, whatever else waits.
      const signal = document.createTextNode('');
      new MutationObserver(() => resolve(markDrawn())).observe(signal, { characterData: true });
      const start = () => {
        awaited = undefined;
        signal.data = tag;
        console.timeStamp('start');
      };
      awaited = { tag, start };
    });
  /** The same for a browser that is given the markup of the element, in its place and style. What was there goes first, as in the application. */
  const markBareDrawing = async element => {
    const markup = element.outerHTML;
    await rest();
    const place = document.createElement('div');
    element.replaceWith(place);
    console.timeStamp('start');
    place.innerHTML = markup;
    markDrawn();
    place.replaceWith(element);
  };
  return { find, goBack, markBareDrawing, markDrawing, nextFrame, rest, tap, until, wait };
}

async function measureDrawing(browser, { cloud }, open, report) {
  for (const [name, address, draw] of [
    ['device list', '/home', drawList],
    ['48-port faceplate', '/inventory/device-list', drawFaceplate],
  ]) {
    // Devices come to their list when its screen has slid in: what moves is styled along with them.
    cloud.faults.list = draw === drawList ? [{ kind: 'slow', path: '/inventory', delayMs: SLIDING_IN_MS }] : [];
    const page = await open(address);
    const marks = (await browser.record(() => page.run(draw, DRAWINGS))).slice(4 * WARM_UP_DRAWINGS);
    await page.close();
    const times = marks.flatMap(({ time }, index) => (index % 2 ? [time - marks[index - 1].time] : []));
    const [drawn, bare] = [0, 1].map(turn => times.filter((_, index) => index % 2 === turn));
    // Each drawing by the bare one that follows it: other work slows both of them alike.
    const ratio = median(drawn.map((time, round) => time / bare[round]));
    report(
      `The ${name} takes ${median(drawn).toFixed(1)} ms to draw, its bare markup ${median(bare).toFixed(1)} ms: times as long`,
      ratio,
      MOST_TIMES_BARE,
    );
  }
}

/**
 * Runs in the page: enters the site anew each time, so that its devices arrive when the screen around their list stands. What
 * that screen takes is no part of the list.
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

/** Runs in the page: opens the ports of one switch of a stack after the other. */
async function drawFaceplate(rounds) {
  const faceplate = 'app-device-stack-details lib-ethernet-ports-panel';
  await bench.tap('app-device-list li button', 'North rack');
  await bench.until(() => bench.find(faceplate));
  const panels = document.querySelectorAll('app-device-stack-details app-expansion-panel');
  for (let round = 0; round < rounds; round++) {
    await bench.rest();
    const drawing = bench.markDrawing('lib-ethernet-ports-panel');
    // The one below, so that the faceplate that was open goes before the next one is drawn.
    panels[(round + 1) % panels.length].querySelector('button').click();
    await drawing;
    await bench.markBareDrawing(await bench.until(() => bench.find(faceplate)));
  }
}

/** Each time for as long as it takes to meet every poll. What a frame works takes four times as long on a phone at a quarter of the speed. */
async function measureScrolling(browser, open, report) {
  const page = await open('/inventory/device-list');
  const longest = [];
  for (let scroll = 0; scroll <= SCROLLS; scroll++) {
    const marks = await browser.record(() => page.run(scrollList, POLL_PERIOD_MS));
    const frames = marks.slice(1).map(({ time }, index) => time - marks[index].time);
    // The first one warms the page up.
    if (scroll > 0) longest.push(Math.max(...frames) * SLOWER);
  }
  await page.close();
  report(
    'The longest frame while the device list scrolls at a quarter of the speed, in ms',
    median(longest),
    MOST_FRAME_MS,
  );
}

/** Runs in the page. */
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
    report(`Changes that polls without news make to the ${name}`, changes.length, 0);
    for (const change of new Set(changes.slice(0, 5))) console.log(`         ${change}`);
  }
}

/** Runs in the page: what changes within two polls, once the screen has come to rest. */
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
    await page.run(walkDevices, rounds, FEW_ROUNDS);
    // A reply that is being read takes megabytes for a moment.
    let held = Infinity;
    for (let time = 0; time < 8; time++) {
      await page.call('HeapProfiler.collectGarbage');
      held = Math.min(held, (await page.call('Runtime.getHeapUsage')).usedSize);
      await page.run(() => bench.wait(700));
    }
    return held;
  };
  // Warms the page up: what the browser compiles meanwhile is not left behind by anybody.
  await page.run(walkDevices, FEW_ROUNDS, FEW_ROUNDS);
  const few = await walk(FEW_ROUNDS);
  const many = await walk(MANY_ROUNDS - FEW_ROUNDS);
  await page.close();
  report(
    `Memory after ${MANY_ROUNDS} rounds through list and details (${(many / 1e6).toFixed(1)} MB), times that after ${FEW_ROUNDS}`,
    many / few,
    MOST_MEMORY,
  );
}

/** Runs in the page: the same devices over and over, so that only what is left behind adds up. */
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
