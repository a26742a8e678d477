import { spawnSync } from 'node:child_process'

export function firstInstalled(...commands) {
  for (const command of commands) {
    const { status, stdout } = spawnSync('which', [command], { encoding: 'utf8' })
    if (status === 0) return stdout.trim()
  }
}

/** The full browser, with camera and video. */
export const findChromium = () =>
  process.env.CHROMIUM || firstInstalled('chromium', 'chromium-browser', 'google-chrome')

/** The browser without windows, if installed: it opens pages with much less work. */
export const findLightChromium = () =>
  process.env.CHROMIUM || firstInstalled('chromium-headless-shell') || findChromium()
