import { DEMONSTRATION_PASSWORD } from '../cloud/model/demonstration';
import { ApiSiteRole } from '../common/wire/access';
import { ApiNetworkAuthentication, ApiNetworkType, ApiWirelessSecurity } from '../common/wire/networks';
import { back, done, expect, shown, test } from './journey';
import type { Page } from '@playwright/test';

const HOTEL = '/site/harbour-hotel';
const wired = (page: Page) => shown(page, 'app-network-wired-overview');
const open = (page: Page, name: string) => wired(page).getByText(name, { exact: true }).click();
const list = (page: Page) => shown(page, 'app-networks-list');
const wireless = (page: Page) => shown(page, 'app-network-wireless-overview');

test('changes on several pages of a wired network are saved together, and changes by another user are kept', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const office = () => network.management.settings;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wired-overview/${network.management.id}`);
  await expect(wired(page).getByText('Employee Network Details')).toBeVisible();

  // opening pages without editing changes nothing
  await open(page, 'More options');
  await open(page, 'Wired options');
  await expect(shown(page, 'app-wired-network-options').getByRole('switch')).toHaveAccessibleDescription(
    /^Help reduce traffic/,
  );
  await back(page);
  await expect(done(page)).toBeHidden();

  await open(page, 'Network security');
  const security = shown(page, 'app-wired-network-security');
  await security.getByRole('switch').click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(security.getByRole('switch')).not.toBeChecked();
  await security.getByRole('switch').click();
  await page.getByRole('button', { name: 'Enable' }).last().click();
  await back(page);
  await expect(done(page)).toBeVisible();
  await wired(page).getByRole('textbox', { name: 'Name' }).fill('Back office');
  // meanwhile, another user changes the network
  office().isIgmpSnoopingEnabled = !office().isIgmpSnoopingEnabled;
  const { isIgmpSnoopingEnabled } = office();
  await page.waitForResponse(response => response.url().endsWith('/wiredNetworks'));
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect(office()).toMatchObject({
    wiredNetworkName: 'Back office',
    shouldApplyNetworkSecurityProtections: true,
    isIgmpSnoopingEnabled,
  });
});

test('input is kept after a failed save, and discarded when the user closes the editor', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/409|wiredNetworks/);
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const address = `${HOTEL}/network/network-wired-overview/${network.wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')!.id}`;
  await signIn('owner@demo.example', HOTEL);
  await page.goto(address);
  const name = wired(page).getByRole('textbox', { name: 'Name' });
  await name.fill('Doors');
  cloud.faults.list = [{ path: '/wiredNetworks', method: 'PUT', kind: 'failing', status: 409, times: 1 }];
  await done(page).click();
  await expect(page.getByText("Doors wasn't saved. Your changes are still here.")).toBeVisible();
  await expect(name).toHaveValue('Doors');
  await page.locator('#network-wired-overview-page-discard-button').click();
  await expect(list(page)).toBeVisible();
  await page.goto(address);
  await expect(name).toHaveValue('Cameras');
  await wired(page).getByRole('switch', { name: 'Active' }).click();
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect(network.wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')?.settings.isEnabled).toBe(false);
});

test("with a slow connection, a finished save doesn't affect other pages, and Back waits for a save in progress", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/409|wiredNetworks/);
  cloud.phone.change({ platform: 'android' });
  await signIn('owner@demo.example', `${HOTEL}/tabs/network`);
  await list(page).getByText('Guests', { exact: true }).click();
  cloud.faults.list = [{ path: '/reservedIpSubnets', kind: 'slow', delayMs: 2000 }];
  const isRead = page.waitForResponse(/reservedIpSubnets/);
  await wired(page).getByTestId('header-more-options-button').click();
  await page.getByText('Delete this network').click();
  await expect(page.locator('ion-loading')).toBeVisible();
  await page.goBack();
  await list(page).getByText('Cameras', { exact: true }).click();
  await isRead;
  const name = wired(page).getByRole('textbox', { name: 'Name' });
  await name.fill('Doors');
  await expect(page.locator('ion-popover')).toHaveCount(0);

  cloud.faults.list = [
    { path: '/wiredNetworks', method: 'GET', kind: 'slow', delayMs: 2000 },
    { path: '/wiredNetworks', method: 'PUT', kind: 'failing', status: 409 },
  ];
  await done(page).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  cloud.phone.emit({ kind: 'backButton' });
  await expect(page.getByText("Doors wasn't saved. Your changes are still here.")).toBeVisible();
  await expect(name).toHaveValue('Doors');
});

