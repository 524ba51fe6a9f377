/*
 * Checks in a browser how a threat is allowed and blocked again, how threat management is turned
 * off, and what a read-only user sees. The steps act on the visible screen, and menu opens the
 * actions of a given one. In the first test the order matters, as the exception must exist before
 * it can be viewed and removed; the second also checks the cloud's model.
 */
import type { Page } from '@playwright/test';
import { expect, shown, test } from './journey';

/**
 * The popover is searched for in the whole page, since Ionic doesn't place it inside the screen
 * that opened it.
 */
const menu = async (page: Page, screen: string, item: string) => {
  await shown(page, screen).getByRole('button', { name: 'More actions' }).click();
  await page.locator('ion-popover').getByText(item).click();
};

test('the user allows a blocked threat and removes the exception again', async ({ page, signIn }) => {
  test.slow();
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/security/threat-list');
  // The locator finds the row anew for each click, so it also serves after the list has been shown
  // again.
  const threat = page.locator('app-threat-list-row-item').filter({ hasText: 'Known exploit of a web server' }).first();
  await threat.click();
  await expect(shown(page, 'app-threat-overview')).toContainText(/Severity\s*Critical\s*State\s*Blocked/);
  await menu(page, 'app-threat-overview', 'Add allow exception');
  await expect(page.locator('ion-toast')).toContainText('The Known exploit of a web server threat has been allowed.');
  await threat.click();
  await expect(shown(page, 'app-threat-overview')).toContainText(/Allowed by an exception on/);
  await shown(page, 'app-threat-overview').getByText('View exception').click();
  await menu(page, 'app-threat-exception-overview', 'Remove exception');
  await expect(page.getByText('The Known exploit of a web server threat exception has been removed.')).toBeVisible();
});

test('the user disables threat management', async ({ page, cloud, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/security/threat-management');
  await page.getByRole('radio', { name: 'No threat management' }).click();
  await shown(page, 'app-threat-management-page').getByRole('button', { name: 'Done' }).click();
  await expect.poll(() => cloud.model.sites.find('harbour-hotel')!.network.threatManagementMode).toBe('disabled');
  // A full page load discards what the app held in memory, so the message can't come from the page
  // just left.
  await page.goto('/site/harbour-hotel/tabs/security/threat-list');
  await expect(page.getByText('Threat management is disabled, no threats are detected.')).toBeVisible();
});

test("a user with read-only access sees blocked threats and can't change anything", async ({ page, signIn }) => {
  await signIn('viewer@demo.example', '/site/harbour-hotel/tabs/security/threat-list');
  await page.locator('app-threat-list-row-item').first().click();
  // Waiting for the content first matters: a count of 0 would also hold before the page has
  // loaded.
  await expect(shown(page, 'app-threat-overview')).toContainText('Severity');
  await expect(shown(page, 'app-threat-overview').getByRole('button', { name: 'More actions' })).toHaveCount(0);
  await page.goto('/site/harbour-hotel/security/threat-management');
  await expect(page.getByText('Threat detection and prevention (default)')).toBeVisible();
  await expect(page.getByRole('radio', { disabled: false })).toHaveCount(0);
});
