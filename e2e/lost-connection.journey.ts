import { setTimeout } from 'node:timers/promises';
import type { Locator, Page } from '@playwright/test';

import type { Cloud } from '../cloud/cloud';
import { done, expect, shown, test } from './journey';

const HOTEL = '/site/harbour-hotel';
const WAITING = "The connection was lost. Once it's back, you'll see whether your last change was applied.";
const APPLIED = 'Your last change in Harbour Hotel was applied.';
const wired = (page: Page) => shown(page, 'app-network-wired-overview');
const nameField = (page: Page) => wired(page).getByRole('textbox', { name: 'Name' });

test.beforeEach(async ({ page, expectProblem }) => {
  expectProblem(/ERR_|Failed to (retrieve|read|initialized capabilities)|HTTP 0|connection lost/);
  await page.clock.install();
});

/** Simulates a lost connection: the server carries out the request that `tap` sends, but its response never arrives. */
async function loseResponse(page: Page, cloud: Cloud, method: 'PUT' | 'POST', tap: () => Promise<void>) {
  cloud.faults.list = [{ path: '/api/', method, kind: 'lostResponse', times: 1 }];
  // after a lost response, the application immediately checks whether the record was created: this request must fail,
  // too
  if (method === 'POST') cloud.faults.list.push({ path: '/api/', method: 'GET', kind: 'lost' });
  const lost = page.waitForEvent('requestfailed', request => request.method() === method);
  await tap();
  await lost;
  cloud.phone.change({ isOnline: false });
  cloud.faults.list = [];
  await expect(page.getByText(WAITING)).toBeVisible();
}

test('the result of a save is reported only when the connection is back, and the page can be left meanwhile', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const cameras = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Cameras')!;
  await signIn('owner@demo.example', HOTEL);
  await page.goto(`${HOTEL}/network/network-wired-overview/${cameras.id}`);
  await nameField(page).fill('Doors');
  await loseResponse(page, cloud, 'PUT', () => done(page).click());
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await page.clock.runFor(120_000);
  await expect(page.getByText("wasn't saved")).toHaveCount(0);
  await expect(page.getByText('Your internet connection appears to be offline.')).toBeVisible();

  cloud.phone.change({ isOnline: true });
  await expect(page.getByText(APPLIED)).toBeVisible();
  await expect(shown(page, 'app-networks-list').getByText('Doors')).toBeVisible();
});

for (const { editor, path, edit } of [
  {
    editor: 'app-schedule-identification',
    path: 'policies/schedules/schedule-details/night',
    edit: screen => screen.getByRole('textbox', { name: 'Name' }).fill('Late'),
  },
  {
    editor: 'app-threat-management-page',
    path: 'security/threat-management',
    edit: screen => screen.getByRole('radio', { name: 'No threat management' }).click(),
  },
] as { editor: string; path: string; edit: (screen: Locator) => Promise<void> }[])
  test(`${editor} can be left while the result of its save is unknown`, async ({ page, cloud, signIn }) => {
    await signIn('owner@demo.example', `${HOTEL}/${path}`);
    const screen = shown(page, editor);
    await edit(screen);
    await loseResponse(page, cloud, 'PUT', () => done(page).click());
    await expect(done(page)).toHaveCount(0);
    await screen.getByTestId('header-close-button').click();
    await expect(screen).toHaveCount(0);
    const { pathname } = new URL(page.url());
    cloud.phone.change({ isOnline: true });
    await expect(page.getByText(APPLIED)).toBeVisible();
    expect(new URL(page.url()).pathname, 'the next page stays open').toBe(pathname);
  });

test("going back while the result of creating a policy is unknown doesn't open the steps again", async ({
  page,
  cloud,
  signIn,
}) => {
  await signIn('owner@demo.example', `${HOTEL}/policies/policy-create`);
  await shown(page, 'app-policy-type').getByText('Applications').click();
  await shown(page, 'app-policy-type').getByText('Continue').click();
  await shown(page, 'app-policy-rule').getByText('Continue').click();
  const lastStep = shown(page, 'app-policy-applicability');
  await lastStep.getByLabel('Name').fill('No games');
  await loseResponse(page, cloud, 'PUT', () => lastStep.getByRole('button', { name: 'Create policy' }).click());
  await expect(lastStep.locator('ion-back-button')).toHaveCount(0);
  await page.goBack();
  await expect(shown(page, 'app-policy-list')).toBeVisible();
  cloud.phone.change({ isOnline: true });
  await expect(page.getByText(APPLIED)).toBeVisible();
  await expect(shown(page, 'app-policy-list').getByText('No games')).toBeVisible();
});

test('without a connection nothing new is sent, and what was sent before is made once', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const count = () => network.wired.filter(({ settings }) => settings.wiredNetworkName === 'Doors').length;
  await signIn('owner@demo.example', HOTEL);
  await page.goto(`${HOTEL}/network/network-wired-overview`);
  await nameField(page).fill('Doors');
  cloud.phone.change({ isOnline: false });
  await expect(page.getByText('Your internet connection appears to be offline.')).toBeVisible();
  await done(page).click();
  await expect(page.getByText("You're offline, so nothing was changed.")).toBeVisible({ timeout: 5_000 });
  await expect(nameField(page)).toHaveValue('Doors');

  cloud.phone.change({ isOnline: true });
  await expect(page.getByText('Your internet connection appears to be offline.')).toBeHidden();
  await loseResponse(page, cloud, 'POST', () => done(page).click());
  await page.getByTestId('header-close-button').last().click();
  await expect(shown(page, 'app-networks-list')).toBeVisible();
  cloud.phone.change({ isOnline: true });
  await expect(page.getByText(APPLIED)).toBeVisible();
  expect(count()).toBe(1);
});

test('a network counts as created if the response is lost and the server finishes 3 s later', async ({
  page,
  signIn,
}) => {
  await signIn('owner@demo.example', HOTEL);
  await page.goto(`${HOTEL}/network/network-wired-overview`);
  await nameField(page).fill('Doors');
  await page.route('**/wiredNetworks', async route => {
    const request = route.request();
    if (request.method() !== 'POST') return route.fallback();
    await route.abort('connectionreset');
    await setTimeout(3_000);
    await page.request.fetch(request);
  });
  await done(page).click();
  await expect(shown(page, 'app-networks-list').getByText('Doors')).toBeVisible();
});

test('a switch stays where it was put until it is known whether that is saved, and takes no other change offline', async ({
  page,
  cloud,
  signIn,
}) => {
  await signIn('owner@demo.example', `${HOTEL}/inventory/loop-protection`);
  const toggle = shown(page, 'app-loop-protection').getByRole('switch').first();
  await expect(toggle).toBeChecked();
  await loseResponse(page, cloud, 'PUT', () => toggle.click());
  await page.clock.runFor(60_000);
  await expect(toggle).not.toBeChecked();
  await toggle.click();
  await expect(page.getByText("You're offline, so nothing was changed.")).toBeVisible();
  await expect(toggle).not.toBeChecked();
  cloud.phone.change({ isOnline: true });
  await expect(page.getByText(APPLIED)).toBeVisible();
  await expect(toggle).not.toBeChecked();
});
