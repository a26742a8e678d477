import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'
import { findLightChromium } from './scripts/chromium.mjs'
import { removeSettings } from './scripts/environment'
import { PHONE } from './tests/support/phone'

removeSettings()

/** Not `dist`, so that `npm start` can run at the same time. */
const outDir = 'node_modules/.cache/journeys'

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
  reporter: 'list',
  webServer: {
    command: `npx vite build --mode demo --logLevel warn --outDir ${outDir} && npx vite preview --outDir ${outDir} --port 0`,
    // Any free port. The group's name is that of the environment variable.
    wait: { stdout: /Local.*\D(?<app_port>\d{4,5})/ },
    timeout: 300_000,
  },
  use: {
    baseURL: `http://localhost:${process.env.APP_PORT}`,
    ...PHONE,
    actionTimeout: 20_000,
    trace: 'off',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findLightChromium() },
  },
})
