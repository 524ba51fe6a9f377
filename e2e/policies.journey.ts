import type { Cloud } from '../cloud/cloud';
import { back, done, expect, shown, test } from './journey';
import type { Page } from '@playwright/test';

const SITE = '/site/harbour-hotel';
const list = (page: Page) => shown(page, 'app-policy-list');
const details = (page: Page) => shown(page, 'app-policy-details');
const conversation = (page: Page) => shown(page, 'app-policy-create-conversation');
const names = (page: Page) => list(page).locator('app-policy-list-content .text-bold');
const hotel = (cloud: Cloud) => cloud.model.sites.find('harbour-hotel')!.network;

async function ask(page: Page, prompt: string) {
  await conversation(page).getByRole('textbox').fill(prompt);
  await conversation(page).getByRole('textbox').press('Enter');
  await expect(conversation(page).getByRole('textbox')).toHaveValue('');
}

test('the user blocks games for guests at night, edits the policy, moves it with the keyboard and deletes it', async ({
  page,
  cloud,
  signIn,
}) => {
  await signIn('owner@demo.example', `${SITE}/policies/policy-create`);
  await shown(page, 'app-policy-type').getByText('Applications').click();
  await shown(page, 'app-policy-type').getByText('Continue').click();
  const rule = shown(page, 'app-policy-rule');
  await rule.locator('app-select-block').click();
  await page.getByRole('radio', { name: 'Block' }).click();
  await rule.getByText('Selected wireless').click();
  await rule.getByText('Harbour Guest').click();
  await rule.getByTestId('applications').click();
  const categories = shown(page, 'app-policy-applications-config');
  await categories.getByText('Select All').click();
  await back(page);
  await expect(rule.getByText('At least one item must be selected.')).toBeVisible();
  await rule.getByTestId('applications').click();
  await categories.getByText('Gaming').click();
  await back(page);
  await expect(rule.getByTestId('applications')).toContainText('1 of');
  await rule.getByText('Continue').click();
  const applicability = shown(page, 'app-policy-applicability');
  await applicability.getByLabel('Name').fill('No games');
  await applicability.getByText('Always Active').click();
  await page.getByRole('radio', { name: 'Night' }).click();
  await applicability.getByRole('button', { name: 'Create policy' }).click();

  await expect(names(page).first()).toHaveText('No games');
  const guests = hotel(cloud).wireless.find(({ settings }) => settings.networkName === 'Harbour Guest')!.id;
  const rest = {
    action: 'block',
    scheduleId: 'night',
    applicationCategories: ['gaming'],
    networksSelection: { specificEntityIds: [guests] },
  };
  expect(hotel(cloud).policies[0]).toMatchObject({ name: 'No games', isEnabled: true, ...rest });

  await names(page).first().click();
  await details(page).getByLabel('Name').fill('Games end at eleven');
  await details(page).getByText('Enable policy').click();
  await done(page).click();
  await expect(names(page).first()).toHaveText('Games end at eleven');
  expect(hotel(cloud).policies[0]).toMatchObject({ name: 'Games end at eleven', isEnabled: false, ...rest });

  await list(page).locator('ion-reorder').first().press('ArrowDown');
  await expect(list(page).getByRole('status')).toContainText('Games end at eleven');
  await list(page).getByTestId('header-save-button').click();
  await expect.poll(() => hotel(cloud).policies[1].name).toBe('Games end at eleven');

  await names(page).nth(1).click();
  await details(page).getByTestId('header-more-options-button').click();
  await page.getByText('Delete policy').click();
  await page
    .getByRole('alertdialog')
    .or(page.locator('ion-popover'))
    .getByRole('button', { name: /^Delete/ })
    .last()
    .click();
  await expect(names(page).first()).toBeVisible();
  await expect(names(page).filter({ hasText: 'Games end at eleven' })).toHaveCount(0);
  await expect(page.locator('ion-toast')).toHaveCount(0);
});

