import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // allows for slow machines
    testTimeout: 30_000,
    hookTimeout: 30_000,
    retry: 2,
    silent: 'passed-only',
    // Don't fake `requestAnimationFrame`: Ionic renders all its components in the next frame. If a test with fake
    // frames ended too early, Ionic would wait for its frame forever and render nothing in the following test files.
    fakeTimers: {
      toFake: [
        'setTimeout',
        'clearTimeout',
        'setInterval',
        'clearInterval',
        'setImmediate',
        'clearImmediate',
        'Date',
        'performance',
      ],
    },
  },
});
