// @vitest-environment node
import { spawnSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname } from 'node:path'
import { afterAll, afterEach, expect, it, vi } from 'vitest'
import { findLightChromium } from './chromium.mjs'

// Holds the commands of a simulated machine, and the browser that Playwright downloads.
const folder = mkdtempSync(`${tmpdir()}/install-`)
// With only this folder in PATH, the installer finds no command of the real machine. Set the
// variables before the import of Playwright, so that its browser path lies in this folder too.
vi.stubEnv('PATH', folder)
vi.stubEnv('PLAYWRIGHT_BROWSERS_PATH', folder)
vi.stubEnv('CHROMIUM', undefined)
const downloaded = (await import('@playwright/test')).chromium.executablePath()
const download = `: > '${downloaded}'`

afterEach(() => rmSync(folder, { recursive: true }))
afterAll(() => void vi.unstubAllEnvs())

// In the Debian case, `apt-get` links each of its arguments to `browser`, so both Chromium names
// appear. In the last case, only the second `npx` call, without `--with-deps`, creates the file.
it.each<[machine: string, commands: Record<string, string>, browser: string]>([
  [
    'Debian',
    { browser: '', 'apt-get': `for name; do /bin/ln -sf browser "${folder}/$name"; done`, npx: 'exit 1' },
    `${folder}/chromium-headless-shell`,
  ],
  ['a machine whose apt has no browser', {}, downloaded],
  ['Ubuntu, whose "chromium" only asks for a snap', { chromium: 'exit 1' }, downloaded],
  [
    'a machine where the user may not install packages',
    { npx: `case "$*" in *--with-deps*) exit 1; esac; ${download}` },
    downloaded,
  ],
])(
  'installs a working browser on %s',
  (_, commands, browser) => {
    // The folder is removed after each test, so create it again, down to the place where
    // `download` writes.
    mkdirSync(dirname(downloaded), { recursive: true })
    // By default, `apt-get` fails, `sudo` runs its arguments and `npx` creates the browser file.
    // The commands of a case replace those of the same name.
    const machine = {
      which: `[ -x "${folder}/$1" ] && echo "${folder}/$1"`,
      'apt-get': 'exit 100',
      sudo: '"$@"',
      npx: download,
      ...commands,
    }
    for (const [name, script] of Object.entries(machine))
      writeFileSync(`${folder}/${name}`, `#!/bin/sh\n${script}\n`, { mode: 0o755 })

    // Node is started by its full path, because the simulated PATH does not contain it.
    const install = () => spawnSync(process.execPath, ['scripts/install.mjs', 'chromium']).status
    expect(install()).toBe(0)
    expect(findLightChromium()).toBe(browser)
    // The second run finds the browser and downloads nothing.
    rmSync(`${folder}/npx`)
    expect(install()).toBe(0)
  },
  60_000,
)
