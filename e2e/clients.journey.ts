import { back, expect, shown, test } from './journey';
import type { Page } from '@playwright/test';

const list = (page: Page) =>
  page.locator('app-client-list:visible, app-client-watchlist:visible, app-block-client-list:visible').last();
const rows = (page: Page) => list(page).getByRole('listitem');
const row = (page: Page, name: string) => rows(page).filter({ hasText: name });
const client = (page: Page) => shown(page, 'app-client-overview');

test('the user finds out why a scanner is slow', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel');
  await page.getByTestId('home-tile-clients').click();
  await expect(row(page, 'Luggage scanner').getByRole('img', { name: 'Fair' })).toBeVisible();
  expect((await rows(page).allInnerTexts()).findIndex(text => text.includes('Luggage scanner'))).toBeLessThan(8);

  await row(page, 'Luggage scanner')
    .getByRole('button', { name: /^Luggage scanner/ })
    .click();
  await expect(client(page)).toContainText(
    /Fair, Online.*Connected to.*Harbour Staff.*through device\s*Lobby.*2.4.GHz radio.*Signal quality is\s*Fair \(\d+ dB\)/s,
  );
  await client(page).getByRole('button', { name: /Lobby/ }).click();
  await expect(shown(page, 'app-device-details').getByRole('textbox')).toHaveValue('Lobby');
  await back(page);
  await client(page).getByRole('textbox', { name: 'Client name' }).fill('<b>Scanner</b>');
  await client(page).getByRole('textbox', { name: 'Client name' }).press('Enter');
  await client(page)
    .getByRole('button', { name: /Transferred/ })
    .click();
  await expect(page.locator('app-client-stats:visible')).toContainText('Session usage of <b>Scanner</b>');
  await back(page);
  await back(page);
  await expect(row(page, '<b>Scanner</b>')).toBeVisible();
});

test('the user adds a client to the watchlist, blocks it and unblocks it', async ({ page, cloud, signIn }) => {
  cloud.model.sites.find('harbour-hotel')!.network.client('harbour-hotel-client-luggage-scanner')!.name =
    '<b>Scanner</b>';
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/clients/client-list');
  await row(page, '<b>Scanner</b>').getByRole('button', { name: 'Add to watchlist' }).click();
  await expect(page.locator('ion-toast')).toContainText('<b>Scanner</b> is being added to watchlist');
  await row(page, '<b>Scanner</b>').getByRole('button', { name: 'Block: <b>Scanner</b>' }).click();
  await page.locator('app-navigation-tabs [role=tab]:visible').nth(1).click();
  await expect(row(page, '<b>Scanner</b>')).toContainText('is being disconnected...');
  await expect(row(page, '<b>Scanner</b>').getByRole('button', { name: 'Remove from watchlist' })).toBeEnabled();
  await page.locator('app-navigation-tabs [role=tab]:visible').nth(2).click();
  await row(page, '<b>Scanner</b>')
    .getByRole('button', { name: /^<b>Scanner/ })
    .click();
  await expect(page.getByRole('dialog', { name: 'Allow client <b>Scanner</b>?' })).toBeVisible();
  await page.locator('ion-popover').getByRole('button', { name: 'Allow' }).click();
  await expect(list(page)).toContainText('No blocked clients.');
  await page.locator('app-navigation-tabs [role=tab]:visible').nth(1).click();
  await row(page, '<b>Scanner</b>').getByRole('button', { name: 'Remove from watchlist' }).click();
  await expect(row(page, '<b>Scanner</b>')).toHaveCount(0);
});

test('the user restarts a phone by power cycling its port', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/clients/client-list');
  await rows(page).first().waitFor();
  // scroll first, because the list renders only the visible rows and a few next to them
  await list(page)
    .locator('[role=list]')
    .evaluate(element => element.scrollTo({ top: 1200 }));
  await row(page, 'Phone reception')
    .getByRole('button', { name: /^Phone reception/ })
    .click();
  await expect(client(page)).toContainText(/through device\s*Reception switch\s*on\s*Port \d/);
  await client(page)
    .getByRole('button', { name: /Reception switch/ })
    .click();
  await back(page);
  await client(page).getByRole('button', { name: 'More actions' }).click();
  await page.locator('ion-popover').getByText('Power Cycle').click();
  await expect(row(page, 'Phone reception')).toContainText('is being power cycled...');
});

test('the list and an open client stay usable while clients connect and disconnect', async ({
  page,
  cloud,
  signIn,
}) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/clients/client-list');
  await rows(page).first().waitFor();
  const view = list(page).locator('[role=list]');
  await view.evaluate(element => element.scrollTo({ top: 700 }));
  const uppermost = () =>
    view.evaluate(
      element =>
        document
          .elementFromPoint(200, element.getBoundingClientRect().top + 8)
          ?.closest('[role=listitem]')
          ?.querySelector('.name')?.textContent,
    );
  const name = await uppermost();
  const count = list(page).locator('[role=tab]').first();
  const before = await count.innerText();
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const worse = network.clients.find(({ name }) => name === 'Harbour master')!;
  for (let number = 1; number <= 5; number++)
    network.clients.push({ ...worse, id: `${worse.id}-${number}`, name: `Boat ${number}` });
  await page.waitForResponse(response => response.url().endsWith('/clientSummary'));
  await expect(count).not.toContainText(before);
  await page.waitForTimeout(300);
  expect(await uppermost()).toBe(name);
});

test('returning to a client that has left the site displays a message', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/404/);
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/clients/client-list');
  await row(page, 'Luggage scanner')
    .getByRole('button', { name: /^Luggage scanner/ })
    .click();
  await client(page).getByRole('button', { name: /Lobby/ }).click();
  await expect(shown(page, 'app-device-details').getByRole('textbox')).toHaveValue('Lobby');
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  network.clients = network.clients.filter(({ name }) => name !== 'Luggage scanner');
  await back(page);
  await expect(page.locator('app-error:visible')).toContainText('The client is no longer connected to the network');
});

test('a user with read-only access sees the clients and their traffic', async ({ page, signIn }) => {
  await signIn('viewer@demo.example', '/site/harbour-hotel/tabs/clients/client-list');
  await expect(row(page, 'Luggage scanner').getByRole('button')).toHaveCount(1);
  await row(page, 'File server').getByRole('button').click();
  await expect(client(page).getByRole('textbox', { name: 'Client name' })).toHaveAttribute('readonly');
  await expect(client(page).locator('app-client-connection')).toHaveCount(2);
  await expect(client(page).getByRole('button', { name: 'More actions' })).toHaveCount(0);
});
