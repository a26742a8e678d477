import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'
import { findLightChromium } from './scripts/install.mjs'
import { PHONE } from './tests/support/phone'

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: Math.max(2, Math.min(6, availableParallelism() - 2)),
  // A journey that passes only when tried again is listed as flaky.
  retries: process.env.CI ? 2 : 0,
  // Generous, since a busy machine is no fault; only a failing test waits so long.
  timeout: 120_000,
  expect: { timeout: 15_000 },
  reporter: [['list', { printSteps: false }]],
  use: {
    baseURL: process.env.TEST_URL,
    ...PHONE,
    actionTimeout: 20_000,
    trace: 'off',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findLightChromium() },
  },
})
