import { expect, test } from './journey';
import type { Page } from '@playwright/test';

const list = (page: Page) => page.locator('app-alerts-list:visible');
const row = (page: Page, title: string) => list(page).getByRole('button', { name: title });
/** The displayed alert. The carousel also contains the previous and the next alerts, which are `inert`. */
const details = (page: Page) => page.locator('app-alert-details-content:not([inert]):visible');
const header = (page: Page, of: string) => page.locator(`${of}:visible header`);

test('the user opens a site, its alerts and the details of one, and goes back the same way', async ({
  page,
  signIn,
}) => {
  await signIn('owner@demo.example', '/site/harbour-hotel');
  await page
    .locator('app-home:visible')
    .getByRole('button', { name: /^Alerts \d+/ })
    .click();
  await expect(row(page, 'Office printer is offline')).toBeVisible();
  await expect(row(page, 'Kitchen switch, Kitchen, Bar switch, Reception switch back online')).toBeAttached();

  await row(page, 'Car park is offline').click();
  await expect(details(page).getByRole('heading', { level: 1 })).toHaveText('Device offline');
  await expect(details(page).getByTestId('alert-details-first-step')).toContainText('Check that the device has power');
  await expect(details(page).getByTestId('alertSourceField')).toContainText('Car park');

  const next = header(page, 'app-alert-details-page').getByRole('button', { name: 'Next alert' });
  await next.click();
  await expect(details(page).getByRole('heading', { level: 1 })).toHaveText('Power unit failure');
  await expect(page.getByRole('status').filter({ hasText: 'Power unit failure' })).toBeAttached();
  await expect(details(page).getByTestId('contact-support-link')).toBeAttached();

  await header(page, 'app-alert-details-page').getByRole('button', { name: 'back' }).click();
  await expect(row(page, 'Car park is offline')).toBeVisible();
  await header(page, 'app-alerts-list').getByRole('button', { name: 'back' }).click();
  await expect(
    page.locator('app-home:visible').getByRole('heading', { name: 'Harbour Hotel', level: 1 }),
  ).toBeVisible();
});

test('confirming an intended change clears its alert, after a failed first attempt', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500|response to alert/);
  const alert = cloud.model.sites.all
    .find(({ id }) => id === 'harbour-hotel')
    ?.alerts.find(({ type }) => type === 'stackRedundancyTopologyMismatch');
  await signIn('owner@demo.example', `/site/harbour-hotel/alert-details/${alert?.id}`);
  const confirm = details(page).getByRole('button', { name: 'Confirm' });
  cloud.faults.list = [{ path: '/deviceStacks', method: 'PUT', kind: 'failing', times: 1 }];
  await confirm.click();
  await page.getByRole('button', { name: 'OK' }).click();
  await confirm.click();
  await expect(details(page).getByTestId('alert-details-cleared')).toBeVisible();
  await expect(confirm).toHaveCount(0);
  await expect(page.getByRole('status').filter({ hasText: 'Stack topology changed Cleared' })).toBeAttached();
  await expect(page.getByRole('heading', { name: 'Alert Details' })).toBeFocused();

  await header(page, 'app-alert-details-page').getByRole('button', { name: 'back' }).click();
  await expect(page.locator('app-home:visible')).toBeVisible();
});

test("the link to a deleted domain reports that the domain can't be opened", async ({ page, cloud, signIn }) => {
  const site = cloud.model.sites.find('harbour-hotel')!;
  // remove the other alerts: when Playwright retries a click, it may scroll the carousel to the previous alert
  site.alerts = site.alerts.filter(({ type }) => type === 'vpnConnectionDown');
  await signIn('owner@demo.example', `/site/${site.id}/alert-details/${site.alerts[0].id}`);
  await expect(details(page).getByText('Harbour Group')).toBeVisible();
  cloud.model.domains.remove(cloud.model.domains.ofSite(site)!);
  await details(page).getByText('Harbour Group').click();
  await expect(page.getByText("Can't load this right now")).toBeVisible();
});
