import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))
process.chdir(root)

// Only a release has a deployment's settings: the demonstration and the checks must never reach a live backend.
for (const name of Object.keys(process.env)) if (name.startsWith('VITE_')) delete process.env[name]

export function run(command, args, options = {}) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', ...options })
  if (status !== 0) process.exit(status ?? 1)
}

const wanted = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {})

export function installPackages() {
  const installed = wanted('node_modules/.package-lock.json')
  const missing = Object.entries(wanted('package-lock.json')).some(
    ([path, { version, optional }]) => path && !optional && installed[path]?.version !== version,
  )
  if (missing) run('npm', ['ci', '--no-audit', '--no-fund'])
}

function firstInstalled(names) {
  for (const name of names) {
    const { status, stdout } = spawnSync('which', [name], { encoding: 'utf8' })
    if (status === 0) return stdout.trim()
  }
}

/** The whole browser, with camera and video. */
export const findChromium = () =>
  process.env.CHROMIUM || firstInstalled(['chromium', 'chromium-browser', 'google-chrome'])

const findShell = () => firstInstalled(['chromium-headless-shell'])

/** The browser without its windows, where there is one: it opens a page with a fraction of the work. */
export const findLightChromium = () => process.env.CHROMIUM || findShell() || findChromium()

export function installChromium() {
  if (process.env.CHROMIUM) return
  const isRoot = process.getuid?.() === 0
  // The light browser only saves time: nobody is asked for a password for it, and not every system has it.
  const wantsShell = isRoot && !findShell() && firstInstalled(['apt-get'])
  if (findChromium() && !wantsShell) return
  const apt = (start, ...args) => {
    const [command, ...rest] = [...(isRoot ? [] : ['sudo']), 'apt-get', '-y', '-qq', ...args]
    start(command, rest, { stdio: 'inherit', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
  }
  apt(spawnSync, 'update')
  if (!findChromium()) apt(run, 'install', 'chromium', 'fonts-noto-cjk')
  apt(spawnSync, 'install', 'chromium-headless-shell', 'fonts-noto-cjk')
}