test('if another user has deleted the network, a message explains it and the input stays visible', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/404|wiredNetworks/);
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const cameras = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')!;
  await signIn('owner@demo.example', `${HOTEL}/tabs/network`);
  await list(page).getByText('Cameras').click();
  const name = wired(page).getByRole('textbox', { name: 'Name' });
  await name.fill('Doors');
  network.wired.splice(network.wired.indexOf(cameras), 1);
  await done(page).click();
  await expect(page.getByText("It wasn't saved: somebody else has removed it in the meantime.")).toBeVisible();
  await expect(name).toHaveValue('Doors');
  await page.getByTestId('header-close-button').click();
  await expect(list(page)).toBeVisible();
  await expect(list(page).getByText('Cameras')).toBeHidden();
});

test('if a site has the maximum number of networks, a message says so before the user fills in the form', async ({
  page,
  cloud,
  signIn,
}) => {
  const { wired: wiredNetworks, wireless: wirelessNetworks } = cloud.model.sites.find('kessler-dental')!.network;
  const create = list(page).getByRole('button', { name: 'Create Network' });
  await signIn('owner@demo.example', '/site/kessler-dental/tabs/network');
  await create.click();
  await wired(page).getByRole('radio', { name: 'Wireless' }).click();
  await wireless(page).getByRole('radio', { name: 'Wired' }).click();
  await back(page);
  await expect(create).toBeVisible();

  for (let count = wirelessNetworks.length; count < 8; count++) {
    wirelessNetworks.push({
      id: `wireless-${count}`,
      settings: { ...wirelessNetworks[0].settings, networkName: `Funk ${count}` },
    });
  }
  await page.reload();
  await create.click();
  await wired(page).getByText('Wireless', { exact: true }).click();
  await expect(page.getByText('The maximum number of wireless networks has been reached.')).toBeVisible();
  for (let count = wiredNetworks.length; count < 22; count++) {
    wiredNetworks.push({
      ...wiredNetworks[0],
      id: `wired-${count}`,
      isManagement: false,
      settings: { ...wiredNetworks[0].settings, wiredNetworkName: `Kabel ${count}`, vlanId: 100 + count },
    });
  }
  await page.goto('/site/kessler-dental/tabs/network');
  await expect(list(page).getByText('Kabel 21')).toBeVisible();
  await expect(create).toBeHidden();
});

test('a new wired network is validated during input, and the user can open another network in the meantime', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wired-overview`);
  const name = wired(page).getByRole('textbox', { name: 'Name' });
  const vlan = wired(page).getByRole('textbox', { name: 'VLAN' });
  await expect(done(page)).toBeHidden();
  await name.fill('Workshop');
  await vlan.fill('040');
  await expect(wired(page).getByText('This VLAN identifier is already in use.')).toBeVisible();
  await expect(done(page)).toBeHidden();
  await vlan.fill('3340');
  await expect(wired(page).getByText('The VLAN identifiers 3333-3349 are reserved.')).toBeVisible();
  await vlan.fill('77');

  await wired(page).getByText('View network').first().click();
  await expect(wired(page).getByRole('textbox', { name: 'Name' })).toHaveValue('Guests');
  await back(page);
  await expect(wired(page).getByRole('textbox', { name: 'Name' })).toHaveValue('Workshop');
  await done(page).click();
  await expect(list(page)).toBeVisible();
  const created = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Workshop')!;
  expect(created.settings).toMatchObject({
    vlanId: 77,
    isEnabled: true,
    useDhcpScope: true,
    dhcpScope: { network: '172.30.1.0' },
  });

  await page.goto(`${HOTEL}/network/network-wired-overview/${created.id}`);
  await page.getByTestId('header-more-options-button').click();
  await page.getByText('Delete this network').click();
  await expect(list(page)).toBeVisible();
  expect(network.wired).not.toContain(created);
});

test('a network is refused with the reason if another user has taken its VLAN or its name meanwhile', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/409|wiredNetworks|networksSummary/);
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wired-overview`);
  await wired(page).getByRole('textbox', { name: 'Name' }).fill('Workshop');
  const vlan = wired(page).getByRole('textbox', { name: 'VLAN' });
  network.wired[1].settings.vlanId = Number(await vlan.inputValue());
  await done(page).click();
  await expect(wired(page).getByText('This VLAN identifier is already in use.')).toBeVisible();
  await vlan.fill('77');
  await done(page).click();
  await expect(list(page).getByText('Workshop')).toBeVisible();

  const [staff, events] = network.wireless;
  await page.goto(`${HOTEL}/network/network-wireless-overview/${staff.id}`);
  await wireless(page).getByRole('textbox', { name: 'Name' }).fill('Beach');
  events.settings.networkName = 'Beach';
  await done(page).click();
  await expect(wireless(page).getByText('This name is already in use.')).toBeVisible();
});

