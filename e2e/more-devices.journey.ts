import { removeDevice, setUnplugged } from '../cloud/model/network/changes';
import { ApiDeviceModel } from '../common/wire/devices';
import { expect, shown, test } from './journey';

test('a site is extended with devices that its own devices have discovered', async ({ page, signIn, cloud }) => {
  test.slow();
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const count = network.devices.length;
  const found = network.foundDevices[0].serialNumber;
  await signIn('owner@demo.example', '/site/harbour-hotel/inventory/device-list');
  await page.locator('#devices-list-extend-network-button').click();
  await page.locator('#extend-network-search-button').click();
  await expect(page.getByText(found)).toBeVisible({ timeout: 30_000 });
  await page.locator('#extend-review-devices-page-continue-button').click();
  await expect(page).toHaveURL(/tabs\/inventory\/device-list/);
  expect(network.devices.length).toBeGreaterThan(count);
  await page.goBack();
  await expect(page, 'the browser leads back into no finished wizard').toHaveURL(/tabs\/inventory\/device-list/);
});

test('a search for devices ignores the devices of another site that the user opens and leaves again', async ({
  page,
  signIn,
  cloud,
}) => {
  const found = cloud.model.sites.find('harbour-hotel')!.network.foundDevices[0].serialNumber;
  await signIn('owner@demo.example', '/site/harbour-hotel/inventory/extend-network');
  await page.locator('#extend-network-search-button').click();
  await expect(page.getByText(found)).toBeVisible();
  cloud.faults.list = [
    { kind: 'slow', path: 'market-street/capabilities', delayMs: 20_000 },
    { kind: 'slow', path: 'harbour-hotel/extendNetwork', delayMs: 20_000 },
  ];
  const isLoaded = page.waitForResponse('**/market-street/extendNetwork*');
  await page.evaluate(() => {
    history.pushState(null, '', '/site/market-street/alerts-list');
    dispatchEvent(new PopStateEvent('popstate'));
  });
  await isLoaded;
  await page.goBack();
  await expect(page.getByText(found)).toBeVisible({ timeout: 5_000 });
});

test('after the first device is added, the list waits for it instead of saying that there is none', async ({
  page,
  signIn,
  cloud,
}) => {
  const site = cloud.model.sites.find('market-street')!;
  for (const device of site.network.devices) removeDevice(site, device);
  const { serialNumber } = cloud.model.nearby.devices[0];
  await signIn('owner@demo.example', '/site/market-street/inventory/device-list');
  await expect(page.getByText('No devices configured at this time')).toBeVisible();
  await page.locator('#devices-list-extend-network-button').click();
  await page.locator('#extend-network-search-button').click();
  await page.getByLabel('Serial number (S/N)').fill(serialNumber);
  await shown(page, '#extend-search-devices-page-continue-button').click();
  await expect(page.locator('#extend-review-devices-device-list')).toContainText(serialNumber);
  let respond!: () => void;
  const isReleased = new Promise<void>(resolve => (respond = resolve));
  await page.route('**/market-street/inventory', async route => {
    await isReleased;
    await route.continue();
  });
  await page.locator('#extend-review-devices-page-continue-button').click();
  const list = shown(page, 'app-device-list');
  await expect(list.locator('app-pending-state')).toBeVisible();
  respond();
  await expect(list).toContainText(serialNumber);
});

test('a second attempt to add devices succeeds if the first one added them without a response', async ({
  page,
  signIn,
  cloud,
  expectProblem,
}) => {
  expectProblem(/ERR_|Failed to/);
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const { serialNumber } = network.foundDevices[0];
  await signIn('owner@demo.example', '/site/harbour-hotel/inventory/extend-network');
  await page.locator('#extend-network-search-button').click();
  await expect(page.getByText(serialNumber)).toBeVisible();
  cloud.faults.list = [
    { kind: 'lostResponse', path: 'extendNetwork', method: 'POST' },
    { kind: 'failing', path: 'inventory', method: 'GET' },
    // without this fault, a poll would remove the added devices from the page before the second attempt
    { kind: 'lost', path: 'extendNetwork', method: 'GET' },
  ];
  await page.locator('#extend-review-devices-page-continue-button').click();
  await expect(page.getByText('There was no response. Please check whether it worked.')).toBeVisible();
  cloud.faults.list = cloud.faults.list.slice(2);
  await page.locator('#extend-review-devices-page-continue-button').click();
  await expect(page).toHaveURL(/tabs\/inventory\/device-list/);
  expect(network.devices.filter(device => device.serialNumber === serialNumber)).toHaveLength(1);
});

