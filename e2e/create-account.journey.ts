import { expect, test } from './journey';

test('a new user creates an account, confirms the e-mail address and is signed in after returning to the application', async ({
  page,
  cloud,
  context,
  expectProblem,
}) => {
  expectProblem(/400/);
  await page.goto('/');
  await page.getByRole('button', { name: 'Create an account' }).click();
  await page.getByLabel('Email', { exact: true }).fill('first@customer.example');
  await page.getByLabel('Create a new password').fill('simple-word-2');
  await expect(page.getByText('The password does not meet the requirements')).toBeVisible();
  await page.getByLabel('Create a new password').fill('Simple-Word-2');
  const create = page.getByRole('button', { name: 'Create account' });
  await expect(create).toBeDisabled();

  await page.getByRole('checkbox', { name: /personalized emails/ }).click({ position: { x: 9, y: 9 } });
  await page.locator('app-select-block').click();
  await page.getByRole('radio', { name: 'Germany' }).click();
  await page.getByRole('checkbox', { name: /By using this service/ }).click({ position: { x: 9, y: 9 } });
  await create.click();

  await expect(page.getByText('first@customer.example')).toBeVisible();
  expect(cloud.model.accounts.find('first@customer.example')).toMatchObject({
    countryCode: 'DE',
    promotionalOffersEmailEnabled: true,
  });
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('This account has not been activated.')).toBeVisible();

  const mail = await context.newPage();
  await mail.goto(cloud.outbox.mails[0].link!);
  cloud.phone.change({ isPaused: true });
  cloud.phone.change({ isPaused: false });
  await expect(page.getByText('No sites are associated with the first@customer.example account.')).toBeVisible();
});

test('an address that already has an account is refused', async ({ page, expectProblem }) => {
  expectProblem(/400/);
  await page.goto('/create-account');
  await page.getByLabel('Email', { exact: true }).fill('owner@demo.example');
  await page.getByLabel('Create a new password').fill('Simple-Word-2');
  await page.getByRole('checkbox', { name: /By using this service/ }).click({ position: { x: 9, y: 9 } });
  await page.getByRole('button', { name: 'Create account' }).click();
  await expect(page.getByText('This email cannot be used to create an account.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Create account' })).toBeEnabled();
});

test('after a failed registration, the user can try again with the same input', async ({
  page,
  cloud,
  expectProblem,
}) => {
  expectProblem(/500/);
  cloud.faults.list = [{ path: '/kwz/api/v1/scim', method: 'POST', kind: 'failing', times: 1 }];
  await page.goto('/create-account');
  await page.getByLabel('Email', { exact: true }).fill('first@customer.example');
  await page.getByLabel('Create a new password').fill('Simple-Word-2');
  await page.getByRole('checkbox', { name: /By using this service/ }).click({ position: { x: 9, y: 9 } });
  await page.getByRole('button', { name: 'Create account' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByLabel('Email', { exact: true })).toHaveValue('first@customer.example');
  await page.getByRole('button', { name: 'Create account' }).click();
  await expect(page.getByText('Email verification')).toBeVisible();
});

test('after a lost response, the user is told to look for the e-mail, and can have it sent again', async ({
  page,
  cloud,
  expectProblem,
}) => {
  expectProblem(/500|ERR_|No response/);
  // the country can't be loaded when the page opens
  const countries = [{ status: 500 }, { json: { countryCode: 'DE', supportedCountryCodes: ['DE'] } }];
  await page.route('**/public/country', route => route.fulfill(countries.shift()));
  cloud.faults.list = [{ path: '/kwz/api/v1/scim', method: 'POST', kind: 'lostResponse', times: 1 }];
  await page.goto('/create-account');
  await page.getByLabel('Email', { exact: true }).fill('first@customer.example');
  await page.getByLabel('Create a new password').fill('Simple-Word-2');
  await page.getByRole('checkbox', { name: /By using this service/ }).click({ position: { x: 9, y: 9 } });
  await page.getByRole('button', { name: 'Create account' }).click();
  await expect(page.getByText('Email verification')).toBeVisible();
  const message = page.locator('#check-confirmation-email-page-login-error-message');
  await expect(message).toContainText('There was no response.');
  expect(cloud.model.accounts.find('first@customer.example')).toMatchObject({ countryCode: 'DE' });
  await page.getByText('Resend').click();
  await expect(page.getByText('Email has been resent.')).toBeVisible();
  await expect(message).toBeHidden();
});

for (const [reason, path, isOnline] of [
  ['there is no connection', '', false],
  ["the country can't be loaded", '/public/country', true],
] as const)
  test(`if ${reason}, the user is soon told that the registration failed`, async ({ page, cloud, expectProblem }) => {
    expectProblem(/ERR_|connection lost|HTTP 0/);
    if (path) cloud.faults.list = [{ path, kind: 'slow', delayMs: 60_000 }];
    await page.goto('/create-account');
    await page.getByLabel('Email', { exact: true }).fill('first@customer.example');
    await page.getByLabel('Create a new password').fill('Simple-Word-2');
    await page.getByRole('checkbox', { name: /By using this service/ }).click({ position: { x: 9, y: 9 } });
    cloud.phone.change({ isOnline });
    await page.getByRole('button', { name: 'Create account' }).click();
    await expect(page.getByText('Registration failed')).toBeVisible({ timeout: 10_000 });
    cloud.phone.change({ isOnline: true });
    cloud.faults.list = [];
    await page.getByRole('button', { name: 'Try again' }).click();
    await page.getByRole('button', { name: 'Create account' }).click();
    await expect(page.getByText('Email verification')).toBeVisible();
  });

test('a user who goes on to the sign-in page while the account is being created stays there', async ({
  page,
  cloud,
}) => {
  cloud.faults.list = [{ path: '/kwz/api/v1/scim', method: 'POST', kind: 'slow', delayMs: 2_000 }];
  await page.goto('/create-account');
  await page.getByLabel('Email', { exact: true }).fill('first@customer.example');
  await page.getByLabel('Create a new password').fill('Simple-Word-2');
  await page.getByRole('checkbox', { name: /By using this service/ }).click({ position: { x: 9, y: 9 } });
  await page.getByRole('button', { name: 'Create account' }).click();
  await page.getByText('Sign in', { exact: true }).click();
  await expect(page.locator('app-login')).toBeVisible();
  const progress = page.getByText('Creating account, please wait.');
  await expect(progress).toBeVisible();
  await expect(progress).toBeHidden();
  await expect(page).toHaveURL(/\/login$/);
  expect(cloud.model.accounts.find('first@customer.example')).toBeDefined();
});
