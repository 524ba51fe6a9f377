import { done, expect, shown, test } from './journey';

test('a user with several sites sees their health, with the worst first', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site-list');
  const names = page.locator('app-site-list-item h2');
  await expect(names.first()).toHaveText('Northside Works');
  await expect(page.locator('app-site-list-item').first()).toContainText(/\d+%/);

  await page.locator('app-sub-banner button').click();
  await page.getByRole('radio', { name: 'Name: A to Z' }).click();
  await expect(names.first()).toHaveText('Harbour Hotel');
});

test('a user without a site sees a message', async ({ page, signIn }) => {
  await signIn('new@demo.example', '/site-list');
  await expect(page.getByText('No sites are associated with the new@demo.example account.')).toBeVisible();
});

test("an error is displayed while the sites can't be loaded, and the sites afterwards", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500|Failed to retrieve/);
  cloud.faults.list = [{ path: '/api/sites', kind: 'failing' }];
  await signIn('owner@demo.example', '/site-list');
  await expect(page.getByText("Can't load this right now")).toBeVisible();
  cloud.faults.list = [];
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
});

test('a site stays selected if the user opens it while the site list is still loading', async ({
  page,
  cloud,
  signIn,
}) => {
  cloud.faults.list = [{ kind: 'slow', path: '/api/users', method: 'GET', delayMs: 2_000 }];
  const request = page.waitForRequest('**/api/users');
  await signIn('owner@demo.example', '/site-list');
  const response = (await request).response();
  await page.evaluate(() => window.navigateToRouteUrl!('/site/harbour-hotel/inventory/device-list'));
  await response;
  await shown(page, 'app-device-list').getByText('Server room').click();
  await expect(page).toHaveURL(/harbour-hotel.*device-/);
});

test('while another site is opening, "Done" saves nothing to that site, by tap or by keyboard', async ({
  page,
  cloud,
  signIn,
}) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/policies/schedules');
  await shown(page, 'app-schedule-list').getByTestId('schedule-create-button').click();
  await shown(page, 'app-schedule-identification').getByLabel('Name').fill('Kitchen hours');
  const { x, y } = (await done(page).boundingBox())!;
  await done(page).focus();
  cloud.faults.list = [{ kind: 'slow', path: 'market-street/capabilities', delayMs: 1_000 }];
  const isLoading = page.waitForRequest('**/market-street/capabilities');
  await page.evaluate(() => window.navigateToRouteUrl!('/site/market-street/alerts-list'));
  await isLoading;
  await page.keyboard.press('Enter');
  await page.mouse.click(x + 5, y + 5);
  await expect(shown(page, 'app-alerts-list')).toContainText('Software update is available');
  expect(cloud.model.sites.find('market-street')!.network.schedules).toEqual([]);
});

test('an editor stays open if the user goes back to it while another site is opening', async ({
  page,
  cloud,
  signIn,
}) => {
  cloud.faults.list = [{ kind: 'slow', path: 'market-street/capabilities', delayMs: 10_000 }];
  for (const [list, name, data] of [
    ['network/network-list', 'Harbour Staff', 'wiredNetworks'],
    ['policies/schedules', 'Bar hours', 'schedules'],
  ]) {
    await signIn('owner@demo.example', `/site/harbour-hotel/${list}`);
    await page.getByText(name).click();
    await expect(page.getByLabel('Name')).toHaveValue(name);
    const isLoaded = page.waitForResponse(`**/market-street/${data}`);
    await page.evaluate(() => {
      history.pushState(null, '', '/site/market-street/alerts-list');
      dispatchEvent(new PopStateEvent('popstate'));
    });
    await isLoaded;
    const isLoadedAgain = page.waitForResponse(`**/harbour-hotel/${data}`);
    await page.goBack();
    await isLoadedAgain;
    await expect(page.getByLabel('Name')).toHaveValue(name);
    await expect(page.getByText("isn't available any more")).toBeHidden();
  }
});
