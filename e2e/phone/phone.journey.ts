import { nearbyDevices } from '../../cloud/demo/nearby';
import { DEMONSTRATION_PASSWORD } from '../../cloud/model/demonstration';
import { AnnouncedState } from '../../cloud/model/nearby';
import { setUnplugged } from '../../cloud/model/network/changes';
import { WhiteLabellingEnum } from '../../common/backend/white-labelling-enum';
import { ApiDeviceModel } from '../../common/wire/devices';
import { shown } from '../journey';
import { expect, test } from './phone';
import type { Page } from '@playwright/test';

const OWNER = 'owner@demo.example';
const EDITOR = '/site/harbour-hotel/network/network-wireless-overview/captive-portal-editor';
const PICTURE = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30" fill="teal"/></svg>')}`;

async function typeCredentials(page: Page) {
  await page.getByLabel('Email', { exact: true }).fill(OWNER);
  await page.getByLabel('Password', { exact: true }).fill(DEMONSTRATION_PASSWORD);
  await shown(page, 'app-login').getByRole('button', { name: 'Sign in', exact: true }).click();
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
}

async function openBackground(page: Page) {
  // wait for the permissions, because the preview is read-only until they have loaded
  await expect(page.locator('.portal:not(.readonly)')).toBeVisible();
  await page.getByRole('button', { name: 'Background' }).click({ position: { x: 4, y: 4 } });
  return shown(page, 'app-captive-portal-edit-background').getByRole('button', { name: 'Logo / Image' });
}

