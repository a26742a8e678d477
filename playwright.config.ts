import { rmSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'
import { findLightChromium } from './scripts/chromium.mjs'
import './scripts/environment'
import { PHONE } from './tests/support/phone'

/** Each run builds into its own folder, so that `npm start` and other test runs can go on at the same time. */
const outDir = `node_modules/.cache/browser-tests/${process.pid}`
process.on('exit', () => rmSync(outDir, { recursive: true, force: true }))
// If the terminal is closed, exit in the normal way, so that Playwright stops its server.
process.on('SIGHUP', () => process.exit(1))

export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: Math.max(2, Math.min(6, availableParallelism() - 2)),
  // The report lists a test that passes only on a retry as flaky.
  retries: process.env.CI ? 2 : 0,
  // Long timeouts, because a busy machine is slow. Only failing tests wait this long.
  timeout: 120_000,
  expect: { timeout: 15_000 },
  reporter: 'list',
  webServer: {
    // Without `--bypass-lock`, Vite refuses to start while `npm start` or another test run is active.
    command: `npx vite build --bypass-lock --mode demo --logLevel warn --outDir ${outDir} && npx vite preview --bypass-lock --outDir ${outDir} --port 0`,
    // Playwright stores the port of the server in the environment variable APP_PORT.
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
