/*
 * Drives a browser through the port pages of one switch and checks the results on the screen and
 * often in the simulated cloud's model. The steps mostly use locators limited to one visible
 * screen, and the model is read through small functions that look it up again at each call. Some
 * tests also change the model or the list of faults while a page is open, to play another user or
 * a broken connection. Input stays in the open pages until it is saved or discarded.
 */
import type { Page } from '@playwright/test';
import type { Cloud } from '../cloud/cloud';
import { back, done, expect, shown, test } from './journey';

const KITCHEN = '/site/harbour-hotel/inventory/device-details/harbour-hotel-kitchen-switch';
const port = (page: Page) => shown(page, 'app-port-details');
const device = (page: Page) => shown(page, 'app-device-details');
/**
 * Relies on the button for leaving being the first one in the header.
 */
const discard = (page: Page) => shown(page, 'app-header').getByRole('button').first().click();
/**
 * For number 1 the pattern also matches "Port 10", so first() takes the earliest match in the
 * page.
 */
const choosePort = (page: Page, number: number) =>
  device(page)
    .getByRole('button', { name: new RegExp(`^Port ${number},?`) })
    .first()
    .click();
/**
 * The ! operators have no effect at run time: a missing site throws here, while a missing switch
 * throws in whatever reads from the result.
 */
const kitchen = ({ model }: Cloud) =>
  model.sites.find('harbour-hotel')!.network.devices.find(({ id }) => id === 'harbour-hotel-kitchen-switch')!;
const portOf = (cloud: Cloud, number: number) => kitchen(cloud).ports.find(one => one.number === number)!;

test('the user finds out why a camera is offline, and checks its cable and traffic', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/ERR_CONTENT_LENGTH_MISMATCH/);
  await signIn('owner@demo.example', KITCHEN);
  await choosePort(page, 3);
  await expect(device(page).locator('lib-ethernet-port-summary')).toContainText('PoE denied');

  await device(page).getByText('Network tools').click();
  await device(page).getByText('Test cable').click();
  await shown(page, 'app-cable-test')
    .getByRole('button', { name: /^Port 3\b/ })
    .click();
  await expect(page.getByText('The selected port will be temporarily shutdown')).toBeVisible();
  // the test runs although the response to its start is lost
  cloud.faults.list = [{ path: '/cableTest/', method: 'POST', kind: 'lostResponse', times: 1 }];
  await page.getByRole('button', { name: 'Start cable test' }).click();
  // The s flag lets the dot match line breaks between the two texts. The longer timeout gives the
  // cable test time to finish after the response to its start was lost.
  await expect(shown(page, 'app-cable-test-scan')).toContainText(/Good cable\..*Cable length/s, { timeout: 20_000 });
  await back(page);
  await back(page);

  await device(page).getByText('Port mirroring').click();
  const mirroring = shown(page, 'app-port-mirroring');
  await mirroring.getByText('Ports', { exact: true }).click();
  await expect(mirroring.getByText('At least one source port must be selected')).toBeVisible();
  await mirroring.getByRole('button', { name: /^Port 3\b/ }).click();
  await mirroring.getByRole('button', { name: 'Start mirroring' }).click();
  await expect(mirroring.getByRole('button', { name: 'Stop mirroring' })).toBeVisible();
  await expect(mirroring.getByRole('button', { name: /^Port 3\b/ })).toBeDisabled();
  await back(page);
  await expect(device(page)).toBeVisible();
});

test('after the user has deleted a network, a port no longer includes it, but keeps their other changes', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  const guests = network.wired.find(({ settings }) => settings.wiredNetworkName === 'Guests')!;
  await signIn('owner@demo.example', KITCHEN);
  await choosePort(page, 3);
  await device(page).getByText('Port details').click();
  // A locator is evaluated at each use, so this one also works after the port page has been left
  // and shown again.
  const untagged = port(page).locator('app-port-network-mapping app-select-block');
  await expect(untagged).toContainText('Cameras');
  await port(page).getByRole('checkbox', { name: 'Guests' }).click();
  // The link opens the networks on top of the port page. The tick at Guests is still unsaved at
  // this point and has to survive the deletion of the other network.
  await port(page).getByText('DHCP and ARP protections must be enabled').getByRole('button').click();
  await shown(page, 'app-networks-list').getByText('Cameras', { exact: true }).click();
  await shown(page, 'app-network-wired-overview').getByTestId('header-more-options-button').click();
  await page.getByText('Delete this network').click();
  await expect(shown(page, 'app-networks-list')).toBeVisible();
  await back(page);
  await expect(untagged).toContainText('None');
  await done(page).click();
  await expect(device(page)).toBeVisible();
  // toMatchObject compares arrays in full: a leftover id of the deleted network would fail the
  // test, as would a missing id of Guests.
  expect(portOf(cloud, 3).settings).toMatchObject({
    customMappingUntaggedWiredNetworkId: null,
    customMappingTaggedWiredNetworkIds: [guests.id],
  });
});

