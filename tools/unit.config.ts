import { defineConfig } from 'vitest/config';

// allows for slow machines
export default defineConfig({ test: { testTimeout: 30_000, hookTimeout: 30_000, retry: 2, silent: 'passed-only' } });
