// Checks the whole project: every step, or the one that is named, with arguments for its tool.
import { installChromium, installPackages } from './install.mjs'

installPackages()
const { sources } = await import('./check/files.mjs')
const { inTurn } = await import('./check/lock.mjs')
const { tellFailure, tool } = await import('./check/tool.mjs')
const { appFiles, checkTypes } = await import('./check/types.mjs')

const [named, ...args] = process.argv.slice(2)
/** A run of everything tells only what failed, unless its log is kept. */
const shown = !!named || !!process.env.CI
const brief = shown ? [] : ['--reporter=dot']

/** The app apart from the rest: together they would need more memory than a small machine has. */
async function types() {
  const rest = [...sources.filter((file) => !appFiles.includes(file)), 'vite.config.ts', 'playwright.config.ts']
  const results = [await checkTypes('app', appFiles, { shown }), await checkTypes('rest', rest, { shown })]
  return { ok: results.every(({ ok }) => ok), output: results.map(({ output }) => output).join('') }
}

/** What `polyfills.ts` fills in, and what packages use only where it is there. */
const KNOWN = ['ArrayPrototypeAt', 'StringReplaceAll', 'SharedArrayBuffer']
const FROM_VUE = ['ArrayToReversed', 'ArrayToSorted', 'ArrayToSpliced']

/** The built files know nothing that the oldest browsers (`browserslist` in package.json) do not. */
async function build() {
  const built = await tool('vite', ['build', '--logLevel', 'warn'], { shown })
  if (!built.ok) return built
  // Beside the upload page lies the store's client, which looks for itself what there is.
  const files = ['dist/*.js', 'dist/assets/*.js', 'dist/hybrid/files/oss_upload*.js']
  const options = ['--module', '--checkFeatures', `--ignore=${[...KNOWN, ...FROM_VUE]}`]
  return tool('es-check', ['checkBrowser', ...files, ...options], { shown })
}

/** The server is part of this process, and ends with it in whatever way. */
async function journeys() {
  installChromium()
  const { serve } = await import('./serve.mjs')
  const server = await serve({ port: 0 })
  const env = { TEST_URL: `http://localhost:${server.httpServer.address().port}` }
  return tool('playwright', ['test', ...brief, ...args], { shown, env })
}

const steps = {
  formatted: () => tool('prettier', ['--cache', '--log-level', 'warn', '--check', '.'], { shown }),
  types,
  lint: () => tool('eslint', ['--cache', '--cache-location', 'node_modules/.cache/eslint/', '.'], { shown }),
  unit: () => tool('vitest', ['run', ...brief, ...args], { shown }),
  build,
  journeys,
}

async function run() {
  const start = Date.now()
  const counts = []
  for (const name of named ? [named] : Object.keys(steps)) {
    if (!named && shown) console.log(`\n== ${name}`)
    const { ok, output } = await steps[name]()
    if (!ok) {
      if (!shown) tellFailure(name, output)
      process.exit(1)
    }
    const count = /^ +(?:Tests +)?(\d+) passed/m.exec(output)?.[1]
    if (count) counts.push(`, ${count} ${name === 'unit' ? 'unit tests' : name}`)
  }
  if (!named) console.log(`Passed in ${Math.round((Date.now() - start) / 60_000)} minutes${counts.join('')}.`)
  process.exit()
}

// Types have slots of their own, and a run with arguments is a small one.
await (named === 'types' || args.length ? run() : inTurn('whole', run))