test('changes to a port on several pages are saved together', async ({ page, cloud, signIn }) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  await signIn('owner@demo.example', KITCHEN);
  await choosePort(page, 3);
  await device(page).getByText('Port details').click();
  const warning = port(page).getByText('DHCP and ARP protections must be enabled');
  // the networks get their protections while the user follows the link in the warning
  for (const { settings } of network.wired) settings.shouldApplyNetworkSecurityProtections = true;
  // The wait starts before the click, because a fast response could otherwise arrive unnoticed and
  // the test would hang until its timeout.
  const loaded = page.waitForResponse(response => response.url().endsWith('/wiredNetworks'));
  await warning.getByRole('button').click();
  await loaded;
  await back(page);
  await expect(warning).toBeHidden();

  await port(page).getByRole('textbox', { name: 'Port 3' }).fill('Camera delivery');
  await port(page).getByRole('switch', { name: 'Port isolation' }).click();
  await port(page).getByRole('checkbox', { name: '(VLAN 20) Guests' }).click();
  await port(page).getByRole('switch', { name: 'Port access control' }).click();
  await expect(port(page).getByRole('textbox', { name: 'Shared secret' })).toHaveAttribute('placeholder', /•/);
  await port(page).getByText('More RADIUS parameters').click();
  await shown(page, 'app-authentication-servers')
    .getByRole('switch', { name: /accounting/i })
    .click();
  await back(page);
  const server = port(page).getByRole('textbox', { name: 'RADIUS server' });
  // With its last number missing, the address is invalid. The error must still be there after the
  // visit to the power schedule, and the fourth number then makes the address valid.
  await server.fill('10.12.1.');
  await port(page).getByRole('switch', { name: 'Use site power schedule' }).click();
  await port(page).getByRole('button', { name: 'View power schedule' }).click();
  await shown(page, 'app-power-schedule').getByRole('checkbox', { name: 'Saturday' }).click();
  await shown(page, 'app-power-schedule').getByText('Power schedule assignment').last().click();
  const assignment = shown(page, 'app-power-schedule-port-assignment');
  await assignment.getByText('Kitchen switch').click();
  // Port 3 is already pressed although nothing has been saved, because the assignment page
  // includes the unsaved change made by the switch on the port page.
  await expect(assignment.getByRole('button', { name: /^Port 3\b/ })).toHaveAttribute('aria-pressed', 'true');
  await back(page);
  await back(page);
  await expect(port(page).getByRole('textbox', { name: 'Port 3' })).toHaveValue('Camera delivery');
  await expect(port(page).getByText('Must be a valid IP address or domain name.')).toBeVisible();
  await server.fill('10.12.1.250');

  // in the meantime, another user renames the next port
  portOf(cloud, 4).settings.name = 'Till';
  // Nothing is clicked here: the page has to request the inventory by itself. After that response,
  // the app can know the new name of port 4 while port 3 still has unsaved input.
  await page.waitForResponse(response => response.url().endsWith('/inventory'));
  // This is a function so that it counts the days in the model at each call: 5 before saving, 6
  // once Saturday is added.
  const powerDays = () => network.powerSchedule.schedule?.activeDays?.length;
  expect([portOf(cloud, 3).settings.name, powerDays()]).toEqual(['', 5]);
  await done(page).click();
  await expect(device(page)).toBeVisible();
  await expect(device(page).locator('lib-ethernet-port-summary')).toContainText('Camera delivery');
  expect(portOf(cloud, 3).settings).toMatchObject({
    name: 'Camera delivery',
    protectedPortEnabled: true,
    accessControlEnabled: true,
    usePoeSchedule: true,
  });
  // Saving port 3 must not write back an older copy of port 4, so Till has to remain. The same
  // Done also stores the accounting setting and the sixth day.
  expect([portOf(cloud, 4).settings.name, network.accessControl.isRadiusAccountingEnabled, powerDays()]).toEqual([
    'Till',
    true,
    6,
  ]);
});

