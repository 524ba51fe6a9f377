import { expect, test } from './journey';

test('someone with several sites sees how each is doing, and what needs care first', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site-list');
  const names = page.locator('app-site-list-item h2');
  await expect(names.first()).toHaveText('Northside Works');
  await expect(page.locator('app-site-list-item').first()).toContainText(/\d+%/);

  await page.locator('app-sub-banner button').click();
  await page.getByRole('radio', { name: 'Name: A to Z' }).click();
  await expect(names.first()).toHaveText('Harbour Hotel');
});

test('someone without a site is told so', async ({ page, signIn }) => {
  await signIn('new@demo.example', '/site-list');
  await expect(page.getByText('No sites are associated with the new@demo.example account.')).toBeVisible();
});

test('a list that cannot be read says so, and appears once it can', async ({ page, cloud, signIn, expectProblem }) => {
  expectProblem(/500|Failed to retrieve/);
  cloud.faults.list = [{ path: '/api/sites', kind: 'failing' }];
  await signIn('owner@demo.example', '/site-list');
  await expect(page.getByText("Can't load this right now")).toBeVisible();
  cloud.faults.list = [];
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
});
