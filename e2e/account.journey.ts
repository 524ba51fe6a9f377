import type { Browser, Page } from '@playwright/test';
import { DEMONSTRATION_PASSWORD } from '../cloud/model/demonstration';
import { ApiCountryCode } from '@common/wire/countries';
import { back, expect, shown, test, waitWhilePagesSlide } from './journey';

const OWNER = 'owner@demo.example';
const MFA_USER = 'mfa@demo.example';
const NEW_PASSWORD = 'Another-Word-2028';

const sites = (page: Page) => page.locator('app-site-list').getByText('Harbour Hotel');

async function signInAs(page: Page, email: string, password = DEMONSTRATION_PASSWORD) {
  await page.goto('/login');
  const form = page.locator('app-login');
  await form.getByLabel('Email', { exact: true }).fill(email);
  await form.getByLabel('Password', { exact: true }).fill(password);
  await form.getByRole('button', { name: 'Sign in', exact: true }).click();
}

async function openAccount(page: Page, entry: string) {
  await page.getByRole('button', { name: 'More actions' }).click();
  await page.getByText('Account management').click();
  await page.locator('app-account-management').getByText(entry, { exact: true }).click();
}

async function signOut(page: Page) {
  await page.goto('/account-management');
  await page.getByText('Sign out').click();
  await expect(page.locator('app-login')).toBeVisible();
}

async function takeSecondPhone(browser: Browser, page: Page) {
  const phone = await browser.newContext({ baseURL: new URL(page.url()).origin, locale: 'en-US' });
  const second = await phone.newPage();
  await waitWhilePagesSlide(second);
  return second;
}

/** Returns a list to which a language code is added each time the page loads the texts of a language. */
function trackLoadedLanguages(page: Page) {
  const catalogues: string[] = [];
  page.on('request', request => catalogues.push(...(/i18n\/(\w+)\.json/.exec(request.url())?.slice(1) ?? [])));
  return catalogues;
}

test('the language is saved for the user, not for the phone', async ({
  page,
  cloud,
  signIn,
  browser,
  expectProblem,
}) => {
  expectProblem(/500/);
  await signIn(OWNER);
  await openAccount(page, 'Profile');
  const chosen = trackLoadedLanguages(page);
  const field = page.locator('app-profile app-select-block');
  const choose = async (...languages: string[]) => {
    for (const language of languages) {
      await field.click();
      await page.getByRole('radio', { name: language }).click();
    }
  };
  const slow = { path: '/api/users', method: 'PUT', kind: 'slow', delayMs: 3_000 } as const;
  cloud.faults.list = [slow];
  await choose('German', 'Italian');
  await expect.poll(() => chosen, 'the first of two quick choices is never shown').toEqual(['it']);
  cloud.faults.list = [
    { ...slow, times: 1 },
    { path: '/api/users', method: 'PUT', kind: 'failing', status: 500 },
  ];
  await choose('Français', 'English');
  await expect.poll(() => chosen, 'the first one is saved, the second one fails').toEqual(['it', 'fr']);
  cloud.faults.list = [];
  expect(cloud.model.accounts.find(OWNER)!.preferredLanguage).toBe('fr');

  const second = await takeSecondPhone(browser, page);
  const isFrenchToo = second.waitForResponse(/i18n\/fr\.json/);
  await signInAs(second, OWNER);
  await isFrenchToo;

  const catalogues = trackLoadedLanguages(second);
  await second.reload();
  await expect(second.getByText('Harbour Hotel')).toBeVisible();
  expect(catalogues, 'from the first word on').toEqual(['fr']);
  await second.context().close();
});

