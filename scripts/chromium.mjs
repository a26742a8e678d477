import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { createRequire } from 'node:module'

export function firstInstalled(...commands) {
  for (const command of commands) {
    const { status, stdout } = spawnSync('which', [command], { encoding: 'utf8' })
    if (status === 0) return stdout.trim()
  }
}

const CHROME_ON_MACOS = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'

/** Returns the path of the browser that `npx playwright install chromium` has downloaded. */
function findDownloaded() {
  // Not imported at the top, because install.mjs uses this file before the packages are installed.
  const path = createRequire(import.meta.url)('@playwright/test').chromium.executablePath()
  return existsSync(path) ? path : undefined
}

/** Returns the path of the full browser, which supports camera and video. */
export const findChromium = () =>
  process.env.CHROMIUM ||
  firstInstalled('chromium', 'chromium-browser', 'google-chrome', CHROME_ON_MACOS) ||
  findDownloaded()

/** Returns the path of the headless browser, which opens pages faster, or else of the full browser. */
export const findLightChromium = () =>
  process.env.CHROMIUM || firstInstalled('chromium-headless-shell') || findChromium()
