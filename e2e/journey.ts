import { readdirSync, readFileSync } from 'node:fs';
import type { Cloud } from '../cloud/cloud';
import { type RunningCloud, startCloud } from '../cloud/server';
import { expect, type Page, test as base } from '@playwright/test';

interface Journey {
  /** The simulated cloud of this test, in its initial state. */
  cloud: Cloud;
  /** Opens the application as a user who is already signed in. */
  signIn(account: string, address?: string): Promise<void>;
  /** Expects an error that the test causes on purpose. Any other error fails the test. */
  expectProblem(text: RegExp): void;
}

/**
 * An end-to-end test of the built application. Each worker has its own simulated cloud, so tests can run in parallel,
 * and faults that one test switches on don't affect others.
 */
export const test = base.extend<
  Journey & { problems: { seen: string[]; expected: RegExp[] } },
  { server: RunningCloud }
>({
  server: [
    async ({}, use) => {
      const server = await startCloud({ port: 0 });
      await use(server);
      await server.stop();
    },
    { scope: 'worker' },
  ],

  baseURL: ({ server }, use) => use(server.url),

  cloud: async ({ server }, use) => {
    server.cloud.reset();
    await use(server.cloud);
  },

  problems: async ({ cloud }, use) => {
    const problems = { seen: [] as string[], expected: [] as RegExp[] };
    await use(problems);
    problems.seen.push(...cloud.problems.map(({ method, path, reason }) => `${method} ${path}: ${reason}`));
    expect(
      problems.seen.filter(
        problem => problem.includes(BROKEN_TEXT_FOUND) || !problems.expected.some(text => text.test(problem)),
      ),
      'nothing went wrong on the way',
    ).toEqual([]);
  },

  expectProblem: ({ problems }, use) => use(text => void problems.expected.push(text)),

  page: async ({ page, problems }, use) => {
    page.on('pageerror', error => problems.seen.push(`page: ${error.stack ?? error.message}`));
    page.on('console', message => {
      if (message.type() === 'error')
        problems.seen.push(`console: ${message.text()} (${message.location().url.split('?')[0]})`);
    });
    await page.addInitScript(reportBrokenTexts, [BROKEN_TEXT, BROKEN_TEXT_FOUND] as const);
    await waitWhilePagesSlide(page);
    await use(page);
  },

  signIn: async ({ page, cloud }, use) => {
    await use(async (email, address = '/') => {
      await storeTokens(page, cloud, email);
      await page.goto(address);
    });
  },
});

export { expect };

const TEXTS = 'assets/i18n';
const KEY_GROUPS = readdirSync(TEXTS, { withFileTypes: true })
  .filter(area => area.isDirectory())
  .flatMap(({ name }) => Object.keys(JSON.parse(readFileSync(`${TEXTS}/${name}/en.json`, 'utf8')) as object));
/** A placeholder, a missing value or a translation key, none of which users may see. */
export const BROKEN_TEXT = String.raw`\{\{|\b(undefined|NaN)\b|(^|[^\w./@-])(${KEY_GROUPS.join('|')})\.[\w-]`;
const BROKEN_TEXT_FOUND = 'The screen shows';

/** Runs in the page. Logs each text and field value that matches the pattern as an error, which fails the test. */
function reportBrokenTexts([pattern, message]: readonly [string, string]) {
  const broken = new RegExp(pattern);
  const checkText = (text: string) => broken.test(text) && console.error(`${message} "${text.trim()}"`);
  const check = (node: Node) => {
    if (!(node instanceof Text)) node.childNodes.forEach(check);
    else if (!node.parentElement?.closest('script, style')) checkText(node.data);
  };
  const observer = new MutationObserver(changes =>
    changes.forEach(({ type, target, addedNodes }) =>
      type === 'characterData' ? check(target) : addedNodes.forEach(check),
    ),
  );
  const observe = (root: Node) => observer.observe(root, { childList: true, characterData: true, subtree: true });
  observe(document);
  // an observer doesn't see the values of fields
  for (const { prototype } of [HTMLInputElement, HTMLTextAreaElement]) {
    const { set, ...value } = Object.getOwnPropertyDescriptor(prototype, 'value')!;
    const setAndCheck = function (this: HTMLInputElement | HTMLTextAreaElement, text: string) {
      set!.call(this, text);
      checkText(this.value);
    };
    Object.defineProperty(prototype, 'value', { ...value, set: setAndCheck });
  }
  // messages are in the shadow DOM of `ion-toast`, which an observer of the document doesn't see
  const { attachShadow } = Element.prototype;
  Element.prototype.attachShadow = function (options) {
    const root = attachShadow.call(this, options);
    observe(root);
    return root;
  };
}

/**
 * Makes all actions and expectations wait until a page transition has ended, because the previous page and its fields
 * are still visible during the transition. The `page` of a test already does this: call it only for pages that the test
 * creates itself.
 */
export function waitWhilePagesSlide(page: Page) {
  const pageBeside = page.locator(
    'ion-router-outlet > .ion-page:not(.ion-page-hidden) ~ .ion-page:not(.ion-page-hidden)',
  );
  return page.addLocatorHandler(pageBeside.first(), async () => undefined);
}

/**
 * Returns the visible element that matches the selector. Hidden pages in the navigation stack can contain the same
 * element.
 */
export const shown = (page: Page, selector: string) => page.locator(`${selector}:visible`).last();
export const back = (page: Page) => shown(page, 'ion-back-button').click();
/** The button that saves an editor. It is only visible if there are changes. */
export const done = (page: Page) => shown(page, '[data-testid=header-save-button]');

/** Issues a refresh token for a user. Returns the key under which the application stores the token, and the token. */
export const refreshToken = (cloud: Cloud, email: string) =>
  ['com.vantrel.mobile.REFRESH_TOKEN', cloud.signOn.refreshTokens.issue({ email, code: '' })] as const;

/** Stores the tokens of a signed-in user in the browser. */
async function storeTokens(page: Page, cloud: Cloud, email: string): Promise<void> {
  const account = cloud.model.accounts.find(email);
  if (!account) throw new Error(`There is no account ${email}`);
  const tokens = Object.fromEntries([
    refreshToken(cloud, email),
    ['com.vantrel.mobile.ACCESS_TOKEN', cloud.accessTokens.issue(account, cloud.settings.accessTokenSeconds)],
  ]);
  // only pages of the same origin can write to the local storage: open a page that doesn't start the application
  await page.goto('/signed-in');
  await page.evaluate(
    values => Object.entries(values).forEach(([key, value]) => localStorage.setItem(key, value)),
    tokens,
  );
}
