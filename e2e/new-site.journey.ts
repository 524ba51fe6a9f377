import type { Page } from '@playwright/test';
import { expect, test } from './journey';

const goOn = (page: Page, from: string) => page.locator(`#${from}-page-continue-button`).click();

test('a first site, from its name to its devices, by typed serial number', async ({ page, signIn, cloud }) => {
  const [accessPoint] = cloud.model.nearby.devices;
  await signIn('new@demo.example');
  await page.getByText('Create site', { exact: true }).click();
  await page.getByLabel('Name').fill('Corner Café');
  await expect(page.getByText('This site location is geolocated approximately.')).toBeVisible();
  await page.screenshot({ path: '/tmp/shots/n1.png' });
  await goOn(page, 'site-identification');
  await page.getByLabel('Serial number (S/N)').fill(accessPoint.serialNumber);
  await page.screenshot({ path: '/tmp/shots/n2.png' });
  await goOn(page, 'create-site-search-devices');
  await expect(page.getByText(accessPoint.serialNumber)).toBeVisible();
  await page.screenshot({ path: '/tmp/shots/n3.png' });
  await goOn(page, 'create-site-review-devices');
  await page.getByText('Primary Wi-Fi Router').click();
  await page.screenshot({ path: '/tmp/shots/n4.png' });
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('1 router')).toBeVisible();
  await page.screenshot({ path: '/tmp/shots/n5.png' });
  await goOn(page, 'summary');
  await expect(page).toHaveURL(/\/site\/[^/]+\/home/);
  await expect(page.getByText('Corner Café').first()).toBeVisible();
  await page.screenshot({ path: '/tmp/shots/n6.png' });
});
