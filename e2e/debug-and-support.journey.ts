import { readFileSync } from 'node:fs';
import type { Page, Request } from '@playwright/test';
import { strFromU8, unzipSync } from 'fflate';
import { DEMONSTRATION_PASSWORD } from '../cloud/model/demonstration';
import { startCloud } from '../cloud/server';
import { expect, test } from './journey';

/** Waits for the last request that the application sends when it starts. At that time, the log file already exists. */
const startOf = (page: Page) => page.waitForResponse('**/api/mobileDevice');

test.beforeEach(({ cloud }) => cloud.phone.change({ platform: 'android' }));

test("choosing another server takes effect at once and doesn't send it any token", async ({ page, cloud, signIn }) => {
  const other = await startCloud({ port: 0 });
  try {
    other.cloud.model.accounts.add({ email: 'tester@other.example', password: DEMONSTRATION_PASSWORD });
    const hasStarted = startOf(page);
    await signIn('owner@demo.example', '/debug-and-support');
    await hasStarted;
    const screen = page.locator('app-debug-and-support');
    await expect(screen.getByText('App Version: 3.2.1.0 (32)')).toBeVisible();
    await expect(screen.getByRole('button', { name: 'Save' })).toBeHidden();
    await screen.getByRole('radio', { name: 'Custom (file)' }).click();
    const { restApiUrl, healthApiUrl, ssoFqdn, ssoRedirectUrl } = other.cloud.addresses();
    await screen
      .getByRole('textbox', { name: 'Custom (file)' })
      .fill(JSON.stringify({ restApiUrl, healthApiUrl, ssoFqdn, ssoRedirectUrl }));

    const requests: Request[] = [];
    page.on('request', request => requests.push(request));
    await screen.getByRole('button', { name: 'Save' }).click();
    const form = page.locator('app-login');
    await form.getByLabel('Email', { exact: true }).fill('tester@other.example');
    await form.getByLabel('Password', { exact: true }).fill(DEMONSTRATION_PASSWORD);
    const toOther = requests.filter(request => request.url().includes(`:${other.cloud.settings.port}/`));
    expect(toOther.filter(request => request.headers()['authorization'])).toEqual([]);
    await form.getByRole('button', { name: 'Sign in', exact: true }).click();
    await expect(page.getByText('tester@other.example')).toBeVisible();

    const own = requests
      .filter(request => request.url().startsWith(cloud.addresses().restApiUrl))
      .map(request => new URL(request.url()).pathname);
    expect(own.filter(path => /^\/(api|public|health)\b/.test(path))).toEqual([]);
    expect(other.cloud.problems).toEqual([]);
  } finally {
    await other.stop();
  }
});

test('the support package contains the log, but no secrets', async ({ page, expectProblem }) => {
  expectProblem(/mailto/);
  await page.goto('/login');
  const form = page.locator('app-login');
  await form.getByLabel('Email', { exact: true }).fill('owner@demo.example');
  await form.getByLabel('Password', { exact: true }).fill(DEMONSTRATION_PASSWORD);
  const hasStarted = startOf(page);
  await form.getByRole('button', { name: 'Sign in', exact: true }).click();
  await expect(page.getByText('Harbour Hotel')).toBeVisible();
  await hasStarted;

  await page.goto('/debug-and-support');
  await page.getByLabel('Recipient').fill('support@vantrel.example');
  await page.getByLabel('Subject').fill('<b>Slow</b>');
  const downloading = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Send' }).click();
  const download = await downloading;
  expect(download.suggestedFilename()).toBe('support.zip');
  const files = Object.entries(unzipSync(readFileSync(await download.path())));
  expect(files.map(([name]) => name)).toEqual([expect.stringMatching(/^\d{4}-\d\d-\d\d_log\.txt$/)]);
  const log = strFromU8(files[0][1]);
  expect(log).toContain('New route url: /site-list');
  expect(log).not.toMatch(/eyJ|token=|code=/i);
  expect(log).not.toContain(DEMONSTRATION_PASSWORD);
});
