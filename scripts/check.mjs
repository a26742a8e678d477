// Formats the project, checks its style and types, then runs the tests of the named areas and pages.
import { spawnSync } from 'node:child_process'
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

function run(command, ...args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}

run('npm', 'run', 'format')
run('npm', 'run', 'lint')
run('npm', 'run', 'types')
run('vitest', 'run', '--passWithNoTests', ...names.flatMap(sourcesOf))

// Playwright compares the pattern with "<file> <title>". The titles in pages.spec.ts are the paths of the pages.
const files = names.map((name) => `${name.replace('/', '-')}(-\\w+)?\\.spec\\.ts `)
const pages = names.flatMap(pagesOf).map((path) => `pages\\.spec\\.ts ${path}$`)
run('playwright', 'test', '--pass-with-no-tests', '--grep', `(^| )(${[...files, ...pages].join('|')})`)
