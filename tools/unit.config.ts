import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // allows for slow machines
    testTimeout: 30_000,
    hookTimeout: 30_000,
    retry: 2,
    silent: 'passed-only',
    // Animation frames stay real: Ionic renders all its components in the next frame. If a test ended before a fake
    // frame, no component would be rendered in the test files after it.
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
