import { back, BROKEN_TEXT, done, expect, shown, test } from './journey';
import { SCREENS } from './screens';
import axe, { type AxeResults } from 'axe-core';

interface CheckedWindow {
  axe: { run(where: object, options: object): Promise<AxeResults> };
  navigateToRouteUrl(address: string): void;
}

/** Accessibility rules that are disabled, because they report no real problems in this application. */
const RULES = {
  // requires all content to be inside landmarks, which the tab bar of a site isn't
  region: { enabled: false },
  // a component always has the same heading level, whether it is below a section or directly below the page title
  'heading-order': { enabled: false },
  // ports and the topology display abbreviations, but their accessible names contain the full words
  'label-content-name-mismatch': { enabled: false },
};
const PARTS = 4;

for (let part = 0; part < PARTS; part++) {
  test(`all screens pass the accessibility checks, part ${part + 1} of ${PARTS}`, async ({ page, cloud, signIn }) => {
    // start on a page that isn't tested first: opening the current page again doesn't fire `ionViewDidEnter`
    await signIn('owner@demo.example', '/about');
    const accountId = cloud.model.accounts.find('owner@demo.example')!.id;
    await expect(page.locator('app-about')).toBeVisible();
    await page.waitForFunction(() => 'navigateToRouteUrl' in window);
    await page.evaluate(axe.source);
    const findings: string[] = [];
    for (const address of SCREENS.filter((_, index) => index % PARTS === part)) {
      // retry: at the first attempt, a sub-page of an editor may redirect to the editor's main page, which loads the
      // data that the sub-page needs
      await expect(async () => {
        await page.evaluate(
          async to => {
            const entered = new Promise(resolve =>
              document.addEventListener('ionViewDidEnter', resolve, { capture: true, once: true }),
            );
            (window as unknown as CheckedWindow).navigateToRouteUrl(to);
            await entered;
          },
          address.replace(/profile\/$/, `$&${accountId}`),
        );
        await page.waitForTimeout(500);
        // wait until all animations have ended, except those of spinners, which never end
        await page.waitForFunction(() => {
          const isMoving = document
            .getAnimations()
            .some(
              ({ effect, playState }) => playState === 'running' && effect?.getComputedTiming().endTime !== Infinity,
            );
          return (
            !isMoving &&
            !document.querySelector('.ion-page-invisible, .ion-page[style*=pointer-events], app-pending-state')
          );
        });
        expect(page.url(), 'the screen must open to be checked').toContain(address);
      }).toPass();
      const violations = await page.evaluate(async rules => {
        const { violations } = await (window as unknown as CheckedWindow).axe.run(
          { exclude: ['.ion-page-hidden'] },
          { rules, resultTypes: ['violations'] },
        );
        return violations.map(
          ({ id, nodes }) =>
            `${id}: ${nodes
              .map(({ target, failureSummary }) => `${target.join(' ')} ${failureSummary}`)
              .slice(0, 3)
              .join(' | ')}`,
        );
      }, RULES);
      findings.push(...violations.map(violation => `${address}: ${violation}`));
      const names = await page.evaluate(() =>
        [...document.querySelectorAll<HTMLElement>('[title], [aria-label]')].flatMap(one => [one.title, one.ariaLabel]),
      );
      const brokenNames = names.filter(name => name && new RegExp(BROKEN_TEXT).test(name));
      findings.push(...brokenNames.map(name => `${address}: an element is called "${name}"`));
    }
    expect(findings).toEqual([]);
  });
}

test('a screen reader announces each new page, and going back restores the focus', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/tabs/clients/client-list');
  for (const name of ['Luggage scanner', 'Accounts']) {
    const row = shown(page, `.list-row:has-text("${name}")`);
    await row.click();
    await expect(shown(page, 'h1')).toHaveText('Client Details');
    await expect(shown(page, 'h1')).toBeFocused();
    await back(page);
    await expect(row).toBeFocused();
    await expect(page).toHaveTitle(/^Clients/);
  }
  // a tapped tab keeps the focus, both in the tab bar and at the top of a page
  for (const [tab, title] of [
    ['Devices', 'Devices'],
    ['Topology', 'Devices'],
    ['Applications', 'Applications'],
  ]) {
    await page.getByRole('tab', { name: tab }).last().click();
    await expect(shown(page, 'h1')).toHaveText(title);
    await expect(page.getByRole('tab', { name: tab, selected: true }).last()).toBeFocused();
  }
  const segment = shown(page, 'app-application-pie-chart').getByRole('button').first();
  await segment.press('Enter');
  await expect(shown(page, 'app-application-details h1')).toBeFocused();
  await back(page);
  await expect(segment).toBeFocused();
});

test('a screen reader announces that an editor has saved the changes', async ({ page, cloud, signIn }) => {
  const { network } = cloud.model.sites.find('harbour-hotel')!;
  await signIn('owner@demo.example', `/site/harbour-hotel/network/network-wired-overview/${network.management.id}`);
  await shown(page, 'app-network-wired-overview').getByRole('textbox', { name: 'Name' }).fill('Back office');
  await done(page).click();
  await expect(page.locator('[aria-live]').getByText('Saved', { exact: true })).toBeAttached();
});

test('a menu can be used with the keyboard, and Escape returns the focus to its button', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site-list');
  const more = page.getByRole('button', { name: 'More actions' });
  const actions = page.locator('ion-popover').getByRole('list').getByRole('button');
  await more.press('Enter');
  // the menu gets the focus when it has opened
  await expect(page.locator('ion-popover')).toBeFocused();
  for (const [key, index] of [
    ['ArrowDown', 0],
    ['ArrowDown', 1],
    ['End', -1],
    ['ArrowUp', -2],
    ['Home', 0],
  ] as const) {
    await page.keyboard.press(key);
    await expect(actions.nth(index < 0 ? (await actions.count()) + index : index), key).toBeFocused();
  }
  await page.keyboard.press('Escape');
  await expect(actions).toHaveCount(0);
  await expect(more).toBeFocused();
});

test('the page behind the side menu is disabled until the menu closes', async ({ page, signIn }) => {
  await signIn('owner@demo.example', '/site/harbour-hotel/home');
  const opener = page.locator('#home-menu-button');
  await opener.press('Enter');
  await expect(page.locator('ion-menu')).toBeFocused();
  await opener.focus();
  await expect(opener).not.toBeFocused();
  await page.keyboard.press('Escape');
  await expect(opener).toBeFocused();
});
