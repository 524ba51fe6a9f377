import { expect, shown, test } from './journey';
import type { Page } from '@playwright/test';

const application = (page: Page) => shown(page, 'app-application-details');
const blockedOn = (
  network: { wired: { id: string }[]; wireless: { id: string }[]; isBlockedOn(id: string, category: never): boolean },
  category: string,
) => [...network.wired, ...network.wireless].filter(({ id }) => network.isBlockedOn(id, category as never)).length;

test('the user blocks streaming on one network and allows it again', async ({ page, cloud, signIn }) => {
  const { network } = cloud.model.sites.find('kessler-dental')!;
  const before = blockedOn(network, 'streaming');
  await signIn('owner@demo.example', '/site/kessler-dental/tabs/applications');
  await page.locator('#application-list-item-streaming').click();
  const allowed = application(page).getByRole('switch', { checked: true }).first();
  const name = (await allowed.getAttribute('aria-label')) ?? (await allowed.innerText());
  await allowed.click();
  await expect.poll(() => blockedOn(network, 'streaming')).toBe(before + 1);
  await expect(application(page)).toContainText('Blocked');
  expect(name).toBeDefined();
  await application(page).getByRole('switch', { checked: false }).first().click();
  await expect.poll(() => blockedOn(network, 'streaming')).toBeLessThanOrEqual(before);
});

test('the user sees which clients stream the most, and which policy controls it', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/applications');
  await page.locator('#application-list-item-streaming').click();
  await expect(application(page)).toContainText(/Controlled by/);
  await expect(application(page).locator('app-basic-bar-chart').first()).toBeVisible();
  await expect(
    application(page).locator('app-client-usage-list button').first(),
    'not only with the next reading',
  ).toBeVisible({ timeout: 5_000 });
});

test('a URL of an unknown entity opens the list instead', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/applications/application-details/unheard-of');
  await expect(shown(page, 'app-applications').locator('#application-list-item-streaming')).toBeVisible();
  // this URL should contain the id of a network: without the id, the list of networks opens
  await page.goto(
    '/site/harbour-hotel/network/network-wired-overview/wired-network-ip-assignment/wired-network-add-ip-reservation',
  );
  await expect(shown(page, 'app-networks-list').getByText('Harbour Staff')).toBeVisible();
});
