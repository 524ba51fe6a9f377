import { ApiEventCategory, ApiEventType } from '@common/wire/events';
import type { HealthHistoryReply } from '@common/health/health-history';
import { logAction } from '../cloud/model/site-events';
import { back, expect, shown, test } from './journey';

test('the user finds out why the health of a client is poor, and how it was earlier', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/system-health/health-overview');
  const overview = shown(page, 'app-health-overview-page');
  await overview.getByTestId('dashboard-clients').click();
  await overview.getByRole('button', { name: /Harbour master/ }).click();
  await expect(shown(page, 'app-health-condition-details')).toContainText(
    /Source\s*Harbour master.*Recommended Actions/s,
  );
  await shown(page, 'app-health-condition-details').getByRole('link', { name: 'Harbour master' }).click();
  await expect(shown(page, 'app-client-overview').getByRole('textbox', { name: 'Client name' })).toHaveValue(
    'Harbour master',
  );
  await back(page);
  await back(page);
  await expect(overview.locator('.time')).toContainText('Now');
  await overview.locator('canvas').click({ position: { x: 1100, y: 20 } });
  // the page displays the selected time at once, without waiting for the next poll
  await expect(overview.locator('.time')).not.toContainText('Now', { timeout: 5_000 });
});

test('the health overview follows the current time again after the user has looked at an earlier one', async ({
  page,
  signIn,
}) => {
  let periods = 0;
  await page.route('**/sites/harbour-hotel/health', async route => {
    const response = await route.fetch();
    const health = (await response.json()) as HealthHistoryReply;
    for (const sample of health.historicalHealths!) sample.sampleTime! += periods * health.samplePeriodSeconds!;
    await route.fulfill({ response, json: health });
  });
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/system-health/health-overview');
  const [time, chart] = ['.time', 'canvas'].map(part => shown(page, `app-health-overview-page ${part}`));
  await expect(time).toContainText('Now');
  const now = await time.innerText();
  await chart.click({ position: { x: 1100, y: 20 } });
  await expect(time).not.toContainText('Now');
  await chart.click({ position: { x: 1275, y: 20 } });
  await expect(time).toHaveText(now);
  periods = 1;
  await expect(time).not.toHaveText(now, { timeout: 15_000 });
  await expect(time).toContainText('Now');
});

test('the event list shows what was done and by which user', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/clients/client-list');
  const scanner = page.getByRole('listitem').filter({ hasText: 'Luggage scanner' });
  await scanner.getByRole('button', { name: 'Add to watchlist' }).click();
  await expect(page.locator('ion-toast')).toContainText('Luggage scanner is being added to watchlist');
  await page.goto('/site/harbour-hotel/tabs/system-health/health-event-list');
  await shown(page, 'app-health-event-list')
    .getByRole('button', { name: /watchlist/i })
    .first()
    .click();
  await expect(shown(page, 'app-health-event-details')).toContainText(/Source\s*Luggage scanner.*owner@demo.example/s);
  await shown(page, 'app-health-event-details').getByRole('button', { name: 'Luggage scanner' }).click();
  await expect(shown(page, 'app-client-overview').getByRole('textbox', { name: 'Client name' })).toHaveValue(
    'Luggage scanner',
  );
});

test('the event list shows the last word of a long name', async ({ page, cloud, signIn }) => {
  logAction(cloud.model.sites.find('harbour-hotel')!, cloud.model.accounts.find('owner@demo.example')!, {
    event: ApiEventType.TrunkLocked,
    category: ApiEventCategory.Device,
    attributes: [],
  });
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/system-health/health-event-list');
  const name = page.getByText('Link aggregation access restrictions enabled');
  const isEndVisible = (element: HTMLElement) => {
    const text = document.createRange();
    text.selectNodeContents(element);
    const { right, bottom } = [...text.getClientRects()].at(-1)!;
    return document.elementFromPoint(right - 2, bottom - 4) === element;
  };
  await expect.poll(() => name.evaluate(isEndVisible)).toBe(true);
});

test('the user tests the connectivity of a device and of a stack', async ({ page, signIn }) => {
  test.slow();
  await signIn('owner@demo.example', '/site/harbour-hotel/connectivity-test');
  const [start, result] = [shown(page, 'app-connectivity-test-start'), shown(page, 'app-connectivity-test-state')];
  const run = async (source: string, address: string) => {
    await start.locator('app-select-block').click();
    await page.getByRole('searchbox').fill(source);
    await page.getByRole('radio', { name: source, exact: true }).click();
    await start.getByRole('textbox', { name: /Destination/ }).fill(address);
    await start.getByRole('button', { name: 'Start connection test' }).click();
  };
  await run('Lobby', 'nowhere.invalid');
  await expect(result).toContainText(/Poor\s*Unable to resolve hostname\s*nowhere.invalid/, { timeout: 20_000 });
  await back(page);
  await run('Server room', 'slow.example.com');
  await expect(result).toContainText('Fair', { timeout: 60_000 });
  await result.getByText('More details').click();
  await expect(result).toContainText(/Server room 1\s*Roundtrip time/);
});

test('leaving a connectivity test cancels it', async ({ page, cloud, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/connectivity-test');
  await page.getByRole('textbox', { name: /Destination/ }).fill('www.example.com');
  await page.getByRole('button', { name: 'Start connection test' }).click();
  await expect(shown(page, 'app-connectivity-test-state')).toContainText('www.example.com');
  await back(page);
  await expect
    .poll(() => cloud.model.sites.find('harbour-hotel')!.network.connectivityTests.at(-1)?.abortedTime)
    .toBeDefined();
});
