// @vitest-environment node
import { spawnSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname } from 'node:path'
import { expect, it } from 'vitest'

it('if apt has no browser, the one that Playwright downloads is installed and found', async () => {
  const folder = mkdtempSync(`${tmpdir()}/install-`)
  process.env.PLAYWRIGHT_BROWSERS_PATH = folder
  const browser = (await import('@playwright/test')).chromium.executablePath()
  mkdirSync(dirname(browser), { recursive: true })
  const commands = { which: 'command -v "$1"', 'apt-get': 'exit 100', sudo: '"$@"', npx: `: > '${browser}'` }
  for (const [name, script] of Object.entries(commands))
    writeFileSync(`${folder}/${name}`, `#!/bin/sh\n${script}\n`, { mode: 0o755 })

  const env = { PATH: folder, PLAYWRIGHT_BROWSERS_PATH: folder }
  const install = () => spawnSync(process.execPath, ['scripts/install.mjs', 'chromium'], { env }).status
  expect(install()).toBe(0)
  // The second run finds the browser and downloads nothing.
  rmSync(`${folder}/npx`)
  expect(install()).toBe(0)
  rmSync(folder, { recursive: true })
}, 60_000)