test('the ports of the power schedule are saved to the right site, even if the user goes directly to another one', async ({
  page,
  cloud,
  signIn,
}) => {
  // Keeps the part of each PUT path after /sites/, so that a save names its site first, as in
  // harbour-hotel/poeSchedule.
  const saves: string[] = [];
  page.on(
    'request',
    request => request.method() === 'PUT' && saves.push(new URL(request.url()).pathname.split('/sites/')[1]),
  );
  cloud.phone.change({ platform: 'android' });
  await signIn('owner@demo.example', '/site/harbour-hotel/inventory/power-schedule');
  await shown(page, 'app-power-schedule').getByText('Power schedule assignment').last().click();
  const assignment = shown(page, 'app-power-schedule-port-assignment');
  await assignment.getByText('Kitchen switch').click();
  // The starting state is read rather than assumed, so the check holds whichever way the click
  // toggles the port.
  const isFollowing = !!portOf(cloud, 3).settings.usePoeSchedule;
  await assignment.getByRole('button', { name: /^Port 3\b/ }).click();
  // A tapped notification leads straight to another site, without Back or Done, so no explicit
  // step saves the toggled port.
  cloud.phone.emit({
    kind: 'push',
    push: { title: 'Alert', body: '', data: { site_id: 'market-street' }, isTapped: true },
  });
  await expect(page).toHaveURL(/market-street/);
  await expect.poll(() => !!portOf(cloud, 3).settings.usePoeSchedule).toBe(!isFollowing);
  // Exact equality rules out a second save as well as one addressed to market-street.
  expect(saves).toEqual(['harbour-hotel/poeSchedule']);
});

test('a link on the page of a port keeps unsaved input, which the user can discard after returning', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/409|inventory/);
  await signIn('owner@demo.example', `${KITCHEN}/ethernet-port/1`);
  const name = port(page).getByRole('textbox').first();
  // Kept for the last check, which shows that the name that was refused and then discarded is not
  // in the model.
  const before = portOf(cloud, 1).settings.name;
  await name.fill('Ceiling');
  await port(page).getByRole('button', { name: 'Kitchen', exact: true }).click();
  await expect(device(page).getByRole('textbox')).toHaveValue('Kitchen');
  await back(page);
  await expect(name).toHaveValue('Ceiling');

  // Refuses one save with 409 Conflict. The page has to stay open and keep the input, so that the
  // user can decide what to do with it.
  cloud.faults.list = [{ path: '/inventory/', method: 'PUT', kind: 'failing', status: 409, times: 1 }];
  await done(page).click();
  await expect(page.getByText("Ceiling wasn't saved. Your changes are still here.")).toBeVisible();
  await expect(name).toHaveValue('Ceiling');
  await discard(page);
  await expect(device(page)).toBeVisible();
  expect(portOf(cloud, 1).settings.name).toBe(before);
});

