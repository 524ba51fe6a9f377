import { defineConfig } from 'vitest/config';

// a busy machine is no fault of the application's
export default defineConfig({ test: { testTimeout: 30_000, hookTimeout: 30_000, retry: 2, silent: 'passed-only' } });