for (const system of ['android', 'ios'] as const)
  test.describe(`On ${system}`, () => {
    test.use({ system });

    test('each sign-in registers the current push token of the phone with the server', async ({ page, phone }) => {
      const tokens: string[] = [];
      page.on('request', request => {
        if (request.url().endsWith('/api/mobileDevice'))
          tokens.push((request.postDataJSON() as { fcmRegistrationToken: string }).fcmRegistrationToken);
      });
      await page.goto('/');
      await page.getByRole('button', { name: 'Sign in' }).click();
      await expect.poll(() => phone.barStyle).toBe('DARK');
      await typeCredentials(page);
      // after the sign-in, the hidden browser is closed on Android, and shows an empty page on iOS
      await expect.poll(() => phone.hiddenBrowser ?? 'about:blank').toBe('about:blank');
      await expect.poll(() => phone.barStyle).toBe('LIGHT');
      await expect.poll(() => tokens.length).toBe(1);

      await page.getByRole('button', { name: 'More actions' }).click();
      await page.getByText('Sign out').click();
      await expect(page.getByLabel('Password', { exact: true })).toHaveValue('');
      await typeCredentials(page);
      await expect.poll(() => tokens.length).toBe(2);
      expect(tokens).toEqual(system === 'android' ? ['token-1', 'token-2'] : ['fcm-token-1', 'fcm-token-1']);
    });

    test('tapping a notification opens its site, whether the application is open or closed', async ({
      page,
      phone,
      signIn,
    }) => {
      await signIn(OWNER);
      await expect.poll(() => phone.pushToken).toBeDefined();
      await phone.receive({ site_id: 'harbour-hotel', title: 'Access point offline', body: 'Lobby' });
      await expect
        .poll(() => phone.notifications.map(({ title, body }) => [title, body]))
        .toEqual([['Access point offline', 'Lobby']]);
      if (system === 'android') await page.locator('app-notification-toast').click();
      else await phone.tapNotification(phone.notifications[0]);
      await expect(page).toHaveURL('/site/harbour-hotel/alerts-list');
      expect(phone.opened).toEqual([]);

      await phone.end();
      await phone.tapPush({ site_id: 'market-street' });
      await page.goto('/');
      await expect(page).toHaveURL('/site/market-street/alerts-list');
    });

    test('a new version is announced when the user returns to the application, with a link to the store', async ({
      phone,
      signIn,
    }) => {
      phone.storeVersion = '3.2.1';
      await signIn(OWNER);
      await expect.poll(() => phone.pushToken).toBeDefined();
      phone.storeVersion = '3.3.0';
      await phone.leave();
      await phone.comeBack();
      await expect
        .poll(() => phone.notifications.map(({ title }) => title))
        .toEqual(['New mobile application version available']);
      await phone.tapNotification(phone.notifications[0]);
      await expect
        .poll(() => phone.opened)
        .toEqual([
          system === 'android'
            ? 'market://details?id=example.vantrel.mobile'
            : WhiteLabellingEnum.VANTREL.getAppStoreIosUrl(),
        ]);
    });

    test('the search for devices explains its permissions before the phone asks for them, and continues once Bluetooth is on', async ({
      page,
      phone,
      signIn,
      cloud,
    }) => {
      phone.nearby = nearbyDevices(cloud.model).flatMap(({ announcement }) => announcement ?? []);
      phone.isLocationOn = false;
      await signIn('new@demo.example', '/create-site');
      await page.getByLabel('Name').fill('Boat shed');
      await expect(page.getByText('This site location is geolocated approximately.')).toBeVisible();
      await page.locator('#site-identification-page-continue-button').click();
      await page.locator('#create-site-search-devices-page-automatic-search').click();
      if (system === 'android') {
        await expect(page.getByText('Turn on location services')).toBeVisible();
        expect(phone.asked).toEqual(['notifications']);
        await page.locator('#enable-location-page-next-button').click();
        await expect.poll(() => phone.opened).toEqual(['location settings']);
        phone.isLocationOn = true;
        await phone.comeBack();
      }
      await expect(page.getByText('Turn on Bluetooth')).toBeVisible();
      expect(phone.asked).not.toContain('bluetooth');
      await page.locator('#enable-bluetooth-page-next-button').click();
      await expect(shown(page, 'app-review-devices-page').getByText('VG4')).toBeVisible();
    });

    test('without a connection the application still starts quickly, and loads its data when the connection is back', async ({
      page,
      phone,
      signIn,
      expectProblem,
    }) => {
      expectProblem(/HTTP 0|ERR_|network connection|Failed to re|Timeout/);
      phone.isNetworkSilent = true;
      await signIn(OWNER);
      await expect(page.locator('app-site-list')).toBeVisible({ timeout: 15_000 });
      await expect.poll(() => phone.isSplashShown).toBe(false);
      await phone.changeConnection(false);
      phone.isNetworkSilent = false;
      await phone.changeConnection(true);
      await expect(page.getByText('Harbour Hotel')).toBeVisible();
    });

    test("the phone asks for a picture in the user's language, and errors are explained", async ({
      page,
      phone,
      signIn,
      expectProblem,
    }) => {
      expectProblem(/Unable to process image/);
      await signIn(OWNER, EDITOR);
      const logo = await openBackground(page);
      phone.picture = new Error('Unable to process image');
      await logo.click();
      await expect(page.getByText("The picture can't be used.")).toBeVisible();
      phone.picture = new Error('User denied access to camera');
      await logo.click();
      await expect(page.getByText('Allow camera access')).toBeVisible();
      expect(phone.questions[0]).toEqual(['Logo / Image', 'From Photos', 'Take Picture', 'Cancel']);
    });
  });