test("input in hidden fields isn't saved", async ({ page, cloud, signIn }) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const cameras = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')!;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wired-overview/${cameras.id}`);
  const vlan = wired(page).getByRole('textbox', { name: 'VLAN' });
  const active = wired(page).getByRole('switch', { name: 'Active' });
  await vlan.fill('12.5');
  await active.click();
  await active.click();
  await expect(vlan).toHaveValue('12.5');
  await active.click();
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect(cameras.settings).toMatchObject({ vlanId: 40, isEnabled: false });

  const [staff] = network.wireless;
  await page.goto(`${HOTEL}/network/network-wireless-overview/${staff.id}`);
  await wireless(page).getByRole('textbox', { name: 'Network password' }).fill('abcde');
  await wireless(page).getByRole('radio', { name: 'WPA2 enterprise', exact: true }).click();
  await wireless(page).locator('app-select-block').click();
  await page.locator('ion-modal').getByText('Hotel accounts').click();
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect(staff.settings).toMatchObject({ preSharedKey: 'demo-wifi-2027', radiusProfileId: 'hotel-accounts' });
});

test("a user with read-only access can't change a network", async ({ page, cloud, signIn }) => {
  const { management } = cloud.model.sites.find('harbour-hotel')!.network;
  await signIn('viewer@demo.example', `${HOTEL}/network/network-wired-overview/${management.id}`);
  await expect(wired(page).getByRole('textbox', { name: 'Name' })).toHaveAttribute('readonly');
  await open(page, 'More options');
  await open(page, 'Wired options');
  await expect(shown(page, 'app-wired-network-options').getByRole('switch')).toBeDisabled();
});

test('a wireless guest network is created in less than a minute, with limits and a schedule', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('kessler-dental')!;
  await signIn('owner@demo.example', '/site/kessler-dental/tabs/network');
  await list(page).getByRole('button', { name: 'Create Network' }).click();
  await wired(page).getByRole('radio', { name: 'Wireless' }).click();
  const editor = wireless(page);
  await editor.getByRole('radio', { name: 'Guest' }).click();
  await editor.getByRole('textbox', { name: 'Name' }).fill('Begleitung');
  await editor.getByRole('radio', { name: 'WPA2 personal', exact: true }).click();
  await editor.getByRole('textbox', { name: 'Network password' }).fill(' drei Worte ');
  await editor.getByText('More options').click();

  await editor.getByText('Bandwidth usage').click();
  await shown(page, 'app-bandwidth-usage').getByRole('switch').click();
  await back(page);
  await editor.getByText('Network access', { exact: true }).click();
  const access = shown(page, 'app-wireless-network-access-control');
  await expect(access.getByRole('radio', { name: 'Restricted access (default)' })).toBeChecked();
  await access.getByRole('switch', { name: 'Allow specific IP address' }).click();
  await expect(access.getByText('At least one destination IP address must be allowed.')).toBeVisible();
  await access.getByRole('textbox', { name: 'IP address' }).fill('10.31.1.5');
  await access.getByRole('button', { name: /add/i }).click();
  await back(page);
  await editor.getByText('Network access schedule').click();
  const schedule = shown(page, 'app-network-schedule');
  await schedule.getByRole('switch').first().click();
  for (const day of ['Saturday', 'Sunday']) await schedule.getByRole('checkbox', { name: day }).click();
  await schedule.locator('ion-segment-button', { hasText: 'All day' }).click();
  await back(page);
  await editor.getByText('Network assignment').click();
  await shown(page, 'app-network-wireless-assignment').getByRole('switch', { name: 'Behandlung' }).click();
  await back(page);
  await done(page).click();

  await list(page).getByRole('button', { name: 'Details of Begleitung' }).click();
  await expect(list(page)).toContainText(/2\s*clients/);
  const created = network.wireless.at(-1)!;
  expect(created.settings).toMatchObject({
    networkName: 'Begleitung',
    preSharedKey: ' drei Worte ',
    isBandwidthLimitEnabled: true,
    perClientBandwidthLimitInMbps: 1000,
    isAccessRestricted: true,
    allowedDestinations: ['10.31.1.5'],
    ipAddressingMode: 'internal',
    activeSchedule: 'simple',
  });
  expect(created.settings.schedule.activeDays).toContain('saturday');
  expect(
    network.devices
      .filter(({ settings }) => settings.unboundNetworkIds.has(created.id))
      .map(({ settings }) => settings.name),
  ).toEqual(['Behandlung']);
});

