// Installs missing packages and, with the argument "chromium", the browser. Most npm commands begin with it.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { findBrowser, findChromium, findCommand } from './chromium.mjs'

function run(command, ...args) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
  return spawnSync(command, args, { stdio: 'inherit', env }).status === 0
}

const packagesIn = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {})

function installPackages() {
  const installed = packagesIn('node_modules/.package-lock.json')
  const isMissing = ([path, { version, optional }]) => path && !optional && installed[path]?.version !== version
  if (!Object.entries(packagesIn('package-lock.json')).some(isMissing)) return
  if (!run('npm', 'ci', '--no-audit', '--no-fund')) process.exit(1)
}

function installChromium() {
  if (process.env.CHROMIUM) return
  const isRoot = process.getuid?.() === 0
  const hasApt = !!findCommand('apt-get')
  const apt = (...args) => run(...(isRoot ? [] : ['sudo']), 'apt-get', '-y', '-qq', ...args)
  // The headless browser is optional: it only saves time. Install it only where that needs no password.
  const wantsLight = isRoot && hasApt && findBrowser('chromium') && !findBrowser('chromium-headless-shell')
  if (findChromium() && !wantsLight) return
  if (hasApt) {
    apt('update')
    // Install all of them or none: Ubuntu has no `chromium-headless-shell`, and its `chromium` only starts a snap.
    apt('install', 'chromium', 'chromium-headless-shell', 'fonts-noto-cjk')
  }
  if (findChromium()) return
  const download = (...args) => run('npx', 'playwright', 'install', ...args, 'chromium')
  // The first call also installs system libraries. It fails for users without sudo rights, who may already have them.
  if ((hasApt && download('--with-deps')) || download()) return
  console.error('Found no browser for the tests. Install Google Chrome or Chromium, or set CHROMIUM=<path>.')
  process.exit(1)
}

installPackages()
if (process.argv.includes('chromium')) installChromium()