test('a defective access point is replaced, and the new one gets its name', async ({ page, signIn, cloud }) => {
  test.slow();
  const site = cloud.model.sites.find('harbour-hotel')!;
  const old = site.network.devices.find(({ model, isSiteGateway }) => model.startsWith('VA') && !isSiteGateway)!;
  const { name } = old.settings;
  setUnplugged(site, old, true);
  await signIn('owner@demo.example', `/site/harbour-hotel/inventory/device-details/${old.id}`);
  await page.locator('#device-details-more-actions-button').click();
  await page.getByText('Replace device').click();
  await page.locator('#replace-device-search-button').click();
  await expect(page.locator('app-replace-add-new-device ion-radio-group')).toBeVisible({ timeout: 20_000 });
  await page.locator('#add-new-devices-page-create-site-button').click();
  await expect(page.getByText('is being configured')).toBeVisible();
  await expect(page.getByText('has been replaced with the device')).toBeVisible({ timeout: 60_000 });
  await page.locator('#replace-gateway-completed-finish-button').click();
  await expect(page).toHaveURL(/tabs\/inventory\/device-list/);
  await page.goBack();
  await expect(page).toHaveURL(/tabs\/inventory\/device-list/);
  expect(site.network.devices.filter(({ settings }) => settings.name === name)).toHaveLength(1);
  expect(site.network.device(old.id)).toBeUndefined();
});

test('a defective gateway is replaced by another model, added by its serial number', async ({
  page,
  signIn,
  cloud,
}) => {
  test.slow();
  const site = cloud.model.sites.find('harbour-hotel')!;
  const old = site.network.gateway!;
  const { name } = old.settings;
  const { serialNumber } = cloud.model.nearby.devices.find(({ model }) => model === ApiDeviceModel.VG4)!;
  setUnplugged(site, old, true);
  await signIn('owner@demo.example', `/site/harbour-hotel/inventory/replace-gateway/${old.id}`);
  await page.locator('#replace-gateway-continue-button').click();
  await page.getByLabel('Serial number (S/N)').fill(serialNumber);
  await page.locator('#add-new-devices-page-search-devices-button').click();
  await expect(page.getByText('Select ‘Replace’ to configure this device as your primary Wi-Fi router.')).toBeVisible();
  await page.locator('#add-new-devices-page-create-site-button').click();
  await expect(page.getByText('Your other device(s) will be offline')).toBeVisible({ timeout: 60_000 });
  await page.locator('#replace-gateway-completed-finish-button').click();
  await expect(page).toHaveURL(/tabs\/inventory\/device-list/);
  expect([site.network.gateway?.serialNumber, site.network.gateway?.settings.name]).toEqual([serialNumber, name]);
});

test('a defective member of a stack is replaced, and the new one gets its position and role', async ({
  page,
  signIn,
  cloud,
}) => {
  test.slow();
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const [stack] = network.stacks;
  const old = stack.members[2];
  const { stackRole } = old;
  setUnplugged(cloud.model.sites.find('harbour-hotel')!, old, true);
  await signIn(
    'owner@demo.example',
    `/site/harbour-hotel/inventory/device-stack-details/${stack.id}/device-stack-management`,
  );
  await page.locator('app-device-stack-management').getByRole('button', { name: 'More actions' }).click();
  await page.getByText('Replace device').click();
  await page.locator('#replace-device-stack-search-button').click();
  await expect(page.locator('app-replace-add-new-device app-detected-device-item')).toBeVisible({ timeout: 30_000 });
  await page.locator('#add-new-devices-page-create-site-button').click();
  await expect(page.getByText('may automatically restart')).toBeVisible({ timeout: 60_000 });
  expect([stack.members.length, stack.members[2].stackRole, stack.members[2] === old]).toEqual([3, stackRole, false]);
});
