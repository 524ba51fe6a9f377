import { back, expect, shown, test, waitWhilePagesSlide } from './journey';
import type { Page } from '@playwright/test';

const NEW_PASSWORD = 'Sea-View-2027';

const tap = (page: Page, on: string, text: string) =>
  shown(page, `app-${on}`).getByText(text, { exact: true }).last().click();

async function addWireless(page: Page, name: string, fill: () => Promise<unknown>) {
  await shown(page, 'app-networks-list').locator('.add-button').click();
  await tap(page, 'network-wired-overview', 'Wireless');
  const editor = shown(page, 'app-network-wireless-overview');
  await fill();
  await editor.getByLabel('Name', { exact: true }).fill(name);
  await editor.getByTestId('header-save-button').click();
  await expect(shown(page, 'app-networks-list').getByText(name, { exact: true })).toBeVisible();
}

test('a hotel opens: from creating an account to guests who are online, with another user who supports them', async ({
  page,
  cloud,
  browser,
  baseURL,
  context,
  expectProblem,
}) => {
  test.slow();
  expectProblem(/400/);
  cloud.settings.advisorSeconds = 0;
  cloud.phone.change({ platform: 'android' });

  await test.step('an account', async () => {
    await page.goto('/');
    await page.getByRole('button', { name: 'Create an account' }).click();
    await page.getByLabel('Email', { exact: true }).fill('mara@grandview.example');
    await page.getByLabel('Create a new password').fill(NEW_PASSWORD);
    await page.getByRole('checkbox', { name: /By using this service/ }).click({ position: { x: 9, y: 9 } });
    await page.getByRole('button', { name: 'Create account' }).click();
    await expect(page.getByText('mara@grandview.example')).toBeVisible();
    const mail = await context.newPage();
    await mail.goto(cloud.outbox.mails[0].link!);
    await mail.close();
    await page.getByRole('button', { name: 'Continue' }).click();
  });

  await test.step('a site, from the devices around', async () => {
    await shown(page, 'app-site-identification').getByLabel('Name').fill('Grand View');
    await tap(page, 'site-identification', 'Continue');
    await tap(page, 'search-devices-page', 'Automatic (Bluetooth devices only)');
    for (const permission of ['location', 'bluetooth']) {
      await page.locator(`#enable-${permission}-page-next-button`).click();
      await expect(page.getByText(`Allow Vantrel to use: ${permission}?`)).toBeVisible();
      await page.getByRole('button', { name: 'Allow', exact: true }).click();
    }
    await expect(shown(page, 'app-review-devices-page').getByText('VG4')).toBeVisible();
    await tap(page, 'review-devices-page', 'Add devices');
    await expect(shown(page, 'app-summary').getByText('1 gateway')).toBeVisible();
    await tap(page, 'summary', 'Create site');
    await expect(shown(page, 'app-home').getByText('3/3')).toBeVisible();
  });

  await test.step('a network for the staff, and one for guests behind a portal', async () => {
    await tap(page, 'home', 'LAN');
    await expect(
      shown(page, 'app-networks-list').getByText('No wireless networks configured at this time'),
    ).toBeVisible();
    await addWireless(page, 'Grand View Staff', () => page.getByLabel('Network password').fill('breakfast-at-7'));
    await addWireless(page, 'Grand View Guests', async () => {
      await tap(page, 'network-wireless-overview', 'Guest');
      await tap(page, 'network-wireless-overview', 'None');
      await expect(
        shown(page, 'app-network-wireless-overview').getByRole('switch', { name: /Guest portal/ }),
      ).toBeChecked();
    });
    await tap(page, 'networks-list', 'Grand View Guests');
    await tap(page, 'network-wireless-overview', 'View guest portal');
    const portal = shown(page, 'app-captive-portal-editor-radius-profile');
    await portal.getByText('Welcome', { exact: true }).click();
    await shown(page, 'app-captive-portal-edit-welcome-message')
      .getByRole('textbox', { name: 'Text' })
      .fill('Welcome to Grand View');
    await back(page);
    await expect(portal.getByText('Welcome to Grand View')).toBeVisible();
    await back(page);
    await expect(portal).toBeHidden();
    await back(page);
  });

  await test.step('a rule for the guests', async () => {
    await page.getByRole('tab', { name: 'Policies' }).click();
    await shown(page, 'app-policy-list').locator('.add-button').click();
    const conversation = shown(page, 'app-policy-create-conversation');
    await conversation.getByRole('textbox').fill('No games for Grand View Guests');
    await conversation.getByTestId('send-button').click();
    await conversation.getByRole('button', { name: 'Create', exact: true }).click();
    await expect(shown(page, 'app-policy-list').getByText('No games for Grand View Guests')).toBeVisible();
  });

  await test.step('guests come, one after the other', async () => {
    await page.getByRole('tab', { name: 'Clients' }).click();
    await shown(page, 'app-client-list').getByText('Emmas-iPhone').click();
    const client = shown(page, 'app-client-overview');
    await expect(client.getByText('Good, Online')).toBeVisible();
    await expect(client.getByText('Grand View Guests')).toBeVisible();
    await back(page);
    await expect(shown(page, 'app-client-list').getByText('Familie-Roth')).toBeVisible();
    await back(page);
  });

  await test.step('a colleague is invited, and finds it all', async () => {
    await shown(page, 'app-home').getByRole('button', { name: 'Menu' }).click();
    await page.getByText('Site management').last().click();
    await tap(page, 'administration', 'Add account');
    const form = shown(page, 'app-administration-add-account');
    await form.getByRole('textbox', { name: 'Email' }).fill('ben@grandview.example');
    await form.getByRole('radio', { name: 'Operator' }).click();
    await form.getByRole('button', { name: 'Add account' }).click();
    await expect(shown(page, 'app-administration').getByText('Pending activation')).toBeVisible();

    const colleague = await browser.newPage({
      baseURL,
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      locale: 'en-US',
    });
    await waitWhilePagesSlide(colleague);
    await colleague.goto(cloud.outbox.mails[0].link!);
    await colleague.getByLabel('New password').fill(NEW_PASSWORD);
    await colleague.getByRole('button', { name: 'Save' }).click();
    await colleague.getByText('Back to the application').click();
    await colleague.getByRole('button', { name: 'Sign in' }).click();
    await colleague.getByLabel('Email').fill('ben@grandview.example');
    await colleague.getByLabel('Password', { exact: true }).fill(NEW_PASSWORD);
    await colleague.getByRole('button', { name: 'Sign in' }).click();
    await expect(shown(colleague, 'app-home').getByRole('heading', { name: 'Grand View' })).toBeVisible();
    await tap(colleague, 'home', 'LAN');
    await colleague.getByRole('tab', { name: 'Policies' }).click();
    await expect(shown(colleague, 'app-policy-list').getByText('No games for Grand View Guests')).toBeVisible();
    await colleague.close();

    await back(page);
    await shown(page, 'app-home').getByRole('button', { name: 'Menu' }).click();
    await page.getByText('Site management').last().click();
    await expect(shown(page, 'app-administration').getByText('ben@grandview.example')).toBeVisible();
    await expect(shown(page, 'app-administration').getByText('Pending activation')).toBeHidden();
  });
});