test('renaming a policy keeps all its other settings', async ({ page, cloud, signIn }) => {
  test.slow();
  await signIn('owner@demo.example', `${SITE}/policies/policy-list`);
  const before = structuredClone(hotel(cloud).policies);
  for (const { id } of before) {
    await list(page).getByTestId(`policy-${id}`).click();
    const links = details(page).locator('app-link-item-block');
    await expect(details(page).getByLabel('Name')).toBeVisible();
    for (let at = 0; at < (await links.count()); at++) {
      await links.nth(at).click();
      await expect(details(page)).toBeHidden();
      await back(page);
      await expect(details(page).getByLabel('Name')).toBeVisible();
    }
    await details(page).getByLabel('Name').fill(`Renamed ${id}`);
    await done(page).click();
    await expect(list(page).getByText(`Renamed ${id}`)).toBeVisible();
  }
  const ports = { protocol: 'tcp', portRangeStart: 554, portRangeEnd: 554 };
  const currentFormat = {
    sourceProtocolPortRange: ports,
    destinationRuleTypes: ['ipAddress'],
    useDestinationProtocolPortRanges: true,
    destinationProtocolPortRanges: [ports],
    protocol: undefined,
    sourcePortRangeStart: undefined,
    sourcePortRangeEnd: undefined,
    destinationPortRangeStart: undefined,
    destinationPortRangeEnd: undefined,
  };
  expect(hotel(cloud).policies).toEqual(
    before.map(policy => ({
      ...policy,
      name: `Renamed ${policy.id}`,
      // a save converts a port forwarding rule that an older version has created
      ...(policy['protocol'] ? currentFormat : {}),
    })),
  );
});

test('a typed subnet is added once, by pressing Enter or by leaving the page', async ({ page, cloud, signIn }) => {
  await signIn('owner@demo.example', `${SITE}/policies/policy-details/policy-guests`);
  await details(page).getByText('IP subnets').click();
  const subnets = shown(page, 'app-policy-destination-ip-subnets');
  await subnets.getByRole('textbox').fill('10.40.0.0');
  await subnets.getByText('255.255.255.0').click();
  await page.getByRole('radio', { name: '255.255.0.0' }).click();
  // the sheet captures the keyboard until it has closed
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await subnets.getByRole('textbox').press('Enter');
  await expect(subnets.getByRole('textbox')).toHaveValue('');
  await subnets.getByRole('textbox').fill('10.50.1.0');
  await back(page);
  await expect(details(page).getByText('3 destination IP subnets')).toBeVisible();
  await done(page).click();
  await expect(list(page)).toBeVisible();
  const { destinationIpSubnets } = hotel(cloud).policies.find(({ id }) => id === 'policy-guests')!;
  expect(destinationIpSubnets).toEqual([
    expect.objectContaining({ network: '10.12.1.0' }),
    expect.objectContaining({ network: '10.40.0.0', netmask: '255.255.0.0' }),
    expect.objectContaining({ network: '10.50.1.0' }),
  ]);
});

test('changes of two users to the policies are both kept, a deleted policy closes, and a port in use is refused', async ({
  page,
  cloud,
  signIn,
}) => {
  await page.clock.install();
  await signIn('owner@demo.example', `${SITE}/policies/policy-details/policy-streaming`);
  await details(page).getByLabel('Name').fill('No films at work');
  const [booking, ...others] = hotel(cloud).policies;
  hotel(cloud).policies = [...others, { ...booking, name: 'Booking from anywhere' }];
  await page.clock.fastForward('01:00');
  await done(page).click();
  await expect(list(page).getByText('No films at work')).toBeVisible();
  await expect(names(page).last()).toHaveText('Booking from anywhere');

  await list(page).getByText('Events in bar hours').click();
  await expect(details(page).getByLabel('Name')).toBeVisible();
  hotel(cloud).policies = hotel(cloud).policies.filter(({ name }) => name !== 'Events in bar hours');
  await page.clock.fastForward('01:00');
  await expect(names(page).last()).toHaveText('Booking from anywhere');
  await expect(page.getByText("Events in bar hours isn't available any more.")).toBeVisible();

  await list(page).getByText('Camera app').click();
  await details(page).getByLabel('Port').first().fill('443');
  await expect(details(page).getByText(/Booking from anywhere/)).toBeVisible();
});

