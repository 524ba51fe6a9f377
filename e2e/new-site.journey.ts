import type { Cloud } from '../cloud/cloud';
import { ApiDeviceModel } from '../common/wire/devices';
import { expect, test } from './journey';
import type { Page } from '@playwright/test';

const tapContinue = (page: Page, from: string) => page.locator(`#${from}-page-continue-button`).click();

async function identify(page: Page, name: string) {
  await page.getByLabel('Name').fill(name);
  await expect(page.getByText('This site location is geolocated approximately.')).toBeVisible();
  await tapContinue(page, 'site-identification');
}

/** Simulates a phone with the given permissions. */
function simulatePhone(cloud: Cloud, permission: 'granted' | 'prompt' | 'refused' = 'granted') {
  cloud.phone.change({
    platform: 'android',
    permissions: { camera: permission, photos: permission, bluetooth: permission, location: permission },
  });
}

const nearby = (cloud: Cloud, model: ApiDeviceModel) =>
  cloud.model.nearby.devices.find(device => device.model === model)!;

test('a first site with a router is created by typing the serial number, also after errors of the service', async ({
  page,
  signIn,
  cloud,
  expectProblem,
}) => {
  expectProblem(/500|Failed to retrieve/);
  const device = nearby(cloud, ApiDeviceModel.VA64E);
  const { serialNumber } = device;
  // if the service found more devices, the application wouldn't ask for the operating mode
  cloud.model.nearby.devices = [device];
  await signIn('new@demo.example');
  const start = page.getByText('Create site', { exact: true });
  await expect(start).toBeVisible();
  cloud.faults.list = [
    { kind: 'failing', path: '/api/sites', method: 'GET' },
    { kind: 'failing', path: 'initialSetup', times: 1 },
  ];
  await start.click();
  await identify(page, 'Corner Café');
  cloud.faults.list = cloud.faults.list.slice(1);
  await page.getByLabel('Serial number (S/N)').fill('V123');
  await expect(page.locator('#create-site-search-devices-page-continue-button ion-button')).toHaveClass(
    /button-disabled/,
  );
  await page.getByLabel('Serial number (S/N)').fill(serialNumber);
  await tapContinue(page, 'create-site-search-devices');
  await expect(page.getByText(serialNumber)).toBeVisible();
  await tapContinue(page, 'create-site-review-devices');
  await page.getByText('Primary Wi-Fi Router').click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('1 router')).toBeVisible();
  await tapContinue(page, 'summary');
  await expect(page.getByText('has encountered a system error')).toBeVisible();
  await tapContinue(page, 'summary');
  await expect(page).toHaveURL(/\/site\/[^/]+\/home/);
  const site = cloud.model.sites.all.at(-1)!;
  expect([site.name, site.network.gateway?.serialNumber]).toEqual(['Corner Café', serialNumber]);
});

test('a site is created with a device found nearby, although the response to its creation is lost', async ({
  page,
  signIn,
  cloud,
  expectProblem,
}) => {
  simulatePhone(cloud, 'prompt');
  const devices = cloud.model.nearby.devices.splice(0);
  await signIn('new@demo.example', '/create-site');
  await identify(page, 'Boat shed');
  await page.locator('#create-site-search-devices-page-automatic-search').click();
  for (const permission of ['location', 'bluetooth']) {
    await page.locator(`#enable-${permission}-page-next-button`).click();
    await expect(page.getByText(`Allow Vantrel to use: ${permission}?`)).toBeVisible();
    await page.getByRole('button', { name: 'Allow', exact: true }).click();
  }
  await page.waitForResponse(/potentialSite/);
  cloud.model.nearby.devices.push(...devices);
  await expect(
    page.getByText(nearby(cloud, ApiDeviceModel.VA64E).serialNumber),
    'powered up after nothing was heard',
  ).toBeVisible({ timeout: 15_000 });
  await expect(page.locator('#create-site-review-devices-page-show-error-help-button')).toHaveText('1');
  await tapContinue(page, 'create-site-review-devices');
  await expect(page.getByText('2 access points')).toBeVisible();
  expectProblem(/502|503|ERR_|Failed to load/);
  cloud.faults.list = [{ kind: 'lostResponse', path: 'initialSetup' }];
  await tapContinue(page, 'summary');
  await expect(page).toHaveURL(/\/site\/[^/]+\/home/, { timeout: 30_000 });
  expect(cloud.model.sites.all.filter(({ name }) => name === 'Boat shed')).toHaveLength(1);
});

