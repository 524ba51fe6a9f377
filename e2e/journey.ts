import type { Cloud } from '../cloud/cloud';
import { type RunningCloud, startCloud } from '../cloud/server';
import { expect, type Page, test as base } from '@playwright/test';

interface Journey {
  /** The simulated cloud behind the page, at its first state. */
  cloud: Cloud;
  /** Opens the application as someone who has signed in before. */
  signIn(account: string, address?: string): Promise<void>;
  /** Announces an error that the journey causes on purpose; any other one fails it. */
  expectProblem(text: RegExp): void;
}

/**
 * A journey of a person through the built application. Each worker has a cloud of its own, so that journeys run side by
 * side and the faults of one don't meet another.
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
      problems.seen.filter(problem => !problems.expected.some(text => text.test(problem))),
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
    await waitWhilePagesSlide(page);
    await use(page);
  },

  signIn: async ({ page, cloud }, use) => {
    await use(async (email, address = '/') => {
      await keepTokens(page, cloud, email);
      await page.goto(address);
    });
  },
});

export { expect };

/**
 * Whatever a journey does or expects waits until the page in front is alone, as a person would: while it slides in, the one
 * before is still there, with its fields and texts. For pages that a journey opens by itself.
 */
export function waitWhilePagesSlide(page: Page) {
  const pageBeside = page.locator(
    'ion-router-outlet > .ion-page:not(.ion-page-hidden) ~ .ion-page:not(.ion-page-hidden)',
  );
  return page.addLocatorHandler(pageBeside.first(), async () => undefined);
}

/** The screen on top: those below it stay in the page. */
export const shown = (page: Page, selector: string) => page.locator(`${selector}:visible`).last();
export const back = (page: Page) => shown(page, 'ion-back-button').click();
/** Saves what an editor has changed, and is there only then. */
export const done = (page: Page) => shown(page, '[data-testid=header-save-button]');

/** What a sign-in leaves for the next start, by its key. */
export const refreshToken = (cloud: Cloud, email: string) =>
  ['com.vantrel.mobile.REFRESH_TOKEN', cloud.signOn.refreshTokens.issue({ email, code: '' })] as const;

/** Leaves in the browser what a sign-in leaves there. */
async function keepTokens(page: Page, cloud: Cloud, email: string): Promise<void> {
  const account = cloud.model.accounts.find(email);
  if (!account) throw new Error(`There is no account ${email}`);
  const tokens = Object.fromEntries([
    refreshToken(cloud, email),
    ['com.vantrel.mobile.ACCESS_TOKEN', cloud.accessTokens.issue(account, cloud.settings.accessTokenSeconds)],
  ]);
  // On a page of the same origin that does not start the application.
  await page.goto('/signed-in');
  await page.evaluate(
    values => Object.entries(values).forEach(([key, value]) => localStorage.setItem(key, value)),
    tokens,
  );
}
