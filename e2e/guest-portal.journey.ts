import { back, expect, shown, test } from './journey';
import type { Locator, Page } from '@playwright/test';

const HOTEL = '/site/harbour-hotel';
const EDITOR = 'network/network-wireless-overview/captive-portal-editor';
const portal = (page: Page) => shown(page, 'app-captive-portal-editor-radius-profile');

/** Opens the page that edits a part of the portal. Until the permissions have loaded, the preview is read-only. */
const openPart = async (page: Page, part: string) => {
  await expect(portal(page).locator('.portal:not(.readonly)')).toBeVisible({ timeout: 30_000 });
  await portal(page).getByTestId(part).click();
};

/** Returns a list to which the id of a site is added each time its portal settings are saved. */
function recordSaves(page: Page) {
  const saves: string[] = [];
  page.on('request', request => {
    const [, site] = /sites\/([^/]+)\/guestPortalSettings$/.exec(request.url()) ?? [];
    if (site && request.method() === 'PUT') saves.push(site);
  });
  return saves;
}

/** Scrolls down with a finger that touches the element first. */
async function scrollFrom(page: Page, element: Locator) {
  const { x, y, width, height } = (await element.boundingBox())!;
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove', distance: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [{ x: x + width / 4, y: y + height / 2 - distance }],
    });
  await touch('touchStart', 0);
  for (const distance of [20, 40, 60]) await touch('touchMove', distance);
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('the guest portal is edited in its preview, and saved once when the user leaves the editor', async ({
  page,
  cloud,
  signIn,
}) => {
  const { guestPortal } = cloud.model.sites.find('harbour-hotel')!.network;
  const welcomePage = () => guestPortal.internalAckPageSettings!;
  cloud.phone.change({ platform: 'android' });
  const saves = recordSaves(page);
  await signIn('owner@demo.example', `${HOTEL}/${EDITOR}`);
  await openPart(page, 'welcome-message');
  const welcome = shown(page, 'app-captive-portal-edit-welcome-message');
  const formerColor = welcomePage()['welcomeMsgFontColor'];
  for (const name of ['Font color', 'Hue']) await scrollFrom(page, welcome.getByRole('slider', { name }));
  const text = welcome.getByRole('textbox', { name: 'Text' });
  await text.fill('');
  await expect(page.getByTestId('header-close-button').last()).toBeVisible();
  await text.fill('<b>Ahoy</b>');
  await back(page);
  await expect(portal(page).getByText('<b>Ahoy</b>')).toBeVisible();

  await portal(page)
    .getByRole('button', { name: 'Background' })
    .click({ position: { x: 4, y: 4 } });
  const logo = shown(page, 'app-captive-portal-edit-background').getByRole('button', { name: 'Logo / Image' });
  const former = welcomePage()['logoImageFile'];
  const choose = async (...choices: string[]) => {
    await logo.click();
    for (const choice of choices) await page.getByRole('button', { name: choice, exact: true }).click();
  };
  await choose('Take Picture', "Don't allow");
  await expect(page.getByText('Allow camera access')).toBeVisible();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await choose('From Photos', 'Allow', 'A broken file');
  await expect(page.getByText("The picture can't be used.")).toBeVisible();
  await expect(logo.locator('img')).toHaveAttribute('src', String(former));
  await choose('From Photos', 'A photo of 4000 × 3000');
  await expect(logo.locator('img')).toHaveAttribute('src', /^data:image\/jpeg;base64,/);
  expect(
    await logo.locator('img').evaluate((picture: HTMLImageElement) => [picture.naturalWidth, picture.naturalHeight]),
  ).toEqual([160, 120]);
  cloud.phone.emit({ kind: 'backButton' });
  await expect(portal(page).getByTestId('terms')).toBeVisible();
  expect(saves).toEqual([]);

  await back(page);
  await expect.poll(() => welcomePage()['welcomeMsgText']).toBe('<b>Ahoy</b>');
  expect(welcomePage()['welcomeMsgFontColor'], 'scrolling picks no colour').toBe(formerColor);
  expect(String(welcomePage()['logoImageFile'])).toMatch(/^data:image\/jpeg/);
  await expect.poll(() => saves).toEqual(['harbour-hotel']);
});

test("changes that couldn't be saved are still there when the user opens the editor again", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500|[Ff]ailed/);
  const { guestPortal } = cloud.model.sites.find('harbour-hotel')!.network;
  await signIn('owner@demo.example', `${HOTEL}/${EDITOR}`);
  await openPart(page, 'welcome-message');
  await shown(page, 'app-captive-portal-edit-welcome-message').getByRole('textbox', { name: 'Text' }).fill('Ahoy');
  await back(page);
  await expect(portal(page).getByText('Ahoy')).toBeVisible();
  cloud.faults.list = [{ path: 'guestPortalSettings', method: 'PUT', kind: 'failing' }];
  await back(page);
  await expect(page.getByText("The changes to Guest Portal weren't saved.")).toBeVisible();
  cloud.faults.list = [];
  await page.goBack();
  await expect(portal(page).getByText('Ahoy')).toBeVisible();
  await back(page);
  await expect.poll(() => guestPortal.internalAckPageSettings!['welcomeMsgText']).toBe('Ahoy');
});

