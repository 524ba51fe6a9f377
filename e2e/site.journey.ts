import { expect, test } from './journey';
import type { Page } from '@playwright/test';

const home = (page: Page) => page.locator('app-home:visible');
const tile = (page: Page, id: string) => home(page).getByTestId(`home-tile-${id}`);

test('the user opens a site, checks its health and switches to another one', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site-list');
  await page.getByRole('heading', { name: 'Harbour Hotel' }).click();
  await expect(home(page).getByRole('heading', { name: 'Harbour Hotel', level: 1 })).toBeVisible();
  await expect(home(page).locator('.score')).toHaveText(/\d+%/);
  await expect(
    home(page).getByRole('img', { name: /Health in the last 24 hours: lowest \d+% at .+\(.+\), now \d+%/ }),
  ).toBeVisible();
  await expect(tile(page, 'wan')).toContainText(/\d\/2/);
  await expect(tile(page, 'inventory')).toContainText(/\d+\/17/);
  await home(page).getByRole('button', { name: 'Page 2 of 2' }).click();
  await expect(tile(page, 'threats')).toBeInViewport({ ratio: 0.9 });

  await home(page).getByRole('button', { name: 'Menu' }).click();
  await page.locator('#hamburger-list-item-site-selection').click();
  await page.getByRole('heading', { name: 'Warehouse 12' }).click();
  await expect(home(page).locator('h1.lead')).toHaveText('Warehouse 12');
  await expect(home(page).getByText('This site is under maintenance.')).toBeVisible();
  await expect(tile(page, 'wan')).toHaveCount(0);
  await expect(tile(page, 'inventory')).toContainText('6/6');
});

test('a user with one site gets directly into it, even after a reload', async ({ page, signIn }) => {
  await signIn('solo@demo.example', '/site-list');
  await expect(home(page).locator('h1.lead')).toHaveText('Studio Solo');
  await page.reload();
  await expect(home(page).locator('h1.lead')).toHaveText('Studio Solo');
  await page.goto('/site/harbour-hotel');
  await expect(page).toHaveURL(/studio-solo/);
});

test("an error is displayed while the dashboard can't be loaded, and the dashboard afterwards", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500|Failed to retrieve/);
  cloud.faults.list = [{ path: '/dashboard', kind: 'failing' }];
  await signIn('owner@demo.example', '/site/harbour-hotel');
  await expect(home(page).getByText("Can't load this right now")).toBeVisible();
  cloud.faults.list = [];
  await home(page).getByRole('button', { name: 'Try again' }).click();
  await expect(tile(page, 'clients')).toBeVisible();
});
