import { existsSync, readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { build, preview } from 'vite'

const newest = (path) =>
  statSync(path).isDirectory()
    ? Math.max(0, ...readdirSync(path).map((name) => newest(join(path, name))))
    : statSync(path).mtimeMs

const SOURCES = ['src', 'public', 'hybrid', 'index.html', 'vite.config.ts', 'package-lock.json']

/** Builds the app when its sources changed, then serves it with the demonstration backend; port 0 is any free one. */
export async function serve(options) {
  const isFresh =
    existsSync('dist/index.html') && Math.max(...SOURCES.map(newest)) <= statSync('dist/index.html').mtimeMs
  if (!isFresh) {
    console.log('Building the app…')
    await build({ logLevel: 'warn' })
  }
  return preview({ preview: options })
}