test('closing "Network Access" also discards an address that the user has typed but not added', async ({
  page,
  cloud,
  signIn,
}) => {
  const { management } = cloud.model.sites.find('harbour-hotel')!.network;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wired-overview/${management.id}`);
  await open(page, 'More options');
  await open(page, 'Network access');
  const access = shown(page, 'app-wired-network-access-control');
  await access.getByRole('radio', { name: /^Restricted access/ }).click();
  await access.getByRole('switch', { name: 'Allow specific IP address' }).click();
  await access.getByRole('textbox', { name: 'IP address' }).fill('10.12.1.5');
  await access.getByTestId('discard-button').tap();
  await wired(page).getByRole('textbox', { name: 'Name' }).fill('Back office');
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect(management.settings).toMatchObject({
    wiredNetworkName: 'Back office',
    isAccessRestricted: false,
    allowedDestinations: [],
  });
});

test('opening every page of a wireless network changes nothing', async ({ page, cloud, signIn }) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wireless-overview/${network.wireless[0].id}`);
  await wireless(page).getByText('More options').click();
  for (const row of [
    'IP assignment',
    'Network access schedule',
    'Bandwidth usage',
    'Network access',
    'Wireless options',
    'Network assignment',
    'Shared services',
  ]) {
    await wireless(page).getByText(row, { exact: true }).click();
    await expect(wireless(page).getByText('Security', { exact: true })).toBeHidden();
    await page.waitForTimeout(500);
    await back(page);
    await expect(wireless(page).getByText('Security', { exact: true })).toBeVisible();
    await expect(done(page)).toBeHidden();
  }
});

test('a subnet in use is refused with the reason, and a reservation outside the address range is marked', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const cameras = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')!;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wired-overview/${cameras.id}`);
  await open(page, 'More options');
  await open(page, 'IP assignment');
  const addresses = shown(page, 'app-wired-network-ip-assignment');
  await addresses.getByRole('button', { name: 'Reserve an IP address' }).click();
  await shown(page, 'app-wired-network-add-ip-reservation').getByText('Camera entrance').click();
  await addresses.getByRole('button', { name: 'IP Reservation' }).click();
  await shown(page, 'app-wired-network-edit-ip-reservation').getByRole('textbox').fill('10.12.40.99');
  await back(page);
  await expect(addresses.getByText('Camera entrance')).toBeVisible();

  const base = addresses.getByRole('textbox', { name: 'Base IP address' });
  for (const [address, reason] of [
    ['10.12.20.0', 'This IP subnet overlaps with another network.'],
    ['192.168.84.0', 'This scope is reserved.'],
    ['10.31.1.0', 'This IP subnet overlaps with another network used in the VPN domain.'],
    ['172.32.1.0', 'Must be a private IP subnet.'],
  ]) {
    await base.fill(address);
    await expect(addresses.getByText(reason)).toBeVisible();
  }
  await base.fill('10.12.60.0');
  await expect(addresses.locator('p.error')).toHaveText(/^\s*10\.12\.40\./);
  await back(page);
  await expect(wired(page).getByText('10.12.60.0/24')).toBeVisible();
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect(cameras.settings.dhcpScope).toMatchObject({ network: '10.12.60.0', ipReservations: [] });
});

