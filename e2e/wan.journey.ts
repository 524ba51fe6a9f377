import { setWanUnplugged } from '../cloud/model/network/changes';
import { back, done, expect, shown, test } from './journey';
import type { Page } from '@playwright/test';

const textbox = (page: Page, screen: string, name: string) =>
  shown(page, screen).getByRole('textbox', { name, exact: true });

test('a second internet connection is added, and takes over when the first one fails', async ({
  page,
  cloud,
  signIn,
}) => {
  const site = cloud.model.sites.find('kessler-dental')!;
  const { network } = site;
  await signIn('owner@demo.example', `/site/${site.id}/tabs/network/wan`);
  await expect(page.getByText('DSL')).toBeVisible({ timeout: 30_000 });
  await page.getByRole('button', { name: 'Add a WAN' }).click();

  const create = shown(page, 'app-wan-create');
  await textbox(page, 'app-wan-create', 'Name').fill('DSL');
  await done(page).click();
  await expect(create.getByText('This value already exists.')).toBeVisible();
  await expect(create.getByText('Select at least one port.')).toBeVisible();
  await textbox(page, 'app-wan-create', 'Name').fill('Kabel');
  await textbox(page, 'app-wan-create', 'Uplink VLAN').fill('31');
  await create.locator('lib-ethernet-ports-panel').getByRole('button').filter({ hasText: '2' }).first().click();
  await create.getByText('More options').click();
  await create.getByText('IP assignment').click();

  const address = shown(page, 'app-wan-ip-assignment');
  await address.getByText('Static', { exact: true }).first().click();
  await textbox(page, 'app-wan-ip-assignment', 'IP Address').fill('198.51.100.20');
  await textbox(page, 'app-wan-ip-assignment', 'Default Gateway').fill('198.51.200.1');
  await textbox(page, 'app-wan-ip-assignment', 'Primary DNS Server').fill('9.9.9.9');
  await expect(address.getByText('The IP address must be on the same subnet as the default gateway.')).toBeVisible();
  await textbox(page, 'app-wan-ip-assignment', 'Default Gateway').fill('198.51.100.1');
  await back(page);
  await expect(create.getByText('Static')).toBeVisible();
  await done(page).click();
  await expect(shown(page, 'app-wan-list').getByText('Kabel')).toBeVisible();
  const [first, second] = network.wans;
  expect(second.settings).toMatchObject({
    name: 'Kabel',
    vlanId: 31,
    ipAssignmentScheme: 'static',
    staticIpConfig: { ipAddress: '198.51.100.20', netmask: '255.255.255.0' },
  });
  await expect(page.getByRole('button', { name: 'Add a WAN' }), 'there is room for two').toBeHidden();

  setWanUnplugged(site, first, true);
  await expect(
    shown(page, 'app-wan-list').getByRole('listitem').filter({ hasText: 'DSL' }).getByLabel('Poor'),
  ).toBeVisible({ timeout: 15_000 });
  await page.goto(`/site/${site.id}/home`);
  await expect(page.getByRole('button', { name: /^WAN .*1\/2$/ })).toBeVisible();
  await page.goto(`/site/${site.id}/alerts-list`);
  await expect(page.getByText('DSL').first()).toBeVisible();
});

test('an internet connection warns of changes that can disconnect the site, and keeps its hidden password', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/409|wans/);
  const { wans, wired } = cloud.model.sites.find('kessler-dental')!.network;
  const [wan] = wans;
  await signIn('owner@demo.example', `/site/kessler-dental/network/wan/${wan.id}`);
  const details = shown(page, 'app-wan-details');
  await details.getByText('More options').click();
  await expect(page.getByTestId('header-more-options-button').last(), 'the site needs it').toBeHidden();
  await details.getByText('IP assignment').click();
  const address = shown(page, 'app-wan-ip-assignment');
  await expect(textbox(page, 'app-wan-ip-assignment', 'Username')).toHaveValue('kessler@dsl.example');

  // invalid input isn't copied to the previous page
  await textbox(page, 'app-wan-ip-assignment', 'MTU').fill('99');
  await expect(
    address.getByText('Changing connectivity may cause the site to be inaccessible and inoperable.'),
  ).toBeVisible();
  await page.goBack();
  await expect(details.getByText('PPPoE')).toBeVisible();
  await details.getByText('IP assignment').click();
  await expect(textbox(page, 'app-wan-ip-assignment', 'MTU')).toHaveValue('1492');
  await textbox(page, 'app-wan-ip-assignment', 'MTU').fill('1400');
  await back(page);

  await textbox(page, 'app-wan-details', 'Uplink VLAN').fill('8');
  await expect(
    details.getByText('Changing the uplink VLAN may cause the site to be inaccessible and inoperable.'),
  ).toBeVisible();
  // meanwhile, another user takes the VLAN
  wired[1].settings.vlanId = 8;
  await done(page).click();
  await expect(details.getByText('This VLAN identifier is already in use.')).toBeVisible();
  await textbox(page, 'app-wan-details', 'Uplink VLAN').fill('9');
  await done(page).click();
  await expect
    .poll(() => wan.settings)
    .toMatchObject({ vlanId: 9, pppoeConfig: { pppoeMtu: 1400, pppoePassword: 'demo-line' } });
});

test('a new wired network gets a VLAN that no internet connection uses', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/network/network-list');
  await shown(page, 'app-networks-list').getByText('WAN', { exact: true }).click();
  await shown(page, 'app-wan-list').getByText('Cable backup').click();
  await textbox(page, 'app-wan-details', 'Uplink VLAN').fill('10');
  await done(page).click();
  await shown(page, 'app-wan-list').getByText('LAN', { exact: true }).click();
  await page.getByRole('button', { name: 'Create Network' }).click();
  await expect(textbox(page, 'app-network-wired-overview', 'VLAN')).toHaveValue('11');
});

test('the redundancy mode of the internet connections is changed, and one is deleted after a confirmation', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  await signIn('owner@demo.example', '/site/harbour-hotel/network/wan-redundancy');
  await page.getByText('Active / active load balancing').click();
  await done(page).click();
  await expect.poll(() => network.wanRedundancyMode).toBe('loadBalancing');
  await expect(done(page)).toBeHidden();

  await page.goto(`/site/harbour-hotel/network/wan/${network.wans[1].id}`);
  await page.getByTestId('header-more-options-button').click();
  await page.getByText('Delete this network').click();
  await expect(
    page.getByText('Removing this network may cause the site to be inaccessible and inoperable.'),
  ).toBeVisible();
  await page.getByRole('button', { name: 'Delete Network' }).click();
  await expect.poll(() => network.wans).toHaveLength(1);
});
