import { expect, test } from './journey';

test('the application starts', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('ion-app ion-router-outlet').first()).toBeAttached();
});