test('a network without DHCP gets it only with another subnet, not if the user types a subnet and restores the old one', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const cameras = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')!;
  cameras.settings.useDhcpScope = false;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wired-overview/${cameras.id}`);
  await open(page, 'More options');
  const base = shown(page, 'app-wired-network-ip-assignment').getByRole('textbox', { name: 'Base IP address' });
  const type = async (address: string) => {
    await open(page, 'IP assignment');
    await base.fill(address);
    await back(page);
  };
  await open(page, 'IP assignment');
  const stored = await base.inputValue();
  await back(page);
  await type('10.12.60.0');
  await expect(done(page)).toBeVisible();
  await type(stored);
  await expect(done(page)).toBeHidden();
  await type('10.12.60.0');
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect(cameras.settings).toMatchObject({ useDhcpScope: true, dhcpScope: { network: '10.12.60.0' } });
});

test('a network with DHCP off keeps its address range, and gets DHCP only with a subnet that the user sets', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const cameras = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')!;
  const dhcpScope = {
    ...cameras.settings.dhcpScope,
    ipReservations: [{ macAddress: '02:00:00:00:00:01', ipAddress: '10.12.40.9' }],
  };
  Object.assign(cameras.settings, { useDhcpScope: false, dhcpScope });
  const addresses = shown(page, 'app-wired-network-ip-assignment');
  const edit = async (change: () => Promise<void>) => {
    await page.goto(`${HOTEL}/network/network-wired-overview/${cameras.id}`);
    await change();
    await done(page).click();
    await expect(list(page)).toBeVisible();
    return cameras.settings;
  };
  const editAddresses = (change: () => Promise<void>) =>
    edit(async () => {
      await open(page, 'More options');
      await open(page, 'IP assignment');
      await change();
      await back(page);
    });
  await signIn('owner@demo.example');

  const renamed = await edit(() => wired(page).getByRole('textbox', { name: 'Name' }).fill('Eyes'));
  expect(renamed).toMatchObject({ wiredNetworkName: 'Eyes', useDhcpScope: false, dhcpScope });

  const chooseNameServer = async () => {
    await addresses.getByRole('radio', { name: 'Static' }).click();
    await addresses.getByRole('textbox', { name: 'Primary DNS Server' }).fill('1.1.1.1');
  };
  const dns = { dnsServerAssignationMode: 'custom', customPrimaryDns: '1.1.1.1' };
  const withServer = await editAddresses(chooseNameServer);
  expect(withServer).toMatchObject({ useDhcpScope: false, dhcpScope: { ...dhcpScope, dns } });

  cameras.settings.dhcpScope = { dns: dhcpScope.dns };
  const withoutSubnet = await editAddresses(chooseNameServer);
  expect(withoutSubnet).toMatchObject({ useDhcpScope: false, dhcpScope: { dns } });
  expect(withoutSubnet.dhcpScope).not.toHaveProperty('network');

  const withSubnet = await editAddresses(async () => {
    const base = addresses.getByRole('textbox', { name: 'Base IP address' });
    await expect(base).toHaveValue('172.30.1.0');
    await base.press('End');
    await base.press('Backspace');
    await base.press('0');
  });
  expect(withSubnet).toMatchObject({ useDhcpScope: true, dhcpScope: { dns, network: '172.30.1.0' } });
});

test('unknown devices are admitted only during a search, not after the network is saved', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const [staff] = network.wireless;
  const stored = () => network.allowLists.get(staff.id);
  const isOpen = () => !!stored()?.searchTime;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wireless-overview/${staff.id}`);
  await wireless(page).getByText('More options').click();
  await wireless(page).getByText('Network access', { exact: true }).click();
  const access = shown(page, 'app-wireless-network-access-control');
  await access.getByRole('switch', { name: 'Allowed selected clients' }).click();
  await access.getByText('Allowed clients list').click();
  const allowed = shown(page, 'app-network-allow-list');
  const search = async () => {
    await allowed.getByRole('button', { name: 'Add Clients' }).click();
    await shown(page, 'app-network-extend-allow-list').getByText('Search for new clients').last().click();
    await expect.poll(isOpen).toBe(true);
  };
  await search();
  const newcomer = shown(page, 'app-network-extend-search-allow-list').getByRole('checkbox').first();
  const name = (await newcomer.getAttribute('aria-label')) ?? (await newcomer.innerText());
  await newcomer.click();
  await page.getByRole('button', { name: 'Add client' }).click();
  await expect.poll(isOpen).toBe(false);
  await expect(allowed.getByText(name)).toBeVisible();
  await search();
  await back(page);
  await expect.poll(isOpen).toBe(false);
  await back(page);
  await back(page);
  await back(page);
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect([stored()?.isEnabled, stored()?.allowed.size, isOpen()]).toEqual([true, 1, false]);

  // without a previous page, as after a reload
  const address = `${HOTEL}/network/network-wireless-overview/${staff.id}/wireless-network-access-control`;
  await page.goto(`${address}/network-allowed-client-list/network-extend-allow-list-search`);
  await expect.poll(isOpen).toBe(true);
  await page.getByRole('button', { name: 'Cancel search' }).click();
  await expect.poll(isOpen).toBe(false);
});

