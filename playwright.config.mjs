import { defineConfig } from '@playwright/test';
import { findChromium } from './tools/chromium.mjs';

const browser = findChromium();
/**
 * Whether the browser can open windows as narrow as a phone. If so, the tests use a window that is 386.36 px wide: many
 * phones have a fractional width, which Playwright's viewport can't have.
 */
const canBeNarrow = !!browser?.includes('headless-shell');

export default defineConfig({
  testDir: 'e2e',
  testMatch: '**/*.journey.ts',
  // the second project tests the phone build, which `npm test` creates while the first project runs
  projects: [
    { name: 'browser', testIgnore: 'phone/**', outputDir: 'test-results/browser' },
    { name: 'phone', testMatch: 'phone/*.journey.ts', outputDir: 'test-results/phone' },
  ],
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // a busy machine may drop a frame that a test waits for; tests that pass at the second attempt are listed as flaky
  retries: process.env.CI ? 2 : 1,
  timeout: 120_000,
  expect: { timeout: 30_000 },
  reporter: 'list',
  use: {
    viewport: canBeNarrow ? null : { width: 390, height: 844 },
    hasTouch: true,
    locale: 'en-US',
    timezoneId: 'Europe/Berlin',
    trace: 'retain-on-failure',
    launchOptions: {
      executablePath: browser,
      args: [
        ...(canBeNarrow ? ['--force-device-scale-factor=1.1', '--window-size=386,844'] : []),
        ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      ],
    },
  },
});
