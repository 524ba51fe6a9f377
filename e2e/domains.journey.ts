import { expect, shown, test } from './journey';

const GROUP = '/domain-list/harbour-group';
/** A longer time-out for the first page, because the application has to start first. */
const SLOW = { timeout: 30_000 };

test('sites are connected to a domain, one is removed, and the domain is deleted', async ({ page, cloud, signIn }) => {
  const domain = () => cloud.model.domains.ofSite(cloud.model.sites.find('northside-works')!);
  await signIn('owner@demo.example', '/domain-list');
  await page.getByTestId('multi-site-menu-button').click();
  await page.getByText('Create domain').click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Town');
  await page.getByRole('radio', { name: 'Northside Works' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  const second = shown(page, 'app-create-domain-connected-site');
  await second.getByRole('radio', { name: 'Market Street Shop' }).click();
  await second.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Specify Network Access')).toBeVisible();
  await shown(page, 'app-domain-network-assignment').getByRole('checkbox').first().click();
  await shown(page, 'app-domain-network-assignment').getByRole('checkbox').last().click();
  await page.getByRole('button', { name: 'Create domain' }).click();
  await expect(page).toHaveURL(/\/domain-list/);
  await expect(page.getByText('Town (2)')).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Town (2)'), 'the way back leads past the steps').toBeVisible();
  expect(domain()).toMatchObject({ name: 'Town', connections: [{ siteId: 'market-street' }] });
  expect(domain()!.policies).toHaveLength(1);

  await page.getByText('Town (2)').click();
  await expect(page.getByText('Domain Dashboard')).toBeVisible();
  await page.getByText('Site Connection', { exact: true }).click();
  await page.getByText('Market Street Shop').click();
  await expect(page.getByText('24-hour usage')).toBeVisible();
  await page.getByRole('button', { name: 'More actions' }).last().click();
  await page.locator('ion-popover').getByText('Remove site').click();
  await page.getByRole('button', { name: 'Remove Site', exact: true }).click();
  await expect(page.getByText('No site connections')).toBeVisible();
  expect(domain()).toMatchObject({ connections: [], policies: [] });

  await page.goto(`/domain-list/${domain()!.id}/domain-delete`);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await shown(page, 'app-domain-management').getByRole('button', { name: 'More actions' }).click();
  await page.locator('ion-popover').getByText('Delete domain').click();
  await shown(page, 'app-domain-delete').getByRole('button', { name: 'Delete domain' }).click();
  const popup = page.locator('app-site-administration-confirmation');
  await popup.getByRole('textbox').fill(/\d{4,}/.exec(await popup.innerText())![0]);
  await popup.getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('Harbour Group')).toBeVisible();
  await expect(page.getByText('Town (')).toBeHidden();
  expect(domain()).toBeUndefined();
});

test('the list of domains never contains a deleted one, even if the connection is slow', async ({
  page,
  cloud,
  signIn,
}) => {
  cloud.model.domains.add({ id: 'town', name: 'Town', mainSiteId: 'northside-works', connections: [], policies: [] });
  await signIn('owner@demo.example', '/domain-list');
  await page.getByText('Town (1)').click();
  await shown(page, 'app-domain-home').getByRole('button', { name: 'Menu' }).click();
  await page.locator('#hamburger-list-item-settings').click();
  await shown(page, 'app-domain-management').getByRole('button', { name: 'More actions' }).click();
  await page.locator('ion-popover').getByText('Delete domain').click();
  await shown(page, 'app-domain-delete').getByRole('button', { name: 'Delete domain' }).click();
  const popup = page.locator('app-site-administration-confirmation');
  await popup.getByRole('textbox').fill(/\d{4,}/.exec(await popup.innerText())![0]);
  cloud.faults.list = [{ path: '/api/domains', method: 'GET', kind: 'slow', delayMs: 3000 }];
  await popup.getByRole('button', { name: 'Delete' }).click();
  await expect(shown(page, 'app-domain-list')).toBeVisible();
  expect(await page.getByText('Town (').isVisible()).toBe(false);
  await expect(page.getByText('Harbour Group')).toBeVisible();
});

test('renaming a domain keeps a site that another user adds at the same time', async ({ page, cloud, signIn }) => {
  const domain = cloud.model.domains.ofSite(cloud.model.sites.find('harbour-hotel')!)!;
  await signIn('owner@demo.example', `${GROUP}/administration`);
  const management = shown(page, 'app-domain-management');
  await management.getByRole('textbox', { name: 'Name' }).fill('Harbour Houses');
  domain.connections.push({ siteId: 'market-street', since: 0 });
  domain.policies.push({ id: 'a', name: 'Theirs', isEnabled: true });
  await page.waitForResponse(response => response.url().endsWith('/domains'));
  await management.getByTestId('header-save-button').click();
  await expect(shown(page, 'app-domain-home')).toBeVisible();
  expect(domain).toMatchObject({ name: 'Harbour Houses', connections: [{}, {}, { siteId: 'market-street' }] });
  expect(domain.policies.map(({ name }) => name)).toEqual(['Offices reach each other', 'Theirs']);
  await page.getByText('Active Policies').click();
  await expect(page.getByText('Offices reach each other')).toBeVisible();
});

test('a site is connected to a domain with the selected networks', async ({ page, cloud, signIn }) => {
  await signIn('owner@demo.example', `${GROUP}/site-connections`);
  await expect(page.getByText('Praxis Kessler')).toBeVisible(SLOW);
  await page.getByTestId('add-site-connection-button').click();
  await page.getByRole('radio', { name: 'Northside Works' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await shown(page, 'app-domain-network-assignment').getByRole('checkbox').first().click();
  await shown(page, 'app-domain-network-assignment').getByRole('checkbox').last().click();
  await page.getByRole('button', { name: 'Add site', exact: true }).click();
  await expect(page.getByRole('button', { name: /Northside Works/ })).toBeVisible();
  const domain = cloud.model.domains.ofSite(cloud.model.sites.find('northside-works')!)!;
  expect(domain.id).toBe('harbour-group');
  await page.goBack();
  await expect(page).toHaveURL(/site-connections\/overview/);
  expect(domain.policies.at(-1)!['name']).toBe('Northside Works');
  await page.getByRole('button', { name: /Northside Works/ }).click();
  await page.getByRole('link', { name: 'Northside Works' }).click();
  await expect(page).toHaveURL(/\/site\/northside-works\/home/);
  await expect(page.locator('app-domain'), 'its end would lead out of the site').toHaveCount(0);
});

test('an organisation gets access to the selected sites, or to none', async ({ page, cloud, signIn }) => {
  cloud.phone.change({ platform: 'android' });
  await signIn('owner@demo.example', '/site-list');
  // retry, because the application handles push notifications only a moment after it has displayed its first screen
  await expect(async () => {
    cloud.phone.emit({
      kind: 'push',
      push: {
        title: 'Request',
        body: '',
        data: { alert_id: 'takeover-request', title: 'Request', body: '' },
        isTapped: true,
      },
    });
    await expect(page.getByText('is asking for permission to manage your Vantrel sites')).toBeVisible({
      timeout: 2_000,
    });
  }).toPass();
  await page.getByRole('button', { name: 'Accept' }).click();
  await page.getByRole('checkbox', { name: 'Market Street Shop' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page).toHaveURL(/\/site-list$/);
  const managed = cloud.model.sites.all.filter(({ members }) =>
    members.some(({ email }) => email === 'provider@demo.example'),
  );
  expect(managed.map(({ id }) => id)).toEqual(['market-street']);

  await signIn('solo@demo.example', '/administration/msp-takeover');
  await page.getByRole('button', { name: 'Deny' }).click();
  await expect(page).not.toHaveURL(/takeover/);
  expect(cloud.model.takeovers.size).toBe(0);
});

test('if a takeover request was withdrawn, any response displays a message and closes the page', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/404|yorbTakeover/);
  const requests = [...cloud.model.takeovers];
  for (const answer of ['Deny', 'Confirm']) {
    for (const [email, request] of requests) cloud.model.takeovers.set(email, request);
    await signIn('owner@demo.example', '/administration/msp-takeover');
    if (answer === 'Confirm') {
      await page.getByRole('button', { name: 'Accept' }).click();
      await page.getByRole('checkbox', { name: 'Market Street Shop' }).click();
    }
    await expect(page.getByRole('button', { name: answer })).toBeVisible();
    cloud.model.takeovers.clear();
    await page.getByRole('button', { name: answer }).click();
    await expect(page.getByText("Site Management Request isn't available any more.")).toBeVisible();
    await expect(page).toHaveURL(/\/site-list$/);
  }
});

test('the bell reports that access to a takeover request is denied, or that the request was withdrawn', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/403|404|Access denied|yorbTakeover/);
  await signIn('owner@demo.example', '/site-list');
  const bell = shown(page, 'app-site-list').locator('app-alerts-button button');
  await expect(bell).toBeVisible();
  cloud.faults.list = [{ kind: 'failing', path: 'yorbTakeover', status: 403, times: 1 }];
  await bell.click();
  await expect(page.getByText("Can't load this right now")).toBeVisible();
  cloud.model.takeovers.clear();
  await bell.click();
  await expect(page.getByText("Site Management Request isn't available any more.")).toBeVisible();
});

test('users who manage several customers are sent to the web portal', async ({ page, signIn }) => {
  await signIn('provider@demo.example');
  await expect(page.getByText('No Mobile App Support')).toBeVisible();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/welcome|login|sign-out/);
});