test('a search for clients that the user left offline ends when the same user signs in again', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/ERR_|[Ff]ailed|connection lost|revoke|has signed out/);
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const [staff] = network.wireless;
  const isOpen = () => !!network.allowLists.get(staff.id)?.searchTime;
  const access = `${HOTEL}/network/network-wireless-overview/${staff.id}/wireless-network-access-control`;
  await signIn('owner@demo.example', `${access}/network-allowed-client-list/network-extend-allow-list-search`);
  await shown(page, 'app-network-extend-search-allow-list').getByRole('checkbox').first().waitFor();
  expect(isOpen()).toBe(true);
  cloud.phone.change({ isOnline: false });
  // opens the page without reloading the application
  await page.evaluate(() => {
    history.pushState({}, '', '/account-management');
    dispatchEvent(new PopStateEvent('popstate', { state: {} }));
  });
  await page.getByText('Sign out').click();
  const form = page.locator('app-login');
  await form.getByLabel('Email', { exact: true }).fill('owner@demo.example');
  await form.getByLabel('Password', { exact: true }).fill(DEMONSTRATION_PASSWORD);
  cloud.phone.change({ isOnline: true });
  await form.getByRole('button', { name: 'Sign in', exact: true }).click();
  await expect(page.locator('app-site-list').getByText('Harbour Hotel')).toBeVisible();
  await expect.poll(isOpen).toBe(false);
});

test('a search for clients keeps the screen on, and ends by the clock if the phone has slept nevertheless', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const [staff] = network.wireless;
  const isOpen = () => !!network.allowLists.get(staff.id)?.searchTime;
  const access = `${HOTEL}/network/network-wireless-overview/${staff.id}/wireless-network-access-control`;
  await page.clock.install();
  await page.addInitScript(() => {
    const setAwake = (isAwake: boolean) => void document.documentElement.toggleAttribute('data-awake', isAwake);
    navigator.wakeLock.request = async () => {
      setAwake(true);
      return { release: async () => setAwake(false) } as WakeLockSentinel;
    };
    document.addEventListener('pause', () => (document.title = 'away'));
  });
  await signIn('owner@demo.example', `${access}/network-allowed-client-list/network-extend-allow-list-search`);
  const search = shown(page, 'app-network-extend-search-allow-list');
  await search.getByRole('checkbox').first().waitFor();
  const awake = page.locator('html[data-awake]');
  await expect(awake).toBeAttached();
  expect(isOpen()).toBe(true);

  cloud.phone.change({ isPaused: true });
  await expect(page).toHaveTitle('away');
  // the timers of a sleeping phone stand still
  await page.clock.setSystemTime(Date.now() + 600_000);
  cloud.phone.change({ isPaused: false });
  await expect(search.getByRole('heading', { name: 'Allow clients' })).toBeVisible();
  await expect.poll(isOpen).toBe(false);
  await expect(awake).not.toBeAttached();
});

test("options that have reached the site's limit are disabled, with the reason", async ({ page, cloud, signIn }) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const [staff] = network.wireless;
  const open = {
    type: ApiNetworkType.Guest,
    authentication: ApiNetworkAuthentication.None,
    security: ApiWirelessSecurity.Owe,
  };
  staff.settings.isAvailableOn6GHzRadioBand = false;
  for (const { settings } of network.wireless.slice(1)) Object.assign(settings, open);
  for (const networkName of ['North', 'South', 'West']) {
    network.wireless.push({
      id: networkName,
      settings: { ...staff.settings, ...open, networkName, isAvailableOn6GHzRadioBand: networkName !== 'West' },
    });
  }
  const { settings } = network.management;
  for (let count = 0; count < 8; count++) {
    network.wired.push({
      id: `wired-${count}`,
      isManagement: false,
      settings: { ...settings, wiredNetworkName: `Floor ${count}`, vlanId: 100 + count, isAccessRestricted: true },
    });
  }

  await signIn('owner@demo.example', `${HOTEL}/network/network-wireless-overview/${staff.id}/network-wireless-options`);
  const options = shown(page, 'app-network-wireless-options');
  await options.getByText(/at most 2/).waitFor();
  await expect(options.getByRole('checkbox', { name: '6 GHz' })).toBeDisabled();
  await page.goto(`${HOTEL}/network/network-wired-overview/${network.management.id}/wired-network-access-control`);
  const access = shown(page, 'app-wired-network-access-control');
  await expect(
    access.getByText('The maximum number of wired networks with restricted access has been reached.'),
  ).toBeVisible();
  await expect(access.getByRole('radio', { name: /^Restricted access/ })).toBeDisabled();
  await page.goto(`${HOTEL}/network/network-wireless-overview`);
  await wireless(page).getByRole('radio', { name: 'Guest' }).click();
  await expect(
    wireless(page).getByText('The maximum number of wireless networks with Wi-Fi Enhanced Open has been reached.'),
  ).toBeVisible();
  await expect(wireless(page).getByRole('radio', { name: 'Wi-Fi enhanced open' })).toBeHidden();
});

