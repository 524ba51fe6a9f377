import type { Locator, Page } from '@playwright/test';

import type { Network } from '../cloud/model/network/network';
import { back, done, expect, shown, test } from './journey';

test("an outage opens the operators' messages, and its end returns to the sites", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/503|Failed to retrieve/);
  await signIn('owner@demo.example');
  await expect(page.getByText('Harbour Hotel')).toBeVisible();

  const leaveAndComeBack = () => {
    cloud.phone.change({ isPaused: true });
    cloud.phone.change({ isPaused: false });
  };
  cloud.faults.outage = { messages: { en: ['Back at noon.'] } };
  const screen = page.locator('app-cvn-service-unavailable');
  await expect(async () => {
    // retry, because the application reacts only after all its services have started
    leaveAndComeBack();
    await expect(screen.getByRole('heading', { name: 'Temporarily Unavailable' })).toBeVisible({ timeout: 2_000 });
  }).toPass();
  await expect(screen.getByText('Back at noon.')).toBeVisible();

  cloud.faults.outage = { messages: { en: ['Back at one.'] } };
  leaveAndComeBack();
  await expect(screen.getByText('Back at one.')).toBeVisible();

  cloud.faults.outage = undefined;
  await expect(page.getByText('Harbour Hotel'), 'without leaving the application').toBeVisible({ timeout: 15_000 });
  await expect(page.locator('ion-toast'), 'no message about the outage stays').toHaveCount(0);
});

for (const { editor, path, edit, save = done, message } of [
  {
    editor: 'app-network-wired-overview',
    path: 'network/network-wired-overview/harbour-hotel-lan-cameras',
    edit: screen => screen.getByRole('textbox', { name: 'Name' }).fill('Doors'),
    message: "The changes to Doors weren't saved.",
  },
  {
    editor: 'app-threat-management-page',
    path: 'security/threat-management',
    edit: screen => screen.getByRole('radio', { name: 'No threat management' }).click(),
    message: "The changes to Threat Management weren't saved.",
  },
  {
    editor: 'app-wan-redundancy',
    path: 'network/wan-redundancy',
    edit: screen => screen.getByText('Active / active load balancing').click(),
    message: "The changes to WAN Redundancy weren't saved.",
  },
  {
    editor: 'app-administration-add-account',
    path: 'administration/administration-add-account',
    edit: screen => screen.getByRole('textbox', { name: 'Email' }).fill('night@desk.example'),
    save: page => page.getByRole('button', { name: 'Add account' }),
    message: "Your last change in Harbour Hotel wasn't applied. Please try again.",
  },
] as {
  editor: string;
  path: string;
  edit: (screen: Locator) => Promise<void>;
  save?: (page: Page) => Locator;
  message: string;
}[])
  test(`if an outage begins during a save, ${editor} closes and a message says that the changes are lost`, async ({
    page,
    cloud,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/503/);
    await signIn('owner@demo.example', `/site/harbour-hotel/${path}`);
    await edit(shown(page, editor));
    // the outage begins with the save: if a read failed earlier, the page would close before the user can tap
    await page.route('**/api/**', route => {
      if (route.request().method() !== 'GET') cloud.faults.outage = {};
      return route.continue();
    });
    await save(page).click();
    await expect(page.getByRole('heading', { name: 'Temporarily Unavailable' })).toBeVisible();
    await expect(page.getByText(message)).toBeVisible();
  });

test('a start without a connection explains the missing data, and loads the sites when the connection is back', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/ERR_|Failed to retrieve/);
  cloud.faults.list = [{ path: '/api/', kind: 'lost' }];
  await signIn('owner@demo.example');
  await expect(page.getByText("Can't load this right now")).toBeVisible({ timeout: 15_000 });
  cloud.faults.list = [];
  await expect(page.getByText('Harbour Hotel')).toBeVisible({ timeout: 15_000 });
});

test('an unsupported version opens a link to the store, and the next supported one starts normally', async ({
  page,
  cloud,
  signIn,
}) => {
  cloud.settings.isApplicationSupported = false;
  await signIn('owner@demo.example');
  const screen = page.locator('app-incompatible-software');
  await expect(screen.getByRole('heading', { name: 'Mobile App Update' })).toBeVisible();
  await expect(screen.getByRole('img', { name: 'Google Play Store' })).toHaveJSProperty('complete', true);

  cloud.settings.isApplicationSupported = true;
  await page.reload();
  await screen.getByRole('button', { name: 'back' }).click();
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
});

