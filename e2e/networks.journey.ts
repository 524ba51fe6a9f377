import type { Page } from '@playwright/test';
import { expect, test } from './journey';

const HOTEL = '/site/harbour-hotel';
/** The one on top: while pages move, the one below shows as well. */
const top = (page: Page, name: string) => page.locator(`${name}:visible`).last();
const wired = (page: Page) => top(page, 'app-network-wired-overview');
const open = (page: Page, name: string) => wired(page).getByText(name, { exact: true }).click();
const back = (page: Page) => page.locator('ion-back-button:visible').last().click();
const done = (page: Page) => page.getByTestId('header-save-button').last();

test('a wired network is changed on several pages and saved as a whole, beside what a colleague does', async ({ page, cloud, signIn }) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const office = () => network.management.settings;
  await signIn('owner@demo.example', `${HOTEL}/network/network-wired-overview/${network.management.id}`);
  await expect(wired(page).getByText('Employee Network Details')).toBeVisible();

  // a look changes nothing
  await open(page, 'More options');
  await open(page, 'Wired options');
  await expect(top(page, 'app-wired-network-options').getByRole('switch')).toBeVisible();
  await back(page);
  await expect(done(page)).toBeHidden();

  await open(page, 'Network security');
  const security = top(page, 'app-wired-network-security');
  await security.getByRole('switch').click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(security.getByRole('switch')).not.toBeChecked();
  await security.getByRole('switch').click();
  await page.getByRole('button', { name: 'Enable' }).click();
  await back(page);
  await expect(done(page)).toBeVisible();
  await wired(page).getByRole('textbox', { name: 'Name' }).fill('Back office');
  // a colleague's change of a moment ago
  office().isIgmpSnoopingEnabled = !office().isIgmpSnoopingEnabled;
  const { isIgmpSnoopingEnabled } = office();
  await page.waitForResponse(response => response.url().endsWith('/wiredNetworks'));
  await done(page).click();
  await expect(page.locator('app-home:visible')).toBeVisible();
  expect(office()).toMatchObject({ wiredNetworkName: 'Back office', shouldApplyNetworkSecurityProtections: true, isIgmpSnoopingEnabled });
});

test('what was typed survives a save that fails, and ends with the editor', async ({ page, cloud, signIn, expectProblem }) => {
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
  await page.getByTestId('header-close-button').click();
  await expect(page.locator('app-home:visible')).toBeVisible();
  await page.goto(address);
  await expect(name).toHaveValue('Cameras');
  await wired(page).getByRole('switch', { name: 'Active' }).click();
  await done(page).click();
  await expect(page.locator('app-home:visible')).toBeVisible();
  expect(network.wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')?.settings.isEnabled).toBe(false);
});

test('a new wired network is checked while it is typed, and another one can be looked at meanwhile', async ({ page, cloud, signIn }) => {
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
  await expect(page.locator('app-home:visible')).toBeVisible();
  const created = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Workshop')!;
  expect(created.settings).toMatchObject({ vlanId: 77, isEnabled: true, useDhcpScope: true, dhcpScope: { network: '172.30.1.0' } });

  await page.goto(`${HOTEL}/network/network-wired-overview/${created.id}`);
  await page.getByTestId('header-more-options-button').click();
  await page.getByText('Delete this network').click();
  await expect(page.locator('app-home:visible')).toBeVisible();
  expect(network.wired).not.toContain(created);
});

test('whoever may only look finds nothing to change', async ({ page, cloud, signIn }) => {
  const { management } = cloud.model.sites.find('harbour-hotel')!.network;
  await signIn('viewer@demo.example', `${HOTEL}/network/network-wired-overview/${management.id}`);
  await expect(wired(page).getByRole('textbox', { name: 'Name' })).toHaveAttribute('readonly');
  await open(page, 'More options');
  await open(page, 'Wired options');
  await expect(top(page, 'app-wired-network-options').getByRole('switch')).toBeDisabled();
});
