import type { Page } from '@playwright/test';

import { expect, test } from './journey';

function countRequests(page: Page, path: string) {
  const counter = { count: 0 };
  page.on('request', request => {
    if (new URL(request.url()).pathname === path) counter.count++;
  });
  return counter;
}

test('an expired token is refreshed once, even if several requests need it', async ({ page, cloud, signIn }) => {
  await page.clock.install();
  await signIn('owner@demo.example');
  await expect(page.getByText('Harbour Hotel')).toBeVisible();

  const [refreshes, sites, alerts] = ['/as/token.oauth2', '/api/sites', '/api/globalAlerts'].map(path =>
    countRequests(page, path),
  );
  cloud.settings.accessTokenSeconds = 36_000;
  await page.clock.fastForward('15:00');
  await expect.poll(() => Math.min(sites.count, alerts.count)).toBeGreaterThan(0);
  expect(refreshes.count).toBe(1);
});

test("a user stays signed in if the phone's clock is slow and it sends an expired token", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/401/);
  const [minute, { now }] = [60_000, Date];
  await signIn('owner@demo.example', '/signed-in');
  Date.now = () => now() - 12 * minute;
  const expired = cloud.accessTokens.issue(cloud.model.accounts.find('owner@demo.example')!, 600);
  Date.now = now;
  await page.evaluate(token => localStorage.setItem('com.vantrel.mobile.ACCESS_TOKEN', token), expired);
  await page.clock.install({ time: now() - 5 * minute });
  const refreshes = countRequests(page, '/as/token.oauth2');
  await page.goto('/');
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
  expect(refreshes.count).toBe(1);
});

test('the sites are polled once per period, not in the background, and at once after returning', async ({
  page,
  cloud,
  signIn,
}) => {
  cloud.phone.change({ platform: 'android' });
  await page.clock.install();
  const started = page.waitForResponse('**/api/mobileDevice');
  await signIn('owner@demo.example');
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
  await started;

  // moving the clock forward triggers one poll, which isn't counted
  const leapt = page.waitForResponse('**/api/sites');
  await page.clock.pauseAt(Date.now() + 60_000);
  await leapt;
  const sites = countRequests(page, '/api/sites');
  for (const period of [1, 2, 3]) {
    cloud.model.sites.find('harbour-hotel')!.name = `Hotel ${period}`;
    await page.clock.runFor(10_000);
    // the next poll starts only after the page has processed this response
    await expect(page.getByText(`Hotel ${period}`)).toBeVisible();
    expect(sites.count).toBe(period);
  }

  await page.evaluate(() => document.addEventListener('pause', () => (document.title = 'away')));
  cloud.phone.change({ isPaused: true });
  await expect(page).toHaveTitle('away');
  await page.clock.runFor(60_000);
  expect(sites.count).toBe(3);

  cloud.phone.change({ isPaused: false });
  await expect.poll(() => sites.count).toBe(4);
});

test('if the server rejects the tokens during use, the user is signed out and the login screen opens', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/401|Failed to load permissions or capabilities/);
  await page.clock.install();
  await signIn('owner@demo.example', '/site/harbour-hotel/network/wired-overview');
  await page.waitForLoadState('networkidle');
  const token = await page.evaluate(() => localStorage.getItem('com.vantrel.mobile.REFRESH_TOKEN')!);
  cloud.faults.list = [{ path: '/api/', kind: 'failing', status: 401 }];
  await page.clock.runFor(10_000);
  await expect(page.locator('app-login')).toBeVisible();
  await expect.poll(() => cloud.signOn.refreshTokens.redeem(token)).toBeUndefined();
});

test('after one denied request, the dashboard continues to poll', async ({ page, cloud, signIn, expectProblem }) => {
  expectProblem(/403/);
  await page.clock.install();
  await signIn('solo@demo.example');
  await expect(page.getByRole('heading', { name: 'Studio Solo' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  const refused = page.waitForResponse(response => response.status() === 403);
  cloud.faults.list = [{ path: '/dashboard', kind: 'failing', status: 403, times: 1 }];
  await page.clock.runFor(10_000);
  await refused;
  await page.waitForLoadState('networkidle');
  const next = page.waitForResponse('**/dashboard');
  await page.clock.runFor(10_000);
  expect((await next).ok()).toBe(true);
});

test('a user whose token expires behind a captive portal is still signed in once it grants access', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  // the simulated clock can reach the time-out of a request before the sign-on service has responded
  expectProblem(/403|HTTP 0|Failed to retrieve|TimeoutError/);
  await page.clock.install();
  await signIn('owner@demo.example');
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
  cloud.faults.list = [{ path: '', kind: 'captivePortal', status: 403 }];
  const refused = page.waitForResponse('**/as/token.oauth2');
  await page.clock.fastForward('15:00');
  expect((await refused).status()).toBe(403);
  cloud.faults.list = [];
  cloud.model.sites.find('harbour-hotel')!.name = 'Hotel again';
  // advance the clock in small steps, so that the response arrives before the clock reaches the time-out of the request
  const renewed = page.waitForResponse('**/as/token.oauth2');
  await page.clock.runFor(3_000);
  await renewed;
  await page.clock.runFor(10_000);
  await expect(page.getByText('Hotel again')).toBeVisible();
});