test('the password is changed after invalid input is explained, and only the new password works afterwards', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/400|ERR_CONTENT_LENGTH_MISMATCH/);
  await signIn(OWNER);
  await openAccount(page, 'Password');
  const screen = page.locator('app-create-password');
  const current = screen.getByLabel('Type your current password');
  const next = screen.getByLabel('Type your new password');
  const change = screen.getByRole('button', { name: 'Change password' });

  await current.fill(DEMONSTRATION_PASSWORD);
  await next.fill(DEMONSTRATION_PASSWORD);
  await expect(screen.getByText('Must be different than the current password.')).toBeVisible();
  await current.fill('wrong');
  await next.fill(NEW_PASSWORD);
  await change.click();
  await expect(screen.getByRole('alert').filter({ hasText: 'Current password could not be validated.' })).toBeVisible();
  await expect(next).toHaveValue(NEW_PASSWORD);

  await current.fill(DEMONSTRATION_PASSWORD);
  // the response is lost: the application finds out that the password was changed
  cloud.faults.list = [{ path: '/change_password', kind: 'lostResponse', times: 1 }];
  await change.click();
  await expect(screen.getByText('Your account has been updated successfully.')).toBeVisible();
  await expect(next).toHaveValue('');

  await signOut(page);
  await signInAs(page, OWNER);
  await expect(page.getByText('Invalid username or password.')).toBeVisible();
  await signInAs(page, OWNER, NEW_PASSWORD);
  await expect(sites(page)).toBeVisible();
});

test('two-step verification is enabled with an authenticator, and required at the next sign-in', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/400|500/);
  await signIn(OWNER);
  await openAccount(page, 'Security');
  await page.getByRole('button', { name: 'Set up two-factor authentication' }).click();
  const password = page.locator('app-validate-password');
  await password.getByLabel('Password', { exact: true }).fill('wrong');
  await password.getByRole('button', { name: 'Validate password' }).click();
  await expect(password.getByText('Password could not be validated.')).toBeVisible();
  await password.getByLabel('Password', { exact: true }).fill(DEMONSTRATION_PASSWORD);
  await password.getByRole('button', { name: 'Validate password' }).click();

  const address = page.locator('app-recovery-email-address');
  await address.getByLabel('Recovery email', { exact: true }).fill('Spare@demo.example');
  await address.getByLabel('Re-enter recovery email').fill('other@demo.example');
  await expect(address.getByText('Email does not match.')).toBeVisible();
  await address.getByLabel('Re-enter recovery email').fill('spare@demo.example');
  await address.getByRole('button', { name: 'Continue' }).click();

  const key = (await page.locator('app-authenticator-key .key').textContent())!;
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.getByRole('button', { name: 'Copy key' }).click();
  await expect(page.getByText('Key copied')).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(key);
  await page.locator('app-authenticator-key').getByRole('button', { name: 'Continue' }).click();

  const code = page.locator('app-one-time-password');
  await code.getByLabel('One-time password').fill('000000');
  await code.getByRole('button', { name: 'Activate' }).click();
  await expect(code.getByRole('alert')).toHaveText('One-time password could not be validated.');
  await code.getByLabel('One-time password').fill(cloud.credentials.oneTimePasswords.current(key));
  // the next page must be right even if it can't load the profile
  cloud.faults.list = [{ path: '/api/users', method: 'GET', kind: 'failing' }];
  await code.getByRole('button', { name: 'Activate' }).click();
  await expect(page.getByText('This account is protected')).toBeVisible();
  cloud.faults.list = [];
  expect(cloud.model.accounts.find(OWNER)).toMatchObject({
    authenticatorKey: key,
    recoveryEmail: 'Spare@demo.example',
  });

  await signOut(page);
  await signInAs(page, OWNER);
  await expect(code.getByLabel('One-time password')).toBeVisible();
  await code.getByLabel('One-time password').fill(cloud.credentials.oneTimePasswords.current(key));
  await code.getByRole('button', { name: 'Validate one-time password' }).click();
  await expect(sites(page)).toBeVisible();
});