test('a site that needs a newer version says so, and everything else stays available', async ({
  page,
  cloud,
  signIn,
}) => {
  cloud.settings.isSiteCompatible = false;
  const screen = page.locator('app-incompatible-software');
  await signIn('owner@demo.example');
  await page.getByText('Harbour Hotel').click();
  await expect(screen.getByRole('heading', { name: 'Incompatible Site' })).toBeVisible();
  await back(page);
  await expect(page.getByText('Market Street Shop')).toBeVisible();

  await signIn('solo@demo.example');
  await expect(screen.getByRole('heading', { name: 'Incompatible Site' })).toBeVisible();
  await screen.getByRole('button', { name: 'More actions' }).click();
  await page.getByText('Account management').click();
  await expect(page.locator('app-account-management').getByText('solo@demo.example')).toBeVisible();
});

test('a site that another user deletes closes with a single message', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/404|Failed to retrieve/);
  await signIn('owner@demo.example', '/site/market-street/home');
  await expect(shown(page, 'app-home')).toBeVisible();
  cloud.model.sites.remove(cloud.model.sites.find('market-street')!);
  await expect(page.getByText("Market Street Shop isn't available any more.")).toBeVisible();
  await expect(page).toHaveURL(/\/site-list$/);
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
});

for (const { kind, path, id, editor, list, recordsOf } of [
  {
    kind: 'schedule',
    path: 'policies/schedules/schedule-details',
    id: 'night',
    editor: 'app-schedule-identification',
    list: 'app-schedule-list',
    recordsOf: ({ schedules }) => schedules,
  },
  {
    kind: 'WAN',
    path: 'network/wan',
    id: 'harbour-hotel-wan-cable-backup',
    editor: 'app-wan-details',
    list: 'app-wan-list',
    recordsOf: ({ wans }) => wans,
  },
  {
    kind: 'wired network',
    path: 'network/network-wired-overview',
    id: 'harbour-hotel-lan-cameras',
    editor: 'app-network-wired-overview',
    list: 'app-networks-list',
    recordsOf: ({ wired }) => wired,
  },
] as {
  kind: string;
  path: string;
  id: string;
  editor: string;
  list: string;
  recordsOf: (network: Network) => { id: string }[];
}[])
  test(`a ${kind} that another user deletes closes, unless it has unsaved changes`, async ({ page, cloud, signIn }) => {
    const records = recordsOf(cloud.model.sites.find('harbour-hotel')!.network);
    const name = shown(page, editor).getByRole('textbox', { name: 'Name' });
    const openAndDelete = async (edit: () => Promise<void>) => {
      await signIn('owner@demo.example', `/site/harbour-hotel/${path}/${id}`);
      await edit();
      const [record] = records.splice(
        records.findIndex(one => one.id === id),
        1,
      );
      await page.clock.fastForward('01:00');
      await expect(page.getByText(/ isn't available any more\./)).toBeVisible();
      records.push(record);
    };

    await page.clock.install();
    await openAndDelete(() => name.fill('Edited'));
    await expect(name).toHaveValue('Edited');
    await openAndDelete(() => expect(name).toBeVisible());
    await expect(shown(page, list)).toBeVisible();
  });

test("the response of a captive portal doesn't sign the user out, and a change that it blocks is reported as not saved", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/403|HTTP 0|Failed to retrieve/);
  await signIn('owner@demo.example', '/site/harbour-hotel/inventory/device-details/harbour-hotel-lobby');
  const quiet = shown(page, 'app-device-details').getByRole('radio', { name: /Quiet light mode/ });
  // wait for the permissions: the setting is disabled until they have loaded
  await expect(quiet).toBeEnabled();
  cloud.faults.list = [{ path: '', kind: 'captivePortal', status: 403 }];
  await quiet.click();
  await expect(page.getByText("You're offline, so nothing was changed.")).toBeVisible();
  cloud.faults.list = [];
  await expect(quiet).toBeVisible();
  await expect(page).toHaveURL(/harbour-hotel-lobby$/);
});
