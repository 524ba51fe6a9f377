import { defineConfig } from '@playwright/test';
import { findChromium } from './tools/chromium.mjs';

const browser = findChromium();
/**
 * A window can have a width with a fraction, as many phones do: 386.36 px. A viewport can't; it stands in where the browser makes
 * no window as narrow as a phone.
 */
const canBeNarrow = !!browser?.includes('headless-shell');

export default defineConfig({
  testDir: 'e2e',
  testMatch: '**/*.journey.ts',
  // the second opens the build for phones, which `npm test` makes while the first runs
  projects: [
    { name: 'browser', testIgnore: 'phone/**', outputDir: 'test-results/browser' },
    { name: 'phone', testMatch: 'phone/*.journey.ts', outputDir: 'test-results/phone' },
  ],
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // a busy machine may drop a frame that a journey waited for; what needed another try is listed as flaky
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