test('a site is copied from another one, with a stack whose labels are scanned', async ({ page, signIn, cloud }) => {
  simulatePhone(cloud);
  const stack = cloud.model.nearby.stacks[0];
  // the service would find more devices while the test runs
  cloud.model.nearby.devices = [...stack.members];
  await signIn('owner@demo.example', '/clone-site/site-list');
  await page.getByText('Harbour Hotel').click();
  await page.locator('.ion-page:not(.ion-page-hidden)').getByText('Continue', { exact: true }).click();
  await page.getByLabel('Name').fill('Harbour Annexe');
  await tapContinue(page, 'site-identification');
  await page.locator('#with-devices').click();
  await tapContinue(page, 'add-devices');
  await page.locator('#create-site-search-devices-page-barcode-search').click();
  await page.getByRole('button', { name: stack.members[1].serialNumber }).click();
  await tapContinue(page, 'create-site-search-devices');
  await page.getByText('View details').click();
  await expect(page.getByText(stack.members[2].serialNumber)).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await tapContinue(page, 'create-site-review-devices');
  await expect(page.getByText('1 stack')).toBeVisible();
  await tapContinue(page, 'summary');
  await expect(page).toHaveURL(/\/site\/[^/]+\/home/);
  const [copy, source] = [cloud.model.sites.all.at(-1)!, cloud.model.sites.find('harbour-hotel')!];
  expect([copy.network.devices.length, copy.network.wireless.length]).toEqual([3, source.network.wireless.length]);
  await page.goBack();
  await expect(page).toHaveURL(/\/site-list/);
});

test('a second attempt opens the site that the first one created without a response, also after a change of the name', async ({
  page,
  signIn,
  cloud,
  expectProblem,
}) => {
  expectProblem(/ERR_|Failed to/);
  await signIn('owner@demo.example', '/clone-site/site-list');
  await page.getByText('Harbour Hotel').click();
  await page.locator('.ion-page:not(.ion-page-hidden)').getByText('Continue', { exact: true }).click();
  await page.getByLabel('Name').fill('Harbour Annexe');
  await tapContinue(page, 'site-identification');
  await page.locator('#no-devices').click();
  await tapContinue(page, 'add-devices');
  cloud.faults.list = [
    { kind: 'lostResponse', path: 'siteCloning' },
    { kind: 'failing', path: '/api/sites', method: 'GET' },
  ];
  await tapContinue(page, 'summary');
  await expect(page.getByText('There was no response. Please check whether it worked.')).toBeVisible();
  cloud.faults.list = [];
  const sites = cloud.model.sites.all.length;
  for (const step of ['add-device', 'site-identification']) {
    await page.goBack();
    await expect(page).toHaveURL(new RegExp(step));
  }
  await page.getByLabel('Name').fill('Harbour Cottage');
  await tapContinue(page, 'site-identification');
  await page.locator('#no-devices').click();
  await tapContinue(page, 'add-devices');
  await tapContinue(page, 'summary');
  await expect(page).toHaveURL(/\/site\/[^/]+\/home/);
  expect(cloud.model.sites.all).toHaveLength(sites);
});

test('without permissions the user types the serial number, and a device with an error must be replaced before continuing', async ({
  page,
  signIn,
  cloud,
}) => {
  simulatePhone(cloud, 'refused');
  const free = nearby(cloud, ApiDeviceModel.VA62).serialNumber;
  await signIn('new@demo.example', '/create-site');
  await identify(page, 'Lighthouse');
  await page.locator('#create-site-search-devices-page-automatic-search').click();
  await page.locator('#enable-location-page-next-button').click();
  await expect(page.locator('#enable-location-page-next-button')).toBeHidden();
  const serialNumber = page.getByLabel('Serial number (S/N)');
  await serialNumber.fill(nearby(cloud, ApiDeviceModel.VA54).serialNumber);
  await tapContinue(page, 'create-site-search-devices');
  await expect(page.getByText('Review devices in error to continue.')).toBeVisible();
  await expect(page.locator('#create-site-review-devices-page-continue-button ion-button')).toHaveClass(
    /button-disabled/,
  );
  await page.getByText('View details').click();
  await page.getByRole('button', { name: 'OK' }).click();
  await page.goBack();
  await serialNumber.fill(free);
  await tapContinue(page, 'create-site-search-devices');
  await expect(page.getByText(free)).toBeVisible();
  await expect(page.getByText('Review devices in error to continue.')).toBeHidden();
});
