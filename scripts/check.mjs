// Formats the project, checks its style and types, then runs the tests of the named areas and pages.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { pagesOf } from './pages.mjs'

const names = process.argv.slice(2)
const sourcesOf = (name) =>
  [`src/features/${name}/`, `demo/areas/${name}/`, `src/routes${name}.vue`].filter((path) => existsSync(path))
const unknown = names.filter((name) => !sourcesOf(name).length)
if (unknown.length || !names.length) {
  if (unknown.length) console.error(`Neither an area nor a page: ${unknown.join(', ')}`)
  console.error('Usage: npm run check -- cart seller/addresses /pages/user/user')
  process.exit(2)
}

/** Runs commands at the same time. If any fails, names it after all output and exits. */
async function run(...commands) {
  const results = commands.map(async ([command, ...args]) => {
    const [status] = await once(spawn(command, args, { stdio: 'inherit' }), 'close')
    return status === 0 ? '' : [command, ...args.slice(0, 2)].join(' ')
  })
  const failed = (await Promise.all(results)).filter(Boolean)
  if (!failed.length) return
  console.error(`\nFailed: ${failed.join(', ')}`)
  process.exit(1)
}

await run(['npm', 'run', 'format'])
await run(
  ['npm', 'run', 'lint'],
  ['npm', 'run', 'types'],
  ['vitest', 'run', '--passWithNoTests', ...names.flatMap(sourcesOf)],
)

// Playwright compares the pattern with "<file> <title>". The titles in pages.spec.ts are the paths of the pages.
const files = names.map((name) => `${name.replace('/', '-')}(-\\w+)?\\.spec\\.ts `)
const pages = names.flatMap(pagesOf).map((path) => `pages\\.spec\\.ts ${path}$`)
await run(['playwright', 'test', '--pass-with-no-tests', '--grep', `(^| )(${[...files, ...pages].join('|')})`])
