import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { createRequire } from 'node:module'

/** Returns the path of a command, or undefined if it is not installed. */
export function findCommand(command) {
  const { status, stdout } = spawnSync('which', [command], { encoding: 'utf8' })
  return status === 0 ? stdout.trim() : undefined
}

/** Returns the path of the first browser that works. Ubuntu's `chromium` fails if its snap is not installed. */
export function findBrowser(...commands) {
  for (const command of commands) {
    const path = findCommand(command)
    if (path && spawnSync(path, ['--version']).status === 0) return path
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
  findBrowser('chromium', 'chromium-browser', 'google-chrome', CHROME_ON_MACOS) ||
  findDownloaded()

/** Returns the path of the headless browser, which opens pages faster, or else of the full browser. */
export const findLightChromium = () => process.env.CHROMIUM || findBrowser('chromium-headless-shell') || findChromium()
