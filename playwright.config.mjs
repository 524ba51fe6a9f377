import { defineConfig } from '@playwright/test';
import { findChromium } from './tools/chromium.mjs';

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
    // as large as the window, since only that can have a width with a fraction, as many phones do: 386.36 px
    viewport: null,
    hasTouch: true,
    locale: 'en-US',
    timezoneId: 'Europe/Berlin',
    trace: 'retain-on-failure',
    launchOptions: { executablePath: findChromium(), args: ['--force-device-scale-factor=1.1', '--window-size=386,844', ...(process.getuid?.() === 0 ? ['--no-sandbox'] : [])] },
  },
});