test('disabling a network also disables dependent ones, after a confirmation', async ({ page, cloud, signIn }) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const guests = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Guests')!;
  const carried = () =>
    network.wireless
      .filter(({ settings }) => settings.wiredNetworkId === guests.id)
      .map(({ settings }) => settings.isEnabled);
  await signIn('owner@demo.example', `${HOTEL}/network/network-wired-overview/${guests.id}`);
  const name = wired(page).getByRole('textbox', { name: 'Name' });
  await name.fill('Visitors');
  await wired(page).getByRole('switch', { name: 'Active' }).click();
  await done(page).click();
  await expect(page.getByText('Deactivating this network will disable the associated wireless networks')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await wired(page).getByRole('switch', { name: 'Inactive' }).click();
  await expect(name).toHaveValue('Visitors');
  expect([guests.settings.wiredNetworkName, carried()]).toEqual(['Guests', [true, false]]);
  await wired(page).getByRole('switch', { name: 'Active' }).click();
  await done(page).click();
  await page.getByRole('button', { name: 'Deactivate' }).click();
  await expect(list(page)).toBeVisible();
  expect([guests.settings.wiredNetworkName, carried()]).toEqual(['Visitors', [false, false]]);
});

test('the network addresses of a site are changed from the details of its gateway', async ({ page, cloud, signIn }) => {
  const { management } = cloud.model.sites.find('harbour-hotel')!.network;
  await signIn('owner@demo.example', `${HOTEL}/inventory/device-details/harbour-hotel-gateway`);
  const gateway = shown(page, 'app-device-details');
  const addresses = shown(page, 'app-wired-network-ip-assignment');
  await gateway.getByRole('link', { name: 'IP assignment' }).click();
  await addresses.getByRole('textbox', { name: 'Base IP address' }).fill('10.12.70.0');
  await back(page);
  await expect(gateway.getByText(/^10\.12\.70\.\d+\/24$/)).toBeVisible();
  expect(management.settings).toMatchObject({ wiredNetworkName: 'Office', dhcpScope: { network: '10.12.70.0' } });
});

test('if another network has the same subnet, the page shows an error, but the user can reserve an IP address', async ({
  page,
  cloud,
  signIn,
}) => {
  const { management, wired } = cloud.model.sites.find('harbour-hotel')!.network;
  const cameras = wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')!;
  const { network } = management.settings.dhcpScope!;
  Object.assign(cameras.settings.dhcpScope!, { network });
  await signIn('owner@demo.example', `${HOTEL}/inventory/device-details/harbour-hotel-gateway`);
  const gateway = shown(page, 'app-device-details');
  const addresses = shown(page, 'app-wired-network-ip-assignment');
  await gateway.getByRole('link', { name: 'IP assignment' }).click();
  await expect(addresses.getByText('This IP subnet overlaps with another network.')).toBeVisible();
  await addresses.getByRole('button', { name: 'Reserve an IP address' }).click();
  await shown(page, 'app-wired-network-add-ip-reservation').getByText('Boathouse').click();
  await back(page);
  await expect(gateway.getByRole('link', { name: 'IP assignment' })).toBeVisible();
  await expect
    .poll(() => management.settings.dhcpScope)
    .toMatchObject({ network, ipReservations: [expect.anything()] });
});