test('two-step verification is disabled with the password', async ({ page, cloud, signIn, expectProblem }) => {
  expectProblem(/40[09]|500/);
  await signIn(MFA_USER);
  await openAccount(page, 'Security');
  await page.locator('app-security').getByRole('button', { name: 'More actions' }).click();
  await page.getByText('Disable two-factor authentication').click();
  const disable = page.locator('app-disable-mfa');
  await expect(disable.getByText(MFA_USER)).toBeVisible();
  await disable.getByLabel('Current Password').fill('wrong');
  await disable.getByRole('button', { name: 'Disable' }).click();
  await expect(disable.getByText('Incorrect password.')).toBeVisible();
  await disable.getByLabel('Current Password').fill(DEMONSTRATION_PASSWORD);
  cloud.faults.list = [{ path: '/api/users', method: 'PUT', kind: 'failing', status: 409, times: 1 }];
  await disable.getByRole('button', { name: 'Disable' }).click();
  await expect(page.getByText('Failed to apply the changes.')).toBeVisible();
  // the next page must be right even if it can't load the profile
  cloud.faults.list = [{ path: '/api/users', method: 'GET', kind: 'failing' }];
  await disable.getByRole('button', { name: 'Disable' }).click();
  await expect(page.getByRole('button', { name: 'Set up two-factor authentication' })).toBeVisible();
  cloud.faults.list = [];

  await signOut(page);
  await signInAs(page, MFA_USER);
  await expect(sites(page)).toBeVisible();
});

test('the next one-time password is sent to the new recovery address', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/400/);
  await signIn(MFA_USER);
  await openAccount(page, 'Security');
  await page.locator('app-security').getByRole('button', { name: 'More actions' }).click();
  await page.getByText('Change recovery email address').click();
  const screen = page.locator('app-change-recovery-email-address');
  await expect(screen.getByText('mfa.recovery@demo.example')).toBeVisible();
  await screen.getByLabel('New recovery email').fill('spare@demo.example');
  await screen.getByLabel('Confirm recovery email').fill('spare@demo.example');
  await screen.getByRole('button', { name: 'Change recovery email' }).click();
  await expect(page.getByText('Recovery email address is updated.')).toBeVisible();

  await signOut(page);
  await signInAs(page, MFA_USER);
  await page.getByRole('button', { name: 'recovery email address' }).click();
  await page.locator('app-recovery-email').getByLabel('Recovery email address').fill('spare@demo.example');
  await page.getByRole('button', { name: 'Send one-time password' }).click();
  await expect(page.locator('app-one-time-password-email')).toBeVisible();
  expect(cloud.outbox.mails[0].to).toBe('spare@demo.example');
});

test('notification settings are kept after a restart and on a second phone, and a failed change is undone', async ({
  page,
  cloud,
  signIn,
  browser,
  expectProblem,
}) => {
  const screen = (phone: Page) => phone.locator('app-notification-settings');
  const toggle = (phone: Page, kind: string, medium: string) =>
    screen(phone).getByRole('group', { name: kind }).getByRole('switch', { name: medium });
  await signIn(OWNER);
  await openAccount(page, 'Notifications');
  await toggle(page, 'Device', 'Email').click();
  await screen(page).getByRole('switch', { name: 'Notify when a situation clears' }).click();
  await expect
    .poll(() => cloud.model.accounts.find(OWNER)!.notificationSettings)
    .toMatchObject({ deviceProblemEmailNotificationsEnabled: true, notificationsOnClearEnabled: true });

  await page.reload();
  await expect(toggle(page, 'Device', 'Email')).toBeChecked();
  const second = await takeSecondPhone(browser, page);
  await signInAs(second, OWNER);
  await openAccount(second, 'Notifications');
  await expect(toggle(second, 'Device', 'Email')).toBeChecked();
  await expect(toggle(second, 'Capacity', 'Email')).not.toBeChecked();
  await second.context().close();

  expectProblem(/500/);
  cloud.faults.list = [{ path: '/api/users', method: 'PUT', kind: 'failing', status: 500 }];
  await toggle(page, 'Device', 'Email').click();
  await expect(toggle(page, 'Device', 'Email')).not.toBeChecked();
  await expect(toggle(page, 'Device', 'Email')).toBeChecked();
  cloud.faults.list = [];

  await screen(page).getByRole('switch', { name: 'Notify when a situation arises' }).click();
  await screen(page).getByRole('switch', { name: 'Notify when a situation clears' }).click();
  await expect(toggle(page, 'Device', 'Email')).toBeHidden();
  await screen(page).getByRole('switch', { name: 'Notify when a situation clears' }).click();
  await expect(toggle(page, 'Device', 'Email')).toBeChecked();
});

