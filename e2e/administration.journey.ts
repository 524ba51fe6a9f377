import { setUnplugged } from '../cloud/model/network/changes';
import { back, expect, shown, test } from './journey';
import type { Page } from '@playwright/test';

const HOTEL = '/site/harbour-hotel';
const ADMINISTRATION = `${HOTEL}/administration`;
/** A longer time-out for the first page, because the application has to start first. */
const SLOW = { timeout: 30_000 };
const administration = (page: Page) => shown(page, 'app-administration');
const accountOf = (page: Page, email: string) =>
  administration(page).getByTestId('administration-account').filter({ hasText: email });
const openMenuOf = (page: Page, email: string) =>
  administration(page)
    .getByRole('button', { name: `Actions for ${email}` })
    .click();
const choose = (page: Page, name: string) => page.locator('ion-popover').getByText(name, { exact: true }).click();

async function enterCode(page: Page, confirmKey: string): Promise<void> {
  const popup = page.locator('app-site-administration-confirmation');
  await expect(popup.getByRole('button', { name: confirmKey })).toBeDisabled();
  const [code] = /\d{4,}/.exec(await popup.innerText())!;
  await popup.getByRole('textbox').fill(code);
  await popup.getByRole('button', { name: confirmKey }).click();
}

test('another user is invited, works with the assigned role, gets another role and is removed', async ({
  page,
  cloud,
  signIn,
  browser,
  baseURL,
}) => {
  const site = cloud.model.sites.find('harbour-hotel')!;
  await signIn('owner@demo.example', ADMINISTRATION);
  await page.getByText('Add account').click();
  const form = shown(page, 'app-administration-add-account');
  await form.getByRole('textbox', { name: 'Email' }).fill('night@desk.example');
  await form.getByRole('radio', { name: 'Delegate' }).click();
  await form.getByRole('button', { name: 'Add account' }).click();
  await expect(accountOf(page, 'night@desk.example')).toContainText('Pending activation');

  const colleague = await browser.newPage({ baseURL, viewport: { width: 390, height: 844 } });
  await colleague.goto(cloud.outbox.mails[0].link!);
  await colleague.locator('input[type=password]').fill('A-Good-Secret-1');
  await colleague.getByRole('button').click();
  await expect(colleague.locator('input[type=password]')).toBeHidden();
  await colleague.close();
  await page.reload();
  await expect(accountOf(page, 'night@desk.example')).toBeVisible(SLOW);
  await expect(accountOf(page, 'night@desk.example')).not.toContainText('Pending activation');

  await openMenuOf(page, 'night@desk.example');
  await choose(page, 'Change role');
  await shown(page, 'app-administration-change-role').getByRole('radio', { name: 'Viewer' }).click();
  await shown(page, 'app-administration-change-role').getByRole('button', { name: 'Change role' }).click();
  await expect(accountOf(page, 'night@desk.example')).toContainText('Viewer');

  await openMenuOf(page, 'night@desk.example');
  await choose(page, 'Remove access');
  await shown(page, 'app-administration-remove-access').getByRole('button', { name: 'Remove access' }).click();
  await expect(accountOf(page, 'night@desk.example')).toBeHidden();
  expect(site.members.map(({ email }) => email)).not.toContain('night@desk.example');
});

test('a user who transfers their only site loses access to it', async ({ page, cloud, signIn, expectProblem }) => {
  // polls that are in progress fail when the user loses access
  expectProblem(/404|"alerts"/);
  await signIn('solo@demo.example', '/site/studio-solo/administration');
  await openMenuOf(page, 'solo@demo.example');
  await choose(page, 'Transfer access');
  const form = shown(page, 'app-administration-transfer-access');
  await form.getByRole('textbox', { name: 'Email' }).fill('new@demo.example');
  await form.getByRole('button', { name: 'Transfer access' }).click();
  await enterCode(page, 'Transfer');
  await expect(page).toHaveURL(/\/site-list$/);
  await expect(page.getByText('No Vantrel Sites')).toBeVisible();
  expect(cloud.model.sites.find('studio-solo')!.members.map(({ email }) => email)).toEqual(['new@demo.example']);
});

test('a site name is saved to the right site, and kept as typed if saving fails', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/409/);
  const site = cloud.model.sites.find('harbour-hotel')!;
  cloud.phone.change({ platform: 'android' });
  await signIn('owner@demo.example', ADMINISTRATION);
  const name = administration(page).getByRole('textbox', { name: 'Site name' });
  cloud.faults.list = [{ path: '/administration', method: 'PUT', kind: 'failing', status: 409, times: 1 }];
  await name.fill('Harbour House');
  await name.press('Enter');
  await back(page);
  await expect(page.getByText('Error updating site name.')).toBeVisible();
  await expect(page.locator('app-home:visible')).toBeVisible();
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByText('Site management').last().click();
  await expect(name).toHaveValue('Harbour House');
  await name.fill('Harbour Inn');
  // the user taps a notification, which opens another site while the new name is still unsaved
  cloud.phone.emit({
    kind: 'push',
    push: {
      title: 'Kessler',
      body: '',
      data: { site_id: 'kessler-dental', title: 'Kessler', body: '' },
      isTapped: true,
    },
  });
  await expect(page).toHaveURL(/kessler-dental/);
  await expect.poll(() => site.name).toBe('Harbour Inn');
  expect(cloud.model.sites.find('kessler-dental')!.name).toBe('Praxis Kessler');
});