test('the user creates a policy from a suggestion and adjusts it', async ({ page, cloud, signIn }) => {
  cloud.settings.advisorSeconds = 0;
  await signIn('owner@demo.example', `${SITE}/policies/policy-create-conversation`);
  // screen readers announce what is added to a log that already exists
  const log = conversation(page).getByRole('log');
  await expect(log).toBeAttached();
  await ask(page, 'What can you do?');
  await expect(log.getByText(/What should be allowed/)).toBeVisible();
  await ask(page, 'No games');
  await expect(
    conversation(page).getByText('Networks ( All wireless networks ) from accessing Applications ( 1 )'),
  ).toBeVisible();
  await ask(page, 'No games for Harbour Guest');
  await conversation(page).getByTestId('suggested-policy').last().click();
  const suggestion = shown(page, 'app-suggested-policy-details');
  await suggestion.getByText('Harbour Staff').click();
  await suggestion.getByTestId('header-save-button').click();
  await conversation(page).getByRole('button', { name: 'Create' }).click();
  await expect(list(page).getByText('No games for Harbour Guest')).toBeVisible();
  expect(hotel(cloud).policies.at(-1)).toMatchObject({
    name: 'No games for Harbour Guest',
    applicationCategories: ['gaming'],
    networksSelection: { specificEntityIds: { length: 2 } },
  });

  cloud.settings.advisorMode = 'filtered';
  await page.goto(`${SITE}/policies/policy-create-conversation`);
  await ask(page, 'No games for Harbour Guest');
  await expect(conversation(page).locator('app-warning-row')).toBeVisible();
  await conversation(page).getByTestId('start-over-button').click();
  await expect(conversation(page).getByTestId('suggested-prompt-button').first()).toBeVisible();
});

test('a domain has its own policies, whose networks can be selected for each site', async ({ page, cloud, signIn }) => {
  const domain = cloud.model.domains.ofSite(cloud.model.sites.find('harbour-hotel')!)!;
  const [before] = structuredClone(domain.policies);
  await signIn('owner@demo.example', `/domain-list/${domain.id}/policies`);
  await shown(page, 'app-domain-policy-list')
    .getByText(before.name as string)
    .click();
  const policy = shown(page, 'app-domain-policy-details');
  await policy.getByText('Main Site').click();
  await expect(policy.getByText(/Cameras/)).toBeVisible();
  await policy.getByLabel('Name').fill('Offices meet');
  await policy.getByTestId('header-save-button').click();
  await expect(shown(page, 'app-domain-policy-list').getByText('Offices meet')).toBeVisible();
  expect(domain.policies).toEqual([{ ...before, name: 'Offices meet' }]);
});

test('a policy is created once although the response is lost, and a refused policy keeps its input', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/50\d|ERR_|[Ff]ailed/);
  const create = async (name: string) => {
    await page.goto(`${SITE}/policies/policy-create`);
    await shown(page, 'app-policy-type').getByText('Applications').click();
    await shown(page, 'app-policy-type').getByText('Continue').click();
    await shown(page, 'app-policy-rule').getByText('Continue').click();
    await shown(page, 'app-policy-applicability').getByLabel('Name').fill(name);
    await shown(page, 'app-policy-applicability').getByRole('button', { name: 'Create policy' }).click();
  };
  await signIn('owner@demo.example');
  cloud.faults.list = [{ path: '/policies', method: 'PUT', kind: 'failing' }];
  await create('Never heard');
  await expect(page.getByText("Never heard wasn't saved. Your changes are still here.")).toBeVisible();
  await expect(shown(page, 'app-policy-applicability').getByLabel('Name')).toHaveValue('Never heard');
  cloud.faults.list = [{ path: '/policies', method: 'PUT', kind: 'lostResponse' }];
  await create('Heard once');
  await expect(names(page).first()).toHaveText('Heard once');
  expect(hotel(cloud).policies.filter(({ name }) => name === 'Heard once')).toHaveLength(1);
});

test('a user with read-only access sees all settings of a policy', async ({ page, signIn }) => {
  await signIn('viewer@demo.example', `${SITE}/policies/policy-list`);
  await expect(list(page).locator('ion-reorder')).toHaveCount(0);
  await list(page).getByTestId('policy-policy-streaming').click();
  await expect(details(page).getByLabel('Name')).toHaveAttribute('readonly');
  await expect(details(page).getByTestId('header-more-options-button')).toBeHidden();
  await details(page).getByTestId('applications').click();
  await expect(shown(page, 'app-policy-applications-config').getByText('Gaming')).toBeVisible();
});
