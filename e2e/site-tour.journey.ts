import { DEMONSTRATION_PASSWORD } from '../cloud/model/demonstration';
import { back, expect, shown, test } from './journey';
import type { Page } from '@playwright/test';

const rows = (page: Page) => shown(page, 'app-device-list').locator('li > button');
/** The displayed alert. The carousel also contains the previous and the next alerts, which are `inert`. */
const alert = (page: Page) => shown(page, 'app-alert-details-content:not([inert])');

test('the user signs in, checks a site and its devices, and signs out', async ({ page }) => {
  await page.goto('/login');
  await page.getByLabel('Email', { exact: true }).fill('owner@demo.example');
  await page.getByLabel('Password', { exact: true }).fill(DEMONSTRATION_PASSWORD);
  await page.locator('app-login').getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByRole('heading', { name: 'Harbour Hotel' }).click();

  const home = shown(page, 'app-home');
  await home.getByRole('button', { name: /^Alerts \d+/ }).click();
  await shown(page, 'app-alerts-list').getByRole('button', { name: 'Car park is offline' }).click();
  await expect(alert(page).getByTestId('alert-details-first-step')).toContainText('Check that the device has power');
  await back(page);
  await back(page);

  await home.getByTestId('home-tile-inventory').click();
  await rows(page).filter({ hasText: 'Bar switch' }).click();
  const device = shown(page, 'app-device-details');
  await device.getByRole('button', { name: /^Port 1,/ }).click();
  await expect(device.locator('lib-ethernet-port-summary')).toContainText(/Port 1\b/);
  await back(page);
  await rows(page).filter({ hasText: 'Restaurant' }).click();
  await expect(device.getByText(/5.GHz Radio/)).toBeVisible();
  await back(page);
  await rows(page).filter({ hasText: 'Server room' }).click();
  await expect(shown(page, 'app-device-stack-details').getByText('(Member) Server room 3').last()).toBeVisible();
  await back(page);
  await back(page);

  await home.getByRole('button', { name: 'Menu' }).click();
  await page.locator('#hamburger-list-item-site-selection').click();
  await page.getByRole('button', { name: 'More actions' }).click();
  await page.getByText('Sign out').click();
  await expect(shown(page, 'app-login')).toBeVisible();
});

test('every screen of a site opens, even if the server returns as little data as possible', async ({
  page,
  cloud,
  signIn,
}) => {
  test.slow();
  cloud.settings.isSparse = true;
  await signIn('owner@demo.example', '/site/harbour-hotel');
  const home = shown(page, 'app-home');
  await expect(home.getByTestId('home-tile-inventory')).toBeVisible();

  await home.getByTestId('home-tile-inventory').click();
  await expect(rows(page).first()).toBeVisible();
  const names = (await rows(page).locator('.name').allInnerTexts()).map(name =>
    name.replace(/\s*\(\d+\/\d+\)$/, '').trim(),
  );
  expect(names.length).toBeGreaterThan(10);
  for (const [at, name] of names.entries()) {
    await rows(page).nth(at).click();
    const details = shown(page, 'app-device-details').or(shown(page, 'app-device-stack-details'));
    await expect(details.getByRole('textbox').first()).toHaveValue(name);
    await back(page);
  }
  await back(page);

  await page.goto('/site/harbour-hotel/alerts-list');
  const alerts = shown(page, 'app-alerts-list').getByRole('listitem');
  await expect(alerts.first()).toBeVisible();
  const count = await alerts.count();
  await alerts.first().click();
  const heading = alert(page).getByRole('heading', { level: 1 });
  for (let at = 1; at < count; at++) {
    await expect(heading).not.toBeEmpty();
    await page.getByRole('button', { name: 'Next alert' }).click();
  }
});

test('a link to a page of another site opens only that site, even after a reload', async ({ page, cloud, signIn }) => {
  const devicesOf = (id: string) => cloud.model.sites.all.find(site => site.id === id)!.network.devices;
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/inventory');
  await expect(rows(page).filter({ hasText: 'Bar switch' })).toBeVisible();
  await page.evaluate(() => {
    history.pushState(null, '', '/site/warehouse-12/tabs/inventory');
    dispatchEvent(new PopStateEvent('popstate', { state: null }));
  });
  for (const again of [true, false]) {
    await expect(rows(page)).toHaveCount(devicesOf('warehouse-12').length);
    await expect(rows(page).filter({ hasText: 'Bar switch' })).toHaveCount(0);
    if (again) await page.reload();
  }
  const name = (await rows(page).first().locator('.name').innerText()).trim();
  await rows(page).first().click();
  for (const again of [true, false]) {
    await expect(shown(page, 'app-device-details').getByRole('textbox')).toHaveValue(name);
    if (again) await page.reload();
  }
});

test("the phone's back button returns the same way", async ({ page, cloud, signIn }) => {
  cloud.phone.change({ platform: 'android' });
  await signIn('owner@demo.example', '/site-list');
  await page.getByRole('heading', { name: 'Harbour Hotel' }).click();
  await shown(page, 'app-home').getByTestId('home-tile-inventory').click();
  await rows(page).filter({ hasText: 'Bar switch' }).click();
  const name = shown(page, 'app-device-details').getByRole('textbox');
  await expect(name).toHaveValue('Bar switch');
  // keyboards add a blank after a suggested word
  await name.fill('Foyer ');
  for (const [screen, address] of [
    ['app-device-list', /device-list$/],
    ['app-home', /home$/],
    ['app-site-list', /site-list$/],
  ] as const) {
    // the back button is ignored during a page transition
    await page.waitForTimeout(700);
    cloud.phone.emit({ kind: 'backButton' });
    await expect(shown(page, screen)).toBeVisible();
    await expect(page).toHaveURL(address);
  }
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  expect(network.device('harbour-hotel-bar-switch')!.settings.name).toBe('Foyer');
});