test("a subnet that couldn't be saved is offered again, but never replaces a newer one", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500|wiredNetworks/);
  const { management } = cloud.model.sites.find('harbour-hotel')!.network;
  const open = () => shown(page, 'app-device-details').getByRole('link', { name: 'IP assignment' }).click();
  const subnet = shown(page, 'app-wired-network-ip-assignment').getByRole('textbox', { name: 'Base IP address' });
  const notSaved = page.getByText("The changes to IP Assignment weren't saved.").last();
  await signIn('owner@demo.example', `${HOTEL}/inventory/device-details/harbour-hotel-gateway`);
  cloud.faults.list = [{ path: '/wiredNetworks', method: 'PUT', kind: 'failing' }];
  await open();
  await subnet.fill('10.12.70.0');
  await back(page);
  await expect(notSaved).toBeVisible();
  // another user changes something else in the same network
  management.settings.wiredNetworkName = 'Office';
  await open();
  await expect(subnet).toHaveValue('10.12.70.0');
  await back(page);
  await expect(notSaved).toBeVisible();
  cloud.faults.list = [];

  // another user changes the subnet, and this phone hasn't polled it yet
  management.settings.dhcpScope!.network = '10.12.80.0';
  await open();
  await expect(subnet).toHaveValue('10.12.80.0');
  await back(page);
  await expect(shown(page, 'app-device-details').getByText(/^10\.12\.80\.\d+\/24$/)).toBeVisible();
  expect(management.settings.dhcpScope!.network).toBe('10.12.80.0');
});

test('a RADIUS server keeps its secret, even if its page is opened directly', async ({ page, cloud, signIn }) => {
  const [staff] = cloud.model.sites.find('market-street')!.network.wireless;
  const address = `/site/market-street/network/network-wireless-overview/${staff.id}`;
  await signIn('owner@demo.example', address);
  await wireless(page).getByRole('radio', { name: 'WPA2 enterprise', exact: true }).click();
  await wireless(page).getByRole('textbox', { name: 'RADIUS server' }).fill('10.21.1.9');
  await wireless(page).getByRole('textbox', { name: 'Shared Secret' }).fill(' two words ');
  await done(page).click();
  await expect(list(page)).toBeVisible();
  await page.goto(`${address}/authentication-servers`);
  await shown(page, 'app-authentication-servers').getByRole('textbox', { name: 'Server timeout' }).fill('9');
  await back(page);
  await expect(wireless(page).getByRole('textbox', { name: 'Shared Secret' })).toHaveAttribute('placeholder', /•/);
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect(staff.settings.radiusServerPrimary).toMatchObject({
    serverHost: '10.21.1.9',
    sharedSecret: ' two words ',
    timeout: 9,
  });
});

test('a user who may only change the password saves nothing else', async ({ page, cloud, signIn }) => {
  const site = cloud.model.sites.find('harbour-hotel')!;
  site.members.find(({ email }) => email === 'viewer@demo.example')!.role = ApiSiteRole.Delegate;
  const [staff] = site.network.wireless;
  await signIn('viewer@demo.example', `${HOTEL}/network/network-wireless-overview/${staff.id}`);
  await expect(wireless(page).getByRole('radio', { name: 'WPA2 enterprise', exact: true })).toBeDisabled();
  await wireless(page).getByRole('textbox', { name: 'Network password' }).fill('new for the staff');
  await done(page).click();
  await expect(list(page)).toBeVisible();
  expect(staff.settings.preSharedKey).toBe('new for the staff');
});

test('an IP address is reserved and released on the page of a device', async ({ page, cloud, signIn }) => {
  const { management } = cloud.model.sites.find('harbour-hotel')!.network;
  await signIn('owner@demo.example', `${HOTEL}/inventory/device-details/harbour-hotel-lobby`);
  const device = shown(page, 'app-device-details');
  const reservation = shown(page, 'app-wired-network-edit-ip-reservation');
  await device.getByRole('link', { name: 'IP reservation' }).click();
  await reservation.getByRole('button', { name: 'Reserve' }).click();
  await expect(device.getByRole('link', { name: 'IP reservation' })).toBeVisible();
  await expect.poll(() => management.settings.dhcpScope?.ipReservations?.length).toBe(1);
  await device.getByRole('link', { name: 'IP reservation' }).click();
  await reservation.getByRole('button', { name: 'Forget reservation' }).click();
  await page.getByRole('button', { name: 'Forget', exact: true }).click();
  await expect.poll(() => management.settings.dhcpScope?.ipReservations).toEqual([]);
});
