import { expect, shown, test } from './journey';

test('the application starts', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('ion-app ion-router-outlet').first()).toBeAttached();
});

test('the URL of an area without a page opens the list of sites, like any unknown URL', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/unknown');
  for (const address of ['/unknown', '/site', '/help', '/administration']) {
    await page.goto(address);
    await expect(shown(page, 'app-site-list'), address).toContainText('Harbour Hotel');
  }
});
