import config from './playwright.config.mjs';
export default { ...config, timeout: 400_000, expect: { timeout: 60_000 }, use: { ...config.use, trace: 'off', actionTimeout: 60_000 } };
