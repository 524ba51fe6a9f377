import { expect, test } from './journey';
import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';

const texts: Record<string, { title: string; sections: { title: string; text: string[] }[] }> = JSON.parse(
  readFileSync('assets/i18n/help/en.json', 'utf8'),
);

const open = (page: Page, screen: string) => page.locator(`app-${screen} [aria-expanded=true]`);

test('every help page opens with its first section', async ({ page }) => {
  await page.goto('/help/help-and-support');
  await expect(page.getByText('Contact support')).toBeVisible();
  for (const [name, textKey = name] of [
    ['help-welcome'],
    ['help-login'],
    ['help-create-account'],
    ['help-registration-failed'],
    ['help-getting-ready'],
    ['help-create-network'],
    ['help-location'],
    ['help-app-permissions'],
    ['help-bluetooth'],
    ['help-add-devices-manual', 'help-add-devices-manual-camera'],
    ['help-add-devices-camera', 'help-add-devices-manual-camera'],
    ['help-topology', 'help-getting-started'],
    ['help-troubleshooting', 'help-getting-started'],
    ['help-lights'],
    ['help-power-options'],
  ]) {
    await page.evaluate(address => window.navigateToRouteUrl!(address), `/help/${name}`);
    const screen = page.locator(`app-${name}`);
    await expect(screen.getByRole('heading', { name: texts[textKey].title })).toBeVisible();
    await expect(open(page, name)).toHaveText(texts[textKey].sections[0].title);
    await expect(screen.getByText('{{')).toHaveCount(0);
    for (const picture of await screen.locator('img').all())
      await expect(picture).not.toHaveJSProperty('naturalWidth', 0);
  }
});

test('links open the right help page and section', async ({ page }) => {
  await page.goto('/login');
  await page.getByRole('button', { name: 'Help' }).click();
  await expect(open(page, 'help-login')).toHaveText('What credentials do I use to sign in?');

  await page.goto('/help/help-lights');
  await page.getByRole('button', { name: 'Troubleshoot' }).click();
  await page.locator('app-help-troubleshooting').getByRole('link', { name: 'set up PPPoE' }).click();
  const topology = page.locator('app-help-topology');
  await expect(open(page, 'help-topology')).toHaveText('How to setup PPPoE?');
  await topology.getByText('How to connect a Vantrel access point?').click();
  await topology.getByRole('link', { name: 'set up PPPoE' }).click();
  await expect(open(page, 'help-topology')).toHaveText('How to setup PPPoE?');
  await expect(page).toHaveURL('/help/help-topology');
});

test('the help explains only the problems of the discovered devices', async ({ page }) => {
  await page.goto('/help/help-add-devices-auto-discovery');
  await expect(page.getByRole('heading', { name: 'Add new devices' })).toBeVisible();
  await expect(open(page, 'help-add-devices-auto-discovery')).toHaveCount(0);
  await page.evaluate(() => history.replaceState({ ids: ['noIpAddress'] }, ''));
  await page.reload();
  await expect(page.locator('app-collapsible-help button')).toHaveText(['Some devices could not get an IP address']);
  await page.getByRole('link', { name: 'light of the device' }).click();
  await expect(page.locator('app-help-lights')).toBeVisible();
});
