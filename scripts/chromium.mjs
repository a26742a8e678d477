import { spawnSync } from 'node:child_process'

export function firstInstalled(...commands) {
  for (const command of commands) {
    const { status, stdout } = spawnSync('which', [command], { encoding: 'utf8' })
    if (status === 0) return stdout.trim()
  }
}

/** Returns the path of the full browser, which supports camera and video. */
export const findChromium = () =>
  process.env.CHROMIUM || firstInstalled('chromium', 'chromium-browser', 'google-chrome')

/** Returns the path of the headless browser, which opens pages faster, or else of the full browser. */
export const findLightChromium = () =>
  process.env.CHROMIUM || firstInstalled('chromium-headless-shell') || findChromium()
