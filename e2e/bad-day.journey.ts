import type { Page } from '@playwright/test';
import { nowInSeconds } from '../cloud/model/alerts';
import { skipToUpdate } from '../cloud/model/maintenance';
import { setUnplugged, setWanUnplugged } from '../cloud/model/network/changes';
import { back, expect, shown, test } from './journey';

const tap = (page: Page, on: string, text: string) =>
  shown(page, `app-${on}`).getByText(text, { exact: true }).last().click();

test('a bad day: the user finds, understands and solves problems, and the software is updated at night', async ({
  page,
  cloud,
  signIn,
}) => {
  test.slow();
  const site = cloud.model.sites.find('harbour-hotel')!;
  const { network, maintenance } = site;
  const [fibre, cable] = network.wans;
  const bar = network.device('harbour-hotel-bar-switch')!;
  setWanUnplugged(site, cable, false);
  await signIn('owner@demo.example');
  await shown(page, 'app-site-list').getByText('Harbour Hotel').click();
  const home = shown(page, 'app-home');

  await test.step('a link to the internet fails, and the other one takes over', async () => {
    await expect(home.getByTestId('home-tile-wan')).toContainText('2/2');
    setWanUnplugged(site, fibre, true);
    await home.getByRole('button', { name: /alerts/i }).click();
    await tap(page, 'alerts-list', 'Fibre is offline');
    const alert = shown(page, 'app-alert-details-page');
    await expect(alert.getByText(/traffic uses that one in the meantime/).first()).toBeVisible();
    await alert.getByText('Fibre', { exact: true }).first().click();
    await expect(shown(page, 'app-wan-details').getByText('Offline')).toBeVisible();
    setWanUnplugged(site, fibre, false);
    await expect(shown(page, 'app-wan-details').getByText('Online')).toBeVisible();
    for (const left of ['wan-details', 'alert-details-page', 'alerts-list']) {
      await back(page);
      await expect(page.locator(`app-${left}:visible`)).toHaveCount(0);
    }
  });

  await test.step('the music in the bar stutters: the access point next to it hangs on a dead switch', async () => {
    setUnplugged(site, bar, true);
    await tap(page, 'home', 'Connected Clients');
    await tap(page, 'client-list', 'Bar loudspeaker');
    await expect(shown(page, 'app-client-overview').getByText(/^Poor \(\d+ dB\)$/)).toBeVisible();
    await back(page);
    await page.getByRole('tab', { name: 'Devices' }).click();
    const down = shown(page, 'app-device-list').locator('.is-down');
    await expect(down.filter({ hasText: 'Restaurant' })).toBeVisible();
    await down.filter({ hasText: 'Bar switch' }).click();
    await expect(shown(page, 'app-device-details').getByText('This device is offline')).toBeVisible();
  });

  await test.step('the switch is replaced, and all that hung on it is back', async () => {
    await shown(page, 'app-device-details').getByRole('button', { name: 'More actions' }).click();
    await page.getByText('Replace device').click();
    await shown(page, 'app-replace-device').getByRole('button', { name: 'Search' }).click();
    await tap(page, 'replace-add-new-device', 'Wendor 24P');
    await tap(page, 'replace-add-new-device', 'Replace');
    await page.getByRole('button', { name: 'Finish' }).click();
    const devices = shown(page, 'app-device-list');
    await expect(devices.getByText('Bar switch')).toBeVisible();
    await expect(devices.locator('.is-down')).toHaveText(/Car park/);
    await page.getByRole('tab', { name: 'Clients' }).click();
    await tap(page, 'client-list', 'Bar loudspeaker');
    await expect(shown(page, 'app-client-overview').getByText(/^Good \(\d+ dB\)$/)).toBeVisible();
    await back(page);
  });

  await test.step('a camera has no picture: its switch has no power left for it, until a lamp gives up its own', async () => {
    await page.getByRole('tab', { name: 'Devices' }).click();
    await tap(page, 'device-list', 'Kitchen switch');
    const kitchen = shown(page, 'app-device-details');
    const choosePort = (number: number) =>
      kitchen
        .getByRole('button', { name: new RegExp(`^Port ${number},?`) })
        .first()
        .click();
    await expect(kitchen.getByText('This device has reached maximum capacity')).toBeVisible();
    await choosePort(3);
    await expect(kitchen.getByText('PoE denied')).toBeVisible();
    await choosePort(4);
    await kitchen.getByText('Port details').click();
    await shown(page, 'app-port-details').getByRole('switch', { name: 'Enable port' }).click();
    await page.getByRole('button', { name: 'Done' }).last().click();
    await expect(kitchen.getByText('This device has reached maximum capacity')).toBeHidden();
    await expect(kitchen.getByRole('button', { name: /^Port 3, .*[\d.]+ W \// }).first()).toBeVisible();
    await back(page);
    await expect(kitchen).toBeHidden();
    await back(page);
  });

  await test.step('the software is renewed at night, while everybody sleeps', async () => {
    await shown(page, 'app-home').getByRole('button', { name: 'Menu' }).click();
    await page.getByText('Site management').last().click();
    await tap(page, 'administration', 'Software update');
    const update = shown(page, 'app-software-update');
    await update.getByRole('button', { name: 'Reschedule update' }).click();
    await page.locator('ion-picker-column-option').filter({ hasText: /\d/ }).first().click();
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(update.getByText(/3:00 AM/).first()).toBeVisible();
    skipToUpdate(site, nowInSeconds());
    await expect(update.getByText('New software is being installed')).toBeVisible();
    maintenance.startedTime! -= 60;
    await expect(update.getByText('device offline pending update')).toBeVisible();
    await expect(update.getByText('A new software version is available')).toBeHidden();
  });
});
