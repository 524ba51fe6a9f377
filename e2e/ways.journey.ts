import type { Page } from '@playwright/test';
import { dissolveStack } from '../cloud/model/network/changes';
import { back, expect, shown, test } from './journey';

const HOTEL = '/site/harbour-hotel';
const OWNER = 'owner@demo.example';
const VIEWER = 'viewer@demo.example';

for (const [who, address, instead] of [
  [VIEWER, `${HOTEL}/policies/policy-create`, /policy-list$/],
  [VIEWER, `${HOTEL}/policies/policy-create-conversation`, /policy-list$/],
  [VIEWER, `${HOTEL}/policies/schedules/schedule-create`, /schedule-list$/],
  [VIEWER, `${HOTEL}/inventory/replace-gateway/harbour-hotel-gateway`, /device-list$/],
  [VIEWER, `${HOTEL}/inventory/device-details/harbour-hotel-kitchen-switch/create-stack`, /device-list$/],
  [VIEWER, `${HOTEL}/network/wan/create`, /network\/wan\/list$/],
  [VIEWER, `${HOTEL}/network/network-wireless-overview`, /network-list$/],
  [
    VIEWER,
    `${HOTEL}/network/network-wired-overview/harbour-hotel-lan-guests/wired-network-ip-assignment/wired-network-add-ip-reservation`,
    /network-list$/,
  ],
  [OWNER, `${HOTEL}/administration/administration-add-account`, /administration$/],
  [OWNER, '/domain-list/harbour-group/site-connections/add-site-connection', /site-connections\/overview$/],
] as const) {
  test(`a link to an unavailable page opens the page above it: ${who.split('@')[0]}, ${address.split('/').at(-1)}`, async ({
    page,
    cloud,
    signIn,
  }) => {
    const site = cloud.model.sites.find('harbour-hotel')!;
    while (site.members.length < 5)
      site.members.push({ ...site.members[0], email: `colleague-${site.members.length}@demo.example` });
    const { connections } = cloud.model.domains.ofSite(site)!;
    for (const siteId of ['market-street', 'northside-works']) connections.push({ siteId, since: 0 });
    await signIn(who, address);
    await expect(page).toHaveURL(instead);
  });
}

for (const [entry, screen] of [
  ['Create site', 'app-site-identification'],
  ['Clone site', 'app-clone-site-list'],
  ['Create domain', 'app-create-domain-identification'],
] as const) {
  test(`the pages that open from the domain list return to it: ${entry}`, async ({ page, signIn }) => {
    await signIn(OWNER, '/domain-list');
    await shown(page, 'app-domain-list').getByRole('button', { name: 'More actions' }).click();
    await page.locator('ion-popover').getByText(entry).click();
    await expect(shown(page, screen)).toBeVisible();
    await back(page);
    await expect(page).toHaveURL(/domain-list/);
  });
}

test('an open sheet closes when a notification opens another site', async ({ page, cloud, signIn }) => {
  cloud.phone.change({ platform: 'android' });
  await signIn(OWNER, '/site-list');
  await shown(page, 'app-site-list').getByRole('button', { name: 'Health: Poor to Good' }).click();
  await expect(page.locator('app-choice-sheet')).toBeVisible();
  // retry, because the application handles push notifications only a moment after it has displayed its first screen
  await expect(async () => {
    cloud.phone.emit({
      kind: 'push',
      push: { title: 'Alert', body: '', data: { site_id: 'market-street' }, isTapped: true },
    });
    await expect(page).toHaveURL(/market-street/, { timeout: 2_000 });
  }).toPass();
  await expect(page.locator('app-choice-sheet')).toHaveCount(0);
});

test("an arriving notification doesn't interrupt typing or block the next tap", async ({ page, cloud, signIn }) => {
  cloud.phone.change({ platform: 'android' });
  await signIn(OWNER, '/account-management/create-password');
  const current = page.getByLabel('Type your current password');
  const next = page.getByLabel('Type your new password');
  const notification = page.locator('app-notification-toast');
  await current.pressSequentially('abc');
  // retry, because the application handles push notifications only a moment after it has displayed its first screen
  await expect(async () => {
    cloud.phone.emit({
      kind: 'push',
      push: { title: '', body: '', data: { site_id: 'market-street', title: 'Alert' }, isTapped: false },
    });
    await expect(notification).toBeVisible({ timeout: 2_000 });
  }).toPass();
  await page.keyboard.type('def');
  await expect(current).toHaveValue('abcdef');
  await next.click();
  await expect(next).toBeFocused();
  await expect(notification).toHaveCount(0);
});

test('the pages of a stack that another user has dissolved redirect to the devices', async ({
  page,
  cloud,
  signIn,
}) => {
  const site = cloud.model.sites.find('harbour-hotel')!;
  const [stack] = site.network.stacks;
  await signIn(OWNER, `${HOTEL}/inventory/device-stack-details/${stack.id}/device-stack-management`);
  const management = shown(page, 'app-device-stack-management');
  await expect(management.getByRole('button', { name: 'More actions' })).toBeVisible();
  dissolveStack(site, stack);
  await page.waitForResponse(response => response.url().endsWith('/deviceStacks'));
  await management.getByRole('button', { name: 'More actions' }).click();
  await page.locator('ion-popover').getByText('Add device').click();
  await expect(shown(page, 'app-device-list')).toBeVisible();
});

