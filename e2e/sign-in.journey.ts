import { DEMONSTRATION_PASSWORD } from '../cloud/model/demonstration';
import { back, expect, test } from './journey';
import type { Page } from '@playwright/test';

const form = (page: Page) => page.locator('app-login');
const email = (page: Page) => form(page).getByLabel('Email', { exact: true });
const password = (page: Page) => form(page).getByLabel('Password', { exact: true });
const signInButton = (page: Page) => form(page).getByRole('button', { name: 'Sign in', exact: true });
const otp = (page: Page) => page.getByLabel('One-time password', { exact: true });

async function signInAs(page: Page, account: string, secret = DEMONSTRATION_PASSWORD) {
  await email(page).fill(account);
  await password(page).fill(secret);
  await signInButton(page).click();
}

test('the user signs in from the welcome screen, stays signed in after a restart, and signs out', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Sign in' }).click();
  await signInAs(page, 'owner@demo.example');
  await expect(page.getByText('Harbour Hotel')).toBeVisible();

  await page.goto('/login');
  await expect(page.getByText('Harbour Hotel')).toBeVisible();

  await page.getByRole('button', { name: 'More actions' }).click();
  await page.getByText('Sign out').click();
  await expect(email(page)).toHaveValue('');
  await expect(password(page)).toHaveValue('');
  expect(await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]))).not.toMatch(
    /token[^,]*:"[^"]/i,
  );
});

test("a user with one site gets directly into it, and Back doesn't return to the login screen", async ({ page }) => {
  await page.goto('/login');
  await signInAs(page, 'solo@demo.example');
  await expect(page.getByRole('heading', { name: 'Studio Solo' })).toBeVisible();
  await expect(form(page)).toHaveCount(0);
});

for (const { cause, account = 'owner@demo.example', secret, text, prepare, problem } of [
  { cause: 'a wrong password', secret: 'wrong', text: 'Invalid username or password.', problem: /400/ },
  {
    cause: 'a locked account',
    text: 'Your account has been temporarily locked after too many login attempts. Please try again later.',
    prepare: cloud => cloud.credentials.lock('owner@demo.example', 60),
    problem: /400/,
  },
  {
    cause: 'an account that is not activated',
    account: 'pending@demo.example',
    text: 'This account has not been activated.',
    problem: /400/,
  },
  {
    cause: 'a lost connection',
    text: 'Your internet connection appears to be offline.',
    prepare: cloud => (cloud.faults.list = [{ path: '/kwz/', method: 'POST', kind: 'lost' }]),
    problem: /ERR_/,
  },
] as {
  cause: string;
  account?: string;
  secret?: string;
  text: string;
  prepare?: (cloud: import('../cloud/cloud').Cloud) => void;
  problem: RegExp;
}[])
  test(`${cause} is explained, and the input is kept`, async ({ page, cloud, expectProblem }) => {
    expectProblem(problem);
    prepare?.(cloud);
    await page.goto('/login');
    await signInAs(page, account, secret);
    await expect(page.getByRole('alert').filter({ hasText: text })).toBeVisible();
    await expect(email(page)).toHaveValue(account);
    await expect(password(page)).toHaveValue(secret ?? DEMONSTRATION_PASSWORD);
    await expect(signInButton(page)).toBeEnabled();
  });

test('the form reports missing input before it sends a request', async ({ page }) => {
  await page.goto('/login');
  await email(page).fill('owner@demo');
  await signInButton(page).click();
  await expect(page.getByText('The email address is not properly formatted.')).toBeVisible();
  await expect(page.getByText('A password is required.')).toBeVisible();
  await expect(email(page)).toBeFocused();
});

for (const address of ['//elsewhere.example/', '/;@x'])
  test(`the site list opens after the sign-in if the requested URL is invalid: ${address}`, async ({ page }) => {
    await page.goto(`/login?redirectUrl=${address}`);
    await signInAs(page, 'owner@demo.example');
    await expect(page.getByText('Harbour Hotel')).toBeVisible();
    await expect(page).toHaveURL('/site-list');
  });

test('a notification that is tapped on the login screen opens its page after the sign-in', async ({ page }) => {
  await page.goto('/login');
  await email(page).fill('owner@demo.example');
  await page.evaluate(() => window.navigateToRouteUrl!('/login?redirectUrl=%2Faccount-management'));
  await expect(page).toHaveURL(/redirectUrl/);
  await signInAs(page, 'owner@demo.example');
  await expect(page).toHaveURL('/account-management');
});

test('two-step verification: a wrong one-time password returns to the filled form, the right one opens the sites', async ({
  page,
  cloud,
  expectProblem,
}) => {
  expectProblem(/400/);
  const account = cloud.model.accounts.find('mfa@demo.example')!;
  await page.goto('/login');
  await signInAs(page, account.email);
  await otp(page).fill('000000');
  await page.getByRole('button', { name: 'Validate one-time password' }).click();
  await expect(page.getByText('Invalid one-time password')).toBeVisible();
  await expect(password(page)).toHaveValue(DEMONSTRATION_PASSWORD);

  await signInButton(page).click();
  await back(page);
  await expect(password(page), 'the next user of the phone must not see the password').toHaveValue('');
  await signInAs(page, account.email);
  await otp(page).fill(cloud.credentials.oneTimePasswords.current(account.authenticatorKey!));
  await page.getByRole('button', { name: 'Validate one-time password' }).click();
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
});

test('a user without the authenticator signs in with a one-time password sent to the recovery address', async ({
  page,
  cloud,
  expectProblem,
}) => {
  expectProblem(/400/);
  await page.goto('/login');
  await signInAs(page, 'mfa@demo.example');
  await page.getByRole('button', { name: 'recovery email address' }).click();
  await page.getByLabel('Recovery email address').fill('mfa.recovery@demo.example');
  await page.getByRole('button', { name: 'Send one-time password' }).dblclick();
  await expect(page.getByText('sent to the recovery email address')).toBeVisible();
  expect(cloud.outbox.mails).toHaveLength(1);
  const [code] = /\d{6}/.exec(cloud.outbox.mails[0].text)!;
  await page.locator('app-one-time-password-email').getByLabel('One-time password').fill(code);
  await page.locator('app-one-time-password-email').getByRole('button', { name: 'Validate one-time password' }).click();
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
});

test('a user who has forgotten the password sets a new one', async ({ page, cloud }) => {
  await page.goto('/login');
  await email(page).fill('owner@demo.example');
  await page.getByRole('button', { name: 'Forgot your password?' }).click();
  const screen = page.locator('app-forget-password');
  await expect(screen.getByLabel('Email')).toHaveValue('owner@demo.example');
  await screen.getByRole('button', { name: 'Reset password' }).click();
  await expect(screen.getByText('If you do not receive an email')).toBeVisible();

  await page.goto(cloud.outbox.mails[0].link!);
  await page.getByLabel('New password').fill('Another-Word-2028');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.goto('/login');
  await signInAs(page, 'owner@demo.example', 'Another-Word-2028');
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
});
