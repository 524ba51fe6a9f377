import type { Cloud } from '../cloud/cloud';
import { back, expect, shown, test } from './journey';
import type { Page } from '@playwright/test';

const OWNER = 'owner@demo.example';
const SITE = '/site/harbour-hotel';
const LOBBY = `${SITE}/inventory/device-details/harbour-hotel-lobby`;
const STACK = `${SITE}/inventory/device-stack-details/harbour-hotel-server-room`;

const networkOf = (cloud: Cloud) => cloud.model.sites.all.find(({ id }) => id === 'harbour-hotel')!.network;
const deviceOf = (cloud: Cloud, id: string) => networkOf(cloud).device(`harbour-hotel-${id}`)!;
const row = (page: Page, name: string | RegExp) =>
  page.locator('app-device-list:visible').getByRole('button', { name });
const footer = (page: Page, name: string) =>
  shown(page, 'ion-content ~ footer').getByRole('button', { name, exact: true });
const popup = (page: Page, name: string) => page.locator('ion-popover').getByRole('button', { name, exact: true });
const toggle = (page: Page, name: string | RegExp) => page.getByRole('switch', { name });

async function choose(page: Page, confirmKey: string) {
  await page.getByRole('button', { name: 'More actions' }).filter({ visible: true }).last().click();
  await page.locator('ion-popover').getByText(confirmKey, { exact: true }).click();
}

test('a device restarts after the user has confirmed it, and comes back online', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/ERR_CONTENT_LENGTH_MISMATCH/);
  await signIn(OWNER, LOBBY);
  await choose(page, 'Restart');
  await footer(page, 'Restart').click();
  await popup(page, 'Cancel').click();
  await expect(popup(page, 'Cancel')).toBeHidden();
  const { startedTime } = deviceOf(cloud, 'lobby');
  await footer(page, 'Restart').click();
  // the response is lost, but the device restarts: no error is displayed
  cloud.faults.list = [{ path: '/inventory/', method: 'POST', kind: 'lostResponse' }];
  await popup(page, 'Restart').click();
  await expect(row(page, /^Lobby/).getByRole('status')).toBeVisible();
  await expect(page.getByText("couldn't be restarted")).toBeHidden();
  expect(deviceOf(cloud, 'lobby').startedTime).toBeGreaterThan(startedTime);
  deviceOf(cloud, 'lobby').startedTime -= 3600;
  await expect(row(page, /^Lobby/).getByRole('status')).toBeHidden({ timeout: 15_000 });
});

test('three switches become a stack, which gets a fourth, changes its roles, loses a member and is dissolved', async ({
  page,
  cloud,
  signIn,
}) => {
  test.slow();
  await signIn(OWNER, `${STACK}/stack-action/remove`);
  await footer(page, 'Unstack').click();
  await popup(page, 'Unstack').click();
  await expect(row(page, /^Server room 3/)).toBeVisible();

  await row(page, /^Server room 1/).click();
  await choose(page, 'Create stack');
  await page.getByRole('checkbox', { name: /Server room 2/ }).click();
  await page.getByRole('checkbox', { name: /Server room 3/ }).click();
  await footer(page, 'Add devices').click();
  await page.getByRole('radio', { name: /Server room 3/ }).click();
  await footer(page, 'Continue').click();
  await footer(page, 'Finish').click();
  await expect(row(page, /^Stack .*\/3\)/)).toBeVisible();
  const [stack] = networkOf(cloud).stacks;
  const roles = () => stack.members.map(({ id, stackRole }) => `${id.slice(-1)} ${stackRole}`).sort();
  expect(roles()).toEqual(['1 conductor', '2 member1', '3 backup']);
  for (const member of stack.members) member.startedTime -= 3600;

  await page.goto(`${SITE}/inventory/device-stack-details/${stack.id}/add-stack-device`);
  await footer(page, 'Add to stack').click();
  await expect(async () => expect(stack.members).toHaveLength(4)).toPass();
  for (const member of stack.members) member.startedTime -= 3600;

  await page.goto(`${SITE}/inventory/device-stack-details/${stack.id}/device-stack-management`);
  await page.getByRole('button', { name: /^Backup/ }).click();
  await page.getByRole('radio', { name: 'Server room 2' }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(async () => expect(roles()).toContain('2 backup')).toPass();

  // opened from the page of a member, this action removes only that member
  await page.goto(
    `${SITE}/inventory/device-details/harbour-hotel-server-room-3/device-action/switch-to-local-management`,
  );
  await footer(page, 'Switch to local management').click();
  await popup(page, 'Switch to local management').click();
  await expect(row(page, /^Stack .*\/3\)/)).toBeVisible();

  await page.goto(`${SITE}/inventory/device-stack-details/${stack.id}/stack-action/remove`);
  await footer(page, 'Unstack').click();
  await popup(page, 'Unstack').click();
  await expect(row(page, /^Bar switch/)).toBeVisible();
  expect(networkOf(cloud).stacks).toEqual([]);
});

