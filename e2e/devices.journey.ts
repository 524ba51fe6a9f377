import type { Page } from '@playwright/test';
import { restart } from '../cloud/model/network/changes';
import { back, expect, shown, test } from './journey';

const list = (page: Page) => page.locator('app-device-list:visible');
const row = (page: Page, name: string) => list(page).getByRole('button', { name });
const names = (page: Page) => list(page).locator('li .name').allInnerTexts();
const device = (page: Page) => shown(page, 'app-device-details');
const stack = (page: Page) => page.locator('app-device-stack-details:visible');

test('the user opens the devices of a site, and goes back the same way', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel');
  await page.getByTestId('home-tile-inventory').click();
  await expect(row(page, 'Car park')).toContainText(/Offline for/);

  await row(page, 'Bar switch').click();
  await expect(device(page)).toContainText('Wendor 12P');
  await device(page)
    .getByRole('button', { name: /^Port 1,/ })
    .click();
  await expect(device(page).locator('lib-ethernet-port-summary')).toContainText(/Port 1\b.*Full-duplex/s);
  await device(page).getByRole('button', { name: 'Restaurant', exact: true }).click();
  await expect(device(page).getByRole('textbox')).toHaveValue('Restaurant');
  await expect(device(page)).toContainText(/5.GHz Radio\s+has\s+\d+\s+clients? connected/);
  await back(page);
  await expect(device(page).getByRole('textbox')).toHaveValue('Bar switch');
  await back(page);

  await row(page, 'Server room (3/3)').click();
  await stack(page).locator('app-expansion-panel').getByText('(Member) Server room 3').click();
  await expect(stack(page).locator('lib-ethernet-port-summary')).toContainText('Member, port');
  await back(page);
  await expect(row(page, 'Server room (3/3)')).toBeVisible();
  await back(page);
  await expect(page.locator('app-home:visible')).toBeVisible();
});

test('a restarting device is marked in the list, and comes back online', async ({ page, cloud, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/inventory');
  await expect(row(page, 'First floor')).toBeVisible();
  const order = await names(page);
  const { y } = (await row(page, 'Gateway').boundingBox())!;
  const firstFloor = cloud.model.sites.all
    .flatMap(({ network }) => network.devices)
    .find(({ id }) => id === 'harbour-hotel-first-floor')!;
  restart(firstFloor);
  await expect(row(page, 'First floor').getByRole('status')).toBeVisible({ timeout: 15_000 });
  expect([await names(page), (await row(page, 'Gateway').boundingBox())!.y]).toEqual([order, y]);
  firstFloor.startedTime -= 3600;
  // only for screen readers
  await expect(page.getByText('First floor back online')).toBeAttached({ timeout: 15_000 });
  await expect(row(page, 'First floor').getByRole('status')).toBeHidden({ timeout: 15_000 });
  expect(await names(page)).toEqual(order);
});

test('the user renames a switch and its stack', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/inventory/device-details/harbour-hotel-attic-switch');
  const name = device(page).getByRole('textbox');
  await name.fill('Bar switch');
  await expect(device(page).getByText('This value already exists.')).toBeVisible();
  await name.fill('Loft switch');
  await back(page);
  await row(page, 'Server room (3/3)').click();
  await stack(page).getByRole('textbox', { name: 'Stack name' }).fill('Cellar');
  await stack(page).getByRole('textbox', { name: 'Device name' }).nth(1).fill('Cellar 2');
  await back(page);
  await expect(row(page, 'Cellar (3/3)')).toBeVisible();
  await expect(row(page, 'Loft switch')).toBeVisible();
  await row(page, 'Cellar (3/3)').click();
  await expect(stack(page).getByText('(Backup) Cellar 2').last()).toBeVisible();
});

test("a poll without changes doesn't modify the page", async ({ page, cloud, signIn }) => {
  cloud.model.isFrozen = true;
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/inventory');
  for (const name of ['', 'Bar switch', 'Server room (3/3)']) {
    if (name) await row(page, name).click();
    const screen = name ? device(page).or(stack(page)) : list(page);
    await expect(screen.getByText(name ? 'Connectivity' : 'Car park').first()).toBeVisible();
    // wait for the page transition and the first poll, because both still change the page
    await page.waitForTimeout(2000);
    await screen.evaluate(element => {
      const changes: string[] = [];
      const note = ({ type, target }: MutationRecord) =>
        changes.push(`${type} of ${target.nodeName} ${target.parentElement?.className}`);
      new MutationObserver(records => records.forEach(note)).observe(element, {
        subtree: true,
        childList: true,
        characterData: true,
        attributes: true,
      });
      Object.assign(window, { changes });
    });
    await page.waitForResponse(response => response.url().endsWith('/deviceStacks'));
    await page.waitForTimeout(500);
    expect(await page.evaluate(() => (window as unknown as { changes: string[] }).changes)).toEqual([]);
    if (name) await back(page);
  }
});

test("an error is displayed while the devices can't be loaded, and the devices afterwards", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500|Failed to retrieve/);
  await signIn('owner@demo.example', '/site/harbour-hotel');
  await expect(page.getByTestId('home-tile-inventory')).toBeVisible();
  cloud.faults.list = [{ path: '/deviceStacks', kind: 'failing' }];
  // if the devices can't be loaded, a link to a device opens the dashboard of the site instead
  await page.goto('/site/harbour-hotel/inventory/device-details/any');
  await page.getByTestId('home-tile-inventory').click();
  await expect(list(page).getByText("Can't load this right now")).toBeVisible();
  cloud.faults.list = [];
  await list(page).getByRole('button', { name: 'Try again' }).click();
  await expect(row(page, 'Car park')).toBeVisible();
});
