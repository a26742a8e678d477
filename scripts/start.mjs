// Builds the app when its sources changed, then serves it with the demonstration backend.
import { existsSync, readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { installPackages } from './install.mjs'

installPackages()

const newest = (path) =>
  statSync(path).isDirectory()
    ? Math.max(0, ...readdirSync(path).map((name) => newest(join(path, name))))
    : statSync(path).mtimeMs

const sources = ['src', 'public', 'hybrid', 'index.html', 'vite.config.ts', 'package-lock.json']
const stale = !existsSync('dist/index.html') || Math.max(...sources.map(newest)) > statSync('dist/index.html').mtimeMs

const { build, preview } = await import('vite')
if (stale) await build()
const server = await preview()
server.printUrls()
