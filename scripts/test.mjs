// Checks the whole project: every step, or the one that is named, with arguments for its tool.
import { installChromium, installPackages } from './install.mjs'

installPackages()
const { sources } = await import('./check/files.mjs')
const { inTurn } = await import('./check/lock.mjs')
const { tool } = await import('./check/tool.mjs')
const { appFiles, checkTypes } = await import('./check/types.mjs')

const [named, ...args] = process.argv.slice(2)
const shown = { shown: true }

/** The app apart from the rest: together they would need more memory than a small machine has. */
async function types() {
  const rest = [...sources.filter((file) => !appFiles.includes(file)), 'vite.config.ts', 'playwright.config.ts']
  const results = [await checkTypes('app', appFiles, shown), await checkTypes('rest', rest, shown)]
  return { ok: results.every(({ ok }) => ok) }
}

function journeys() {
  installChromium()
  return tool('playwright', ['test', ...args], shown)
}

const steps = {
  formatted: () => tool('prettier', ['--cache', '--log-level', 'warn', '--check', '.'], shown),
  types,
  lint: () => tool('eslint', ['--cache', '--cache-location', 'node_modules/.cache/eslint/', '.'], shown),
  unit: () => tool('vitest', ['run', ...args], shown),
  build: () => tool('vite', ['build', '--logLevel', 'warn'], shown),
  journeys,
}

async function run() {
  for (const name of named ? [named] : Object.keys(steps)) {
    if (!named) console.log(`\n== ${name}`)
    if (!(await steps[name]()).ok) process.exit(1)
  }
}

// Types have slots of their own, and a run with arguments is a small one.
await (named === 'types' || args.length ? run() : inTurn('whole', run))