test('an external portal gets a RADIUS profile, and switching its type back and forth loses no settings', async ({
  page,
  cloud,
  signIn,
}) => {
  const { guestPortal } = cloud.model.sites.find('harbour-hotel')!.network;
  const saves = recordSaves(page);
  await signIn('owner@demo.example', `${HOTEL}/${EDITOR}`);
  const choosePortal = async (from: string, to: string) => {
    await portal(page).getByRole('button', { name: from }).click();
    await page.locator('ion-modal').getByText(to, { exact: true }).click();
  };
  await choosePortal('Internal', 'External');
  await expect(page.getByTestId('header-close-button').last(), 'a profile is missing').toBeVisible();
  await portal(page).getByText('RADIUS Profile').click();
  await page.locator('ion-modal').getByText('Hotel accounts').click();
  await portal(page).getByRole('textbox', { name: 'Server URL' }).fill('https://guests.hotel.example/in');
  await portal(page).getByRole('switch', { name: 'LinkedIn' }).click();
  const domain = portal(page).getByRole('textbox', { name: 'New domain name' });
  await domain.fill('careers.example');
  await expect(portal(page).getByText('This domain is already allowed.')).toBeVisible();
  await domain.fill('pay.example');
  await domain.press('Enter');
  await expect(domain).toHaveValue('');
  await choosePortal('External', 'Internal');
  await choosePortal('Internal', 'External');
  await expect(portal(page).getByRole('textbox', { name: 'Server URL' })).toHaveValue(
    'https://guests.hotel.example/in',
  );
  await back(page);
  await expect
    .poll(() => guestPortal)
    .toMatchObject({
      guestPortalType: 'external',
      externalPageSettings: {
        serverHost: 'guests.hotel.example',
        serverUrlPath: '/in',
        whitelistedDomains: ['pay.example'],
        socialLogins: ['linkedin'],
        radiusProfileId: 'hotel-accounts',
      },
      internalAckPageSettings: { welcomeMsgText: 'Welcome' },
    });
  await expect.poll(() => saves).toEqual(['harbour-hotel']);
});

test('a wrong number for a RADIUS server stays visible, and the user can correct it', async ({
  page,
  cloud,
  signIn,
}) => {
  const { guestPortal } = cloud.model.sites.find('market-street')!.network;
  await signIn('owner@demo.example', `/site/market-street/${EDITOR}`);
  const editor = shown(page, 'app-captive-portal-editor');
  const field = (name: string) => editor.getByRole('textbox', { name });
  await editor.getByRole('button', { name: 'Internal' }).click();
  await page.locator('ion-modal').getByText('External', { exact: true }).click();
  await field('Server URL').fill('https://guests.market.example/');
  await field('Server IP address').fill('10.21.1.9');
  await field('Shared secret').fill('two words');
  await editor.getByRole('button', { name: 'More RADIUS parameters' }).click();
  await field('Server timeout').fill('99');
  await editor.getByRole('radio', { name: 'Guest Portal Acknowledgment' }).click();
  await editor.getByRole('radio', { name: 'Guest Authentication' }).click();
  await expect(editor.getByText('Must be between 1 and 30.')).toBeVisible();
  await field('Server timeout').fill('9');
  await back(page);
  await expect
    .poll(() => guestPortal.externalPageSettings?.radiusServerPrimary)
    .toMatchObject({ serverHost: '10.21.1.9', timeout: 9 });
});

test('changes are saved to the right site, even if the user goes directly to another one', async ({
  page,
  cloud,
  signIn,
}) => {
  const saves = recordSaves(page);
  cloud.phone.change({ platform: 'android' });
  await signIn('owner@demo.example', `${HOTEL}/${EDITOR}`);
  await openPart(page, 'accept-button');
  await shown(page, 'app-captive-portal-edit-accept-button').getByRole('textbox', { name: 'Text' }).fill('Come in');
  cloud.phone.emit({
    kind: 'push',
    push: { title: 'Alert', body: '', data: { site_id: 'market-street' }, isTapped: true },
  });
  await expect(page).toHaveURL(/market-street/);
  await expect
    .poll(() => cloud.model.sites.find('harbour-hotel')!.network.guestPortal.internalAckPageSettings!['acceptBtnText'])
    .toBe('Come in');
  await expect.poll(() => saves).toEqual(['harbour-hotel']);
});

test("a user with read-only access can't change anything", async ({ page, signIn }) => {
  const saves = recordSaves(page);
  await signIn('viewer@demo.example', `${HOTEL}/${EDITOR}`);
  await portal(page).getByTestId('terms').click();
  await expect(page).toHaveURL(/captive-portal-editor$/);
  await back(page);
  await expect(page).not.toHaveURL(/captive-portal-editor/);
  expect(saves).toEqual([]);
});