/** For each test: its name, the URL of a page, and a change that isn't saved yet when the user opens another site. */
for (const [name, address, change] of [
  [
    'a protection switched twice',
    'inventory/loop-protection',
    (page: Page) => twice(page, 'Spanning Tree Loop Protection'),
  ],
  [
    'a service switched twice',
    'network/shared-services',
    (page: Page) => twice(page, 'Detect and control service sharing'),
  ],
  [
    'the addresses that a gateway gives out',
    'inventory/device-details/harbour-hotel-gateway',
    (page: Page) => changeAddresses(page),
  ],
  [
    'those addresses, from one that is to be kept',
    'inventory/device-details/harbour-hotel-gateway',
    async (page: Page) => {
      await changeAddresses(page);
      await shown(page, 'app-wired-network-ip-assignment')
        .getByRole('button', { name: 'Reserve an IP address' })
        .click();
      await expect(shown(page, 'app-wired-network-add-ip-reservation')).toBeVisible();
    },
  ],
] as const) {
  test(`changes are saved to their own site even if the user goes directly to another one: ${name}`, async ({
    page,
    cloud,
    signIn,
  }) => {
    cloud.phone.change({ platform: 'android' });
    const saves: string[] = [];
    page.on('request', request => {
      if (request.method() === 'PUT') saves.push(...(/sites\/([^/]+)/.exec(request.url())?.slice(1) ?? []));
    });
    await signIn(OWNER, `${HOTEL}/${address}`);
    cloud.faults.list = [{ path: '/api/sites/', method: 'PUT', kind: 'slow', delayMs: 3_000 }];
    await change(page);
    cloud.phone.emit({
      kind: 'push',
      push: { title: 'Alert', body: '', data: { site_id: 'market-street' }, isTapped: true },
    });
    await expect(page).toHaveURL(/market-street/);
    await expect.poll(() => saves.length, { timeout: 10_000 }).toBe(name.endsWith('twice') ? 2 : 1);
    expect([...new Set(saves)]).toEqual(['harbour-hotel']);
  });
}

test('with a slow connection, all supported and permitted actions appear as soon as they are known', async ({
  page,
  cloud,
  signIn,
}) => {
  const isLate = (path: string) =>
    (cloud.faults.list = [{ path: `/api/sites/harbour-hotel/${path}`, kind: 'slow', delayMs: 5_000 }]);
  isLate('capabilities');
  await signIn(OWNER, `${HOTEL}/home`);
  await shown(page, 'app-home').getByText('LAN', { exact: true }).click();
  const list = shown(page, 'app-networks-list');
  await expect(page.getByRole('tab', { name: 'Policies' })).toBeVisible();
  await expect(list.getByRole('tab', { name: 'WAN' })).toBeVisible();

  isLate('permissions');
  await page.goto(`${HOTEL}/network/network-wired-overview/harbour-hotel-lan-office/wired-network-ip-assignment`);
  await expect(
    shown(page, 'app-wired-network-ip-assignment').getByRole('button', { name: 'Reserve an IP address' }),
  ).toBeVisible();
});

for (const [name, fault] of [
  ['arrive late', { kind: 'slow', delayMs: 5_000 }],
  ['fail', { kind: 'failing', status: 500 }],
  ['are refused', { kind: 'failing', status: 403 }],
] as const) {
  test(`a tap opens a network at once while the capabilities ${name}`, async ({
    page,
    cloud,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/capabilities|Failed to load permissions or capabilities/);
    cloud.faults.list = [{ path: '/api/sites/harbour-hotel/capabilities', ...fault }];
    await signIn(OWNER, `${HOTEL}/home`);
    const home = shown(page, 'app-home');
    const notice = home.getByText("Part of this site can't be loaded right now.");
    if (fault.kind === 'failing') await expect(notice).toBeVisible();
    await home.getByText('LAN', { exact: true }).click();
    await shown(page, 'app-networks-list').getByText('Harbour Back Office').click();

    const skeleton = shown(page, 'app-skeleton');
    await expect(skeleton.getByText('Employee Network Details')).toBeVisible();
    if (fault.kind === 'failing') await expect(skeleton.getByText("Can't load this right now")).toBeVisible();
    cloud.faults.list = [];
    await expect(shown(page, 'app-network-wireless-overview').getByLabel('Name')).toHaveValue('Harbour Back Office', {
      timeout: 15_000,
    });
    await back(page);
    await expect(shown(page, 'app-networks-list')).toBeVisible();
    await back(page);
    await expect(home.getByText('LAN', { exact: true })).toBeVisible();
    await expect(notice).toHaveCount(0);
  });
}

async function changeAddresses(page: Page) {
  await shown(page, 'app-device-details').getByRole('link', { name: 'IP assignment' }).click();
  await shown(page, 'app-wired-network-ip-assignment')
    .getByRole('textbox', { name: 'Domain suffix' })
    .fill('hotel.example');
}

async function twice(page: Page, name: string) {
  const toggle = shown(page, 'ion-content').getByRole('switch', { name });
  await toggle.click();
  await toggle.click();
}
