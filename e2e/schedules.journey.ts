/*
 * Takes schedules through their pages in a browser: creating one that runs past midnight, editing,
 * deleting, failed saves, reading without a connection, and read-only access. The locators limit
 * most steps to one visible page, and pickTime sets the times. The order of the steps matters,
 * because later ones open a schedule by the name saved before, and the read-only user has to see
 * what the owner stored.
 */
import { back, done, expect, shown, test } from './journey';
import type { Page } from '@playwright/test';

const list = (page: Page) => shown(page, 'app-schedule-list');
const schedule = (page: Page) => shown(page, 'app-schedule-identification');
const day = (page: Page) => shown(page, 'app-schedule-variable-day');

/**
 * Works through the field's dialog, but assigns the value to the ion-datetime element directly,
 * which avoids scrolling its wheels; the date part is a filler. The picker has to be hidden again
 * at the end, because the next call looks for a visible one.
 */
async function pickTime(page: Page, id: string, label: string, time: string) {
  await shown(page, `#${id}`).click();
  await expect(page.getByRole('dialog', { name: label })).toBeVisible();
  const picker = page.locator('ion-datetime:visible');
  await picker.evaluate((element, value) => Object.assign(element, { value }), `1970-01-01T${time}:00`);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(picker).toBeHidden();
}

test('the user creates a schedule that crosses midnight, edits it, and deletes a schedule that a policy uses', async ({
  page,
  cloud,
  signIn,
}) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/policies/schedules');
  await list(page).getByTestId('schedule-create-button').click();
  await schedule(page).getByLabel('Name').fill('Kitchen hours');
  await schedule(page).getByText('Variable', { exact: true }).click();
  await schedule(page).getByTestId('schedule-day-friday').click();
  await expect(day(page)).toContainText('Friday operating hours');
  await day(page).getByText('Active between a start and end time').click();
  await pickTime(page, 'schedule-time-range-start', 'Start time', '17:00');
  await pickTime(page, 'schedule-time-range-end', 'End time', '01:00');
  await expect(day(page).getByText('Next day')).toBeVisible();
  await back(page);
  // 17:00 to 01:00 ends on the next day, so the range is split at midnight: Friday gets 5:00 PM to
  // 11:59 PM, and Saturday the first hour.
  await expect(schedule(page).getByTestId('schedule-day-friday')).toContainText('5:00 PM - 11:59 PM');
  await expect(schedule(page).getByTestId('schedule-day-saturday')).toContainText('12:00 AM - 1:00 AM');
  await done(page).click();
  await list(page).getByText('Kitchen hours').click();
  await expect(schedule(page).getByTestId('schedule-day-saturday')).toContainText('12:00 AM - 1:00 AM');

  await schedule(page).getByLabel('Name').fill('Café hours');
  await schedule(page).getByTestId('header-close-button').click();
  await list(page).getByText('Kitchen hours').click();
  await expect(schedule(page).getByLabel('Name')).toHaveValue('Kitchen hours');
  await back(page);

  const { network } = cloud.model.sites.all.find(({ id }) => id === 'harbour-hotel')!;
  // The schedule must be in use by a policy, because the confirmation below warns about exactly
  // that.
  const followed = network.schedules.find(({ id }) => network.policies.some(({ scheduleId }) => scheduleId === id))!;
  await list(page).getByTestId(`schedule-${followed.id}`).click();
  await schedule(page).getByTestId('header-more-options-button').click();
  await page.getByText('Delete schedule').click();
  await expect(page.getByText('Policies referencing this schedule will always be active.')).toBeVisible();
  await page.getByRole('button', { name: 'Delete schedule' }).last().click();
  // The list has to be visible first, as the deleted name would also count as hidden while another
  // page is shown.
  await expect(list(page).getByText('Kitchen hours')).toBeVisible();
  await expect(list(page).getByText(followed.name, { exact: true })).toBeHidden();
});

test("a schedule that can't be saved stays open with its input, and a user with read-only access sees all of it", async ({
  page,
  cloud,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500|ERR_|[Ff]ailed|connection lost/);
  const address = '/site/harbour-hotel/policies/schedules/schedule-details/night';
  await signIn('owner@demo.example', `${address}/schedule-variable-day`);
  await schedule(page).getByLabel('Name').fill('Quiet hours');
  cloud.faults.list = [{ path: '/schedules', kind: 'failing' }];
  await done(page).click();
  await expect(page.getByText("Quiet hours wasn't saved. Your changes are still here.")).toBeVisible();
  await expect(schedule(page).getByLabel('Name')).toHaveValue('Quiet hours');
  // This time the change is stored and just the answer is missing, so the app has to find out by
  // itself that the save worked.
  cloud.faults.list = [{ path: '/schedules', method: 'PUT', kind: 'lostResponse' }];
  await done(page).click();
  await expect(list(page).getByText('Quiet hours'), 'it is there, though no answer has come').toBeVisible();
  cloud.faults.list = [];

  await list(page).getByText('Quiet hours').click();
  await expect(schedule(page).getByLabel('Name')).toHaveValue('Quiet hours');
  cloud.phone.change({ isOnline: false });
  await back(page);
  await list(page).getByText('Quiet hours').click();
  await expect(schedule(page).getByLabel('Name'), 'opens without a connection').toHaveValue('Quiet hours');
  cloud.phone.change({ isOnline: true });

  // A different user now opens the same schedule, so the new name has to come from the cloud.
  await signIn('viewer@demo.example', address);
  await expect(schedule(page).getByLabel('Name')).toHaveValue('Quiet hours');
  await expect(schedule(page).getByLabel('Name')).toHaveAttribute('readonly');
  await expect(schedule(page).getByTestId('header-more-options-button')).toBeHidden();
  await expect(schedule(page).locator('#schedule-time-range-start-readonly')).toBeVisible();
});
