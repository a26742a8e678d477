// Formats the project, checks its style and types, then runs the tests of the named areas and pages.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, readdirSync } from 'node:fs'
import { pagesOf } from './pages.mjs'

/** Areas whose browser tests are in files of other names. `tests/<area>.spec.ts` needs no entry. */
const testFiles = {
  boot: ['runtime'],
  catalogue: ['find'],
  checkout: ['purchase', 'impatient', 'stay'],
  collection: ['account'],
  complaint: ['pictures', 'session'],
  custody: ['afterSale'],
  decoration: ['home', 'topic'],
  evaluation: ['purchase'],
  gift: ['presents'],
  goods: ['stay', 'steady'],
  invoice: ['purchase'],
  login: ['hosts'],
  logistics: ['presents'],
  lottery: ['points'],
  order: ['purchase', 'impatient'],
  payment: ['purchase', 'impatient'],
  profile: ['account'],
  security: ['account'],
  settings: ['session'],
  shopPay: ['afterSale'],
  signIn: ['points'],
  update: ['account'],
  'seller/addresses': ['seller-orders'],
  'seller/ads': ['ads'],
  'seller/content': ['works'],
  'seller/headlines': ['region'],
  'seller/login': ['seller-home'],
  'seller/logistics': ['seller-orders'],
  'seller/reviews': ['seller-orders'],
}

/** Browser tests of the whole app. Only `npm test` runs them. */
const generalTests = ['flows', 'frame', 'olderPhones', 'pages', 'release', 'strangers', 'webPages']

/** New and renamed files that nobody has added to these lists. They run for every area, so that none is forgotten. */
const unlistedTests = readdirSync('tests')
  .filter((file) => file.endsWith('.spec.ts'))
  .map((file) => file.replace('.spec.ts', ''))
  .filter((file) => !existsSync(`src/features/${file.replace('seller-', 'seller/').replace(/-.*/, '')}`))
  .filter((file) => ![...generalTests, ...Object.values(testFiles).flat()].includes(file))

const names = process.argv.slice(2).map((name) => name.replace(/\/$/, ''))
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
  ['npm', 'run', 'type-check'],
  ['vitest', 'run', 'src/routes/', ...names.flatMap(sourcesOf)],
)

// Playwright compares the pattern with "<file> <title>". The titles in pages.spec.ts are the paths of the pages.
const files = names
  .flatMap((name) => [name.replace('/', '-'), ...(testFiles[name] ?? [])])
  .concat(unlistedTests)
  .map((file) => `${file}(-\\w+)?\\.spec\\.ts `)
const pages = names.flatMap(pagesOf).map((path) => `pages\\.spec\\.ts ${path}$`)
await run(['playwright', 'test', '--pass-with-no-tests', '--grep', `(^| )(${[...files, ...pages].join('|')})`])