test('country and consent are saved at once in the right order, and a failed change is undone', async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  await signIn(OWNER);
  await openAccount(page, 'Communication preferences');
  const screen = page.locator('app-communication-preferences');
  await screen.locator('app-select-block').click();
  await page.getByRole('radio', { name: 'Belgium' }).click();
  await expect.poll(() => cloud.model.accounts.find(OWNER)!.countryCode).toBe('BE');

  // the user changes the country on another phone
  cloud.model.accounts.find(OWNER)!.countryCode = ApiCountryCode.FR;
  cloud.faults.list = [{ path: '/api/users', method: 'PUT', kind: 'slow', delayMs: 500 }];
  const consent = screen.getByRole('switch');
  // wait for the response to the last request, because an earlier request may have saved the same value
  let pendingSaves = 0;
  page.on('request', request => request.method() === 'PUT' && pendingSaves++);
  page.on('response', response => response.request().method() === 'PUT' && pendingSaves--);
  const savedConsent = () =>
    pendingSaves ? 'pending' : cloud.model.accounts.find(OWNER)!.promotionalOffersEmailEnabled;
  for (let times = 0; times < 3; times++) await consent.click();
  await expect.poll(savedConsent).toBe(true);
  await consent.click();
  await expect.poll(savedConsent).toBe(false);
  expect(cloud.model.accounts.find(OWNER)!.countryCode).toBe('FR');

  expectProblem(/500/);
  cloud.faults.list = [{ path: '/api/users', kind: 'failing', status: 500 }];
  await consent.click();
  await expect(consent).toBeChecked();
  await expect(consent).not.toBeChecked();
});

test('consent that is still being saved is shown when its page opens again', async ({ page, cloud, signIn }) => {
  await signIn(OWNER);
  await openAccount(page, 'Communication preferences');
  const consent = shown(page, 'app-communication-preferences').getByRole('switch');
  await expect(consent).not.toBeChecked();
  // the save ends while the page that opens again still waits for the country
  cloud.faults.list = [
    { path: '/marketingFlags', method: 'PUT', kind: 'slow', delayMs: 1_500 },
    { path: '/api/users', method: 'GET', kind: 'slow', delayMs: 3_000 },
  ];
  await consent.click();
  await back(page);
  await page.locator('app-account-management').getByText('Communication preferences').click();
  await expect(consent).toBeChecked();
});

test('an account is deleted after the user has typed the code', async ({ page, cloud, signIn, expectProblem }) => {
  expectProblem(/40[01]/);
  await signIn(OWNER);
  await openAccount(page, 'Delete account');
  const screen = page.locator('app-delete-account');
  await expect(screen.getByRole('button', { name: 'Delete account' })).toBeDisabled();
  await screen.getByRole('checkbox').click();
  await screen.getByRole('button', { name: 'Delete account' }).click();

  const question = page.locator('app-code-confirmation');
  const code = Number(await question.locator('.code').textContent());
  await question.getByRole('textbox').fill(String(code === 100_000 ? code + 1 : code - 1));
  await expect(question.getByRole('button', { name: 'Delete' })).toBeDisabled();
  await question.getByRole('textbox').fill(String(code));
  await question.getByRole('button', { name: 'Delete' }).click();
  await expect(page.locator('app-login')).toBeVisible();
  expect(cloud.model.accounts.find(OWNER)).toBeUndefined();
  await signInAs(page, OWNER);
  await expect(page.getByText('Invalid username or password.')).toBeVisible();
});

test("users of a managing organisation can't delete their account, not even by opening the URL", async ({
  page,
  cloud,
  signIn,
}) => {
  Object.assign(cloud.model.accounts.find(OWNER)!, { yorbId: 'northwind-it', yorbSingleCustomerId: 'harbour' });
  await signIn(OWNER, '/account-management/delete-account');
  await expect(page.locator('app-account-management').getByText('Profile')).toBeVisible();
  // wait for the end of the page transition, during which both pages are visible
  await expect(page.locator('app-delete-account')).toHaveCount(0);
  await expect(page.getByText('Delete account')).toBeHidden();
});