test('access to a port is restricted, and unknown devices are admitted only during a search', async ({
  page,
  cloud,
  signIn,
}) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  // Looks the list up at each call; the ?. in the checks covers a port that has no list yet.
  const list = () => network.allowLists.get('harbour-hotel-kitchen-switch-port-4');
  await signIn('owner@demo.example', KITCHEN);
  await choosePort(page, 4);
  await device(page).getByText('Clients and devices on this port').click();
  await expect(shown(page, 'app-port-forwarding-table')).toContainText('Kitchen light 1');
  await shown(page, 'app-port-forwarding-table').getByRole('button', { name: 'More actions' }).click();
  await page.locator('ion-popover').getByText('Allowed clients and devices').click();
  await shown(page, 'app-port-allow-list').getByRole('switch').click();
  await done(page).click();
  await expect.poll(() => list()?.isEnabled).toBe(true);
  await shown(page, 'app-port-allow-list').getByText('Allowed clients and devices list').click();

  const allowed = shown(page, 'app-port-allowed-clients-and-devices');
  await expect(allowed).toContainText('No allowed clients or devices');
  // The model has a searchTime while a search runs, and undefined otherwise. Waiting for it makes
  // sure that the search has started in the cloud and not just on the screen.
  const search = async () => {
    await allowed.getByRole('button', { name: 'Add Clients and Devices' }).click();
    await page.getByRole('button', { name: 'Search for new clients and devices' }).click();
    await expect.poll(() => list()?.searchTime).toBeTruthy();
  };
  await search();
  // Opening the alerts covers the search page, which has to end the search; returning has to start
  // it again. Otherwise unknown devices would be admitted while the user is looking at something
  // else.
  await shown(page, 'app-port-extend-allow-list-search app-alerts-button').click();
  await expect.poll(() => list()?.searchTime).toBeUndefined();
  await back(page);
  await expect.poll(() => list()?.searchTime).toBeTruthy();
  await page.getByRole('button', { name: 'Cancel search' }).click();
  await expect.poll(() => list()?.searchTime).toBeUndefined();
  await back(page);
  await search();
  // The light can be ticked once the search has found it, so the click gets a longer timeout.
  await shown(page, 'app-port-extend-allow-list-search')
    .getByRole('checkbox', { name: 'Kitchen light 1' })
    .click({ timeout: 20_000 });
  await page.getByRole('button', { name: 'Add clients and devices' }).last().click();
  await expect(allowed).toContainText('Kitchen light 1');
  // Adding the light ends the search without a further step and leaves the restriction on.
  await expect.poll(() => [list()?.searchTime, list()?.allowed.size, list()?.isEnabled]).toEqual([undefined, 1, true]);
});

test('free ports are combined into a link aggregation, which is edited and deleted', async ({
  page,
  cloud,
  signIn,
}) => {
  await signIn('owner@demo.example', KITCHEN);
  const aggregation = shown(page, 'app-link-aggregation-details');
  await device(page).locator('ion-segment-button', { hasText: 'Aggregation' }).click();
  await device(page).getByText('Add link aggregation').click();
  await aggregation.getByRole('button', { name: /^Port 9\b/ }).click();
  await aggregation.getByRole('button', { name: /^Port 10\b/ }).click();
  await aggregation.getByRole('textbox').first().fill('To the bar');
  await done(page).click();
  await expect(device(page).getByRole('button', { name: /^Port 9,.*To the bar/ })).toBeVisible();
  // The two chosen ports, and no others, carry the number of the new aggregation.
  expect(
    kitchen(cloud)
      .ports.filter(({ trunkNumber }) => trunkNumber === 1)
      .map(({ number }) => number),
  ).toEqual([9, 10]);

  await device(page)
    .getByRole('button', { name: /^Port 9,/ })
    .click();
  await device(page).getByText('Link aggregation details').click();
  await expect(aggregation.getByRole('button', { name: /^Port 11\b/ })).toBeDisabled();
  await aggregation.getByRole('checkbox', { name: '(VLAN 30) Phones' }).click();
  await done(page).click();
  await expect.poll(() => kitchen(cloud).trunks[0].settings.customMappingTaggedWiredNetworkIds).toHaveLength(1);

  await device(page).getByText('Link aggregation details').click();
  await aggregation.getByRole('button', { name: 'More actions' }).click();
  await page.locator('ion-popover').getByText('Delete this link aggregation').click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  // Deleting the aggregation has to release its ports, so the number 1 disappears from both 9 and
  // 10.
  await expect.poll(() => kitchen(cloud).ports.some(({ trunkNumber }) => trunkNumber === 1)).toBe(false);
  await expect(device(page).getByRole('button', { name: /^Port 9,.*To the bar/ })).toHaveCount(0);
});

test("a user with read-only access can't change a port", async ({ page, signIn }) => {
  await signIn('viewer@demo.example', `${KITCHEN}/ethernet-port/3`);
  // This check comes first because it waits for the page to load. The two counts of enabled
  // controls would also be 0 on an empty page.
  await expect(port(page).getByRole('switch', { name: 'Enable port' })).toBeDisabled();
  await expect(port(page).getByRole('switch', { disabled: false })).toHaveCount(0);
  await expect(port(page).getByRole('checkbox', { disabled: false })).toHaveCount(0);
});