test('a stack routes between networks, and an invalid address is explained at its field', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/status of 400|HTTP 400/);
  await signIn(OWNER, `${STACK}/switch-routing`);
  const allow = toggle(page, 'Allow routing between networks');
  cloud.faults.list = [{ path: '/deviceStacks/', method: 'PUT', kind: 'failing', status: 400, times: 1 }];
  await allow.click();
  await expect(allow).not.toBeChecked();
  await allow.click();
  const guests = page.locator('app-switch-routing li').filter({ hasText: 'Guests' });
  await expect(guests).toContainText('Not routable', { timeout: 15_000 });
  await guests.click();
  const network = page.locator('app-switch-routing-network');
  await network.getByRole('switch').click();
  await network.getByRole('radio', { name: /Static/ }).click();
  const address = network.getByLabel('Network IP address');
  await address.fill('192.168.1.9');
  await expect(network.getByText('This subnet is reserved.')).toBeVisible();
  // with the mask 255.255.248.0, this address is in the same subnet as the Office network
  await address.fill('10.12.4.9');
  const chooseMask = async (mask: string) => {
    await network.locator('app-select-block').click();
    await page.locator('ion-modal').getByText(mask).click();
  };
  await chooseMask('255.255.248.0');
  await expect(network.getByText('Must be on a different subnet than other networks.')).toBeVisible();
  await chooseMask('255.255.255.0');
  await expect(network.getByText('Must be on a different subnet than other networks.')).toBeHidden();
  await address.fill('');
  await address.focus();
  await page.keyboard.insertText(' 10.77.100.199');
  await expect(address).toHaveValue('10.77.100.199');
  await address.fill('10.77.1.9');
  await network.getByRole('button', { name: 'Done' }).click();
  await expect(guests).toContainText('Routable 10.77.1.9/24');
});

test('loop protection displays the root bridge and the priorities', async ({ page, signIn }) => {
  await signIn(OWNER, `${SITE}/inventory/loop-protection`);
  await expect(page.getByRole('button', { name: 'Server room 1' })).toBeVisible();
  await page.getByText('Bridge priority assignments').click();
  await expect(page.locator('app-bridge-priority')).toContainText(/Bridge priority 32768.*Server room 1.*Root bridge/s);
});

test('an access point gets its own radio settings, which are saved automatically', async ({ page, cloud, signIn }) => {
  await signIn(OWNER, `${LOBBY}/radio-details`);
  await expect(page.getByText('The radio settings of the site apply.').first()).toBeVisible({ timeout: 20_000 });
  await toggle(page, 'Specific radio management').first().click();
  const channels = page.getByRole('group', { name: 'Channel selection' });
  for (const channel of ['1', '6']) await channels.getByRole('button', { name: channel, exact: true }).click();
  await channels.getByRole('button', { name: '11', exact: true }).click();
  await expect(page.getByText('At least one channel must be selected')).toBeVisible();
  const settings = () =>
    deviceOf(cloud, 'lobby').settings.radios['2.4ghz' as never] as
      { useDeviceRadioManagementConfig: boolean; configuration: object } | undefined;
  await expect(async () =>
    expect(settings()).toMatchObject({ useDeviceRadioManagementConfig: true, configuration: { channels: [11] } }),
  ).toPass();
  // leaving the page saves pending changes
  await channels.getByRole('button', { name: '6', exact: true }).click();
  await back(page);
  await expect(async () => expect(settings()).toMatchObject({ configuration: { channels: [6, 11] } })).toPass();
});

test("the topology shows how devices are connected, locates them and remembers the user's display settings", async ({
  page,
  cloud,
  signIn,
}) => {
  await signIn(OWNER, `${SITE}/tabs/inventory/topology`);
  const graph = page.locator('lib-site-topology');
  await graph.getByRole('button', { name: /^Server room, / }).click();
  await expect(page.locator('ion-popover')).toContainText(/3 devices.*Conductor/s);
  await popup(page, 'Details').click();
  await expect(page.locator('app-device-stack-details')).toBeVisible();
  await back(page);
  await toggle(page, 'View stack topology').click();
  await expect(graph.getByRole('button', { name: /^Server room 2, / })).toBeVisible();

  const locate = async () => {
    await graph.getByRole('button', { name: /^Server room 2, / }).click();
    await popup(page, 'Locate').click();
  };
  await locate();
  // the second tap cancels the slow request of the first, and switches the same LED on
  cloud.faults.list = [{ path: '/inventory/', method: 'POST', kind: 'slow', delayMs: 20_000, times: 1 }];
  const activated = page.waitForResponse(/server-room-2\?action=activateLocatorLED/);
  await toggle(page, /Server room 2/).click();
  await toggle(page, 'All devices').click();
  await activated;
  await back(page);
  await locate();
  await expect(toggle(page, /Server room 2/)).toBeChecked({ timeout: 1_000 });
  await back(page);

  const positions = () =>
    graph
      .locator('.node')
      .evaluateAll(nodes => nodes.map(node => `${node.getBoundingClientRect().x} ${node.getBoundingClientRect().y}`));
  await page.getByRole('button', { name: 'Zoom in' }).click();
  const former = await positions();
  await page.waitForResponse(/graphTopology/, { timeout: 20_000 });
  await page.waitForTimeout(500);
  expect(await positions()).toEqual(former);

  await page.reload();
  await expect(graph.getByRole('button', { name: /^Server room 2, / })).toBeVisible();
});