test('a site gets maintenance mode, a new country and a support ID', async ({
  page,
  cloud,
  signIn,
  context,
  expectProblem,
}) => {
  expectProblem(/500/);
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const site = cloud.model.sites.find('harbour-hotel')!;
  await signIn('owner@demo.example', ADMINISTRATION);
  await administration(page).getByRole('button', { name: 'More actions' }).click();
  await choose(page, 'Turn On Maintenance Mode');
  await page.getByRole('button', { name: 'Turn On', exact: true }).click();
  await expect(administration(page).getByTestId('site-maintenance-mode-active-banner')).toBeVisible();
  expect(site.isMaintenanceMode).toBe(true);
  await administration(page).getByRole('button', { name: 'More actions' }).click();
  await choose(page, 'Turn Off Maintenance Mode');
  await expect(administration(page).getByTestId('site-maintenance-mode-active-banner')).toBeHidden();

  await page.getByTestId('administration-location-link').click();
  await shown(page, 'app-location')
    .getByRole('button', { name: /^Location/ })
    .click();
  await page.getByRole('searchbox').fill('Berlin');
  await page.getByRole('radio', { name: 'Berlin' }).first().click();
  await page.getByRole('button', { name: 'Done' }).click();
  // the location is saved, but not its time zone
  cloud.faults.list = [{ path: '/timezone', method: 'PUT', kind: 'failing', times: 1 }];
  await shown(page, 'app-location').getByTestId('header-save-button').click();
  await page.getByRole('button', { name: 'Change Country' }).click();
  await expect(page.getByText('Tap ‘Done’ again.')).toBeVisible();
  await shown(page, 'app-location').getByTestId('header-save-button').click();
  await expect(administration(page)).toBeVisible();
  expect(site).toMatchObject({ countryCode: 'DE', timezone: 'Europe/Berlin' });

  await page.getByTestId('administration-support-link').click();
  await page.getByRole('button', { name: 'Generate support ID' }).click();
  await page.getByRole('button', { name: 'Copy support ID' }).click();
  await expect(page.getByText('Support ID copied')).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(site.supportToken!.token);
});

test('a main site is deleted after a warning and a code', async ({ page, cloud, signIn }) => {
  await signIn('owner@demo.example', `${ADMINISTRATION}/delete-site`);
  await expect(page.getByText('Deleting the Harbour Hotel main site for the Harbour Group domain')).toBeVisible(SLOW);
  await page.getByRole('button', { name: 'Delete site' }).click();
  await enterCode(page, 'Delete');
  await expect(page).toHaveURL(/\/site-list$/);
  await expect(page.getByText('Praxis Kessler')).toBeVisible();
  await expect(page.getByText('Harbour Hotel')).toBeHidden();
  expect(cloud.model.sites.find('harbour-hotel')).toBeUndefined();
});

test('a software update is scheduled or started at once, and offered again if it fails', async ({
  page,
  cloud,
  signIn,
}) => {
  const site = cloud.model.sites.find('harbour-hotel')!;
  const { maintenance, network } = site;
  cloud.model.isUpdateFailing = true;
  await signIn('owner@demo.example', `${ADMINISTRATION}/software-update`);
  const update = shown(page, 'app-software-update');
  await expect(update.getByText('A new software version is available')).toBeVisible(SLOW);
  await update.getByRole('button', { name: 'Reschedule update' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(update.getByText('The update is rescheduled for')).toBeVisible();
  expect(maintenance.scheduledTime).toBeGreaterThan(Date.now() / 1000);

  const install = async () => {
    await update.getByRole('button', { name: 'Install now' }).click();
    await page.getByRole('button', { name: 'Install', exact: true }).click();
    await expect(update.getByText('New software is being installed')).toBeVisible();
    maintenance.startedTime! -= 60;
  };
  await install();
  await expect(update.getByText('A new software version is available')).toBeVisible({ timeout: 20_000 });
  cloud.model.isUpdateFailing = false;
  await install();
  await expect(update.getByText('device offline pending update')).toBeVisible({ timeout: 20_000 });
  await expect(update.getByText('A new software version is available')).toBeHidden();
  setUnplugged(site, network.device('harbour-hotel-car-park')!, false);
  await expect(update.getByText('Update is complete.')).toBeVisible({ timeout: 20_000 });
});

test("a user with read-only access can't change anything", async ({ page, signIn }) => {
  await signIn('viewer@demo.example', ADMINISTRATION);
  await expect(administration(page).getByRole('textbox', { name: 'Site name' })).not.toBeEditable(SLOW);
  await expect(page.getByText('Add account')).toBeHidden();
  for (const address of [
    'administration-add-account',
    'delete-site',
    'administration-remove-access/owner@demo.example',
  ]) {
    await page.goto(`${ADMINISTRATION}/${address}`);
    await expect(page).toHaveURL(new RegExp(`${ADMINISTRATION}$`), SLOW);
  }
});

test('the local time of a site stays current while its location is open', async ({ page, signIn }) => {
  await page.clock.install();
  await signIn('owner@demo.example', `${ADMINISTRATION}/location`);
  const localTime = shown(page, 'app-location').getByText(/\d:\d\d [AP]M/);
  const before = await localTime.innerText(SLOW);
  await page.clock.fastForward('01:00');
  await expect(localTime).not.toHaveText(before);
});