for (const purpose of ['for a new site', 'to replace a router'])
  test(`a Bluetooth search ${purpose} continues until the new device has started, whatever else is nearby`, async ({
    page,
    phone,
    signIn,
    cloud,
  }) => {
    const { nearby, sites } = cloud.model;
    const watch = { id: 'a0:b1:c2:00:00:01', name: '', rssi: -40 };
    const neighbour = { ...watch, id: sites.find('market-street')!.network.devices[0].bleMacAddress };
    const router = nearby.devices.find(({ model }) => model === ApiDeviceModel.VG4)!;
    const advertise = (state: AnnouncedState) => {
      nearby.states.set(router, state);
      const { announcement } = nearbyDevices(cloud.model).find(({ model }) => model === router.model)!;
      phone.nearby = [watch, neighbour, announcement!];
    };
    advertise(AnnouncedState.Booting);
    if (purpose === 'for a new site') {
      await signIn('new@demo.example', '/create-site');
      await page.getByLabel('Name').fill('Boat shed');
      await expect(page.getByText('This site location is geolocated approximately.')).toBeVisible();
      await page.locator('#site-identification-page-continue-button').click();
      await page.locator('#create-site-search-devices-page-automatic-search').click();
    } else {
      const site = sites.find('harbour-hotel')!;
      const { gateway } = site.network;
      setUnplugged(site, gateway!, true);
      await signIn(OWNER, `/site/harbour-hotel/inventory/replace-gateway/${gateway!.id}`);
      await page.locator('#replace-gateway-continue-button').click();
      await page.locator('#add-new-devices-page-automatic-search').click();
    }
    await page.locator('#enable-location-page-next-button').click();
    await page.locator('#enable-bluetooth-page-next-button').click();
    await page.waitForRequest(request => !!request.postData()?.includes(watch.id));
    advertise(AnnouncedState.ConnectedToCloud);
    await expect(page.locator('app-detected-device-item').getByText(ApiDeviceModel.VG4)).toBeVisible();
  });

test('the back button of an Android phone goes back through the pages, then closes the application', async ({
  page,
  phone,
}) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Help' }).click();
  await expect(page).toHaveURL(/help/);
  await expect.poll(() => phone.isSplashShown).toBe(false);
  await phone.pressBack();
  await expect(page).toHaveURL(/welcome/);
  await expect(page.locator('app-welcome')).toBeVisible();
  // wait for the end of the transition: until then, the back button applies to the page that is closing
  await expect(page.locator('ion-router-outlet > .ion-page')).toHaveCount(1);
  expect(phone.opened).toEqual([]);
  await phone.pressBack();
  await expect.poll(() => phone.opened).toEqual(['home screen']);
});

test('a network that Android could not validate counts as a connection', async ({ page, phone, signIn }) => {
  phone.isNetworkValidated = false;
  await signIn(OWNER);
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
  // the phone registers for notifications after the check of the connection
  await expect.poll(() => phone.pushToken).toBeDefined();
  await expect(page.getByText('appears to be offline')).toBeHidden();
});

test('a picture that was taken while Android had closed the application is used the next time the user chooses one', async ({
  page,
  phone,
  signIn,
}) => {
  await phone.sendEvent(
    'App.appRestoredResult',
    { pluginId: 'Camera', methodName: 'getPhoto', success: true, data: { dataUrl: PICTURE } },
    true,
  );
  await signIn(OWNER, EDITOR);
  const logo = await openBackground(page);
  const former = await logo.locator('img').getAttribute('src');
  await logo.click();
  await expect(logo.locator('img')).not.toHaveAttribute('src', former!);
  expect(phone.questions).toEqual([]);
});

test.describe(() => {
  test.use({ system: 'ios' });

  test('an encrypted backup that is restored on another iPhone contains no sign-in', async ({
    page,
    phone,
    signIn,
  }) => {
    await signIn(OWNER);
    await expect(page.getByText('Harbour Hotel')).toBeVisible();
    await phone.moveToOtherPhone();
    await page.goto('/');
    await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
  });

  test('an iPhone without an e-mail account displays an error instead of waiting for the e-mail form', async ({
    page,
    phone,
    expectProblem,
  }) => {
    expectProblem(/no e-mail account/);
    phone.hasEmailAccount = false;
    await page.goto('/debug-and-support');
    await page.getByLabel('Recipient').fill('support@vantrel.example');
    await page.getByLabel('Subject').fill('Slow');
    await page.getByRole('button', { name: 'Send' }).click();
    await expect(page.getByText('This phone has no e-mail account')).toBeVisible();
  });
});
