// Checks one part of the project, at a cost that does not grow with the rest.
import { existsSync } from 'node:fs'
import { parseArgs } from 'node:util'
import { installChromium, installPackages } from './install.mjs'

installPackages()
const { pagesNamedIn, sources, unique, withImporters } = await import('./check/files.mjs')
const { inTurn } = await import('./check/lock.mjs')
const { builtPagesOf, scopeOf } = await import('./check/scope.mjs')
const { tellFailure, tool } = await import('./check/tool.mjs')
const { checkTypes } = await import('./check/types.mjs')

const STEPS = ['format', 'lint', 'types', 'unit', 'pages', 'journeys']
const USAGE = `npm run check -- [area | page | file | folder]… [--only steps] [--skip steps] [--grep title]
Without a name: what differs from main. Steps, joined by ",": ${STEPS.join(', ')}.`

const text = { type: 'string' }
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { only: text, skip: text, grep: text, help: { type: 'boolean' } },
})
const [only, skip] = [values.only?.split(',') ?? STEPS, values.skip?.split(',') ?? []]
if (values.help || [...only, ...skip].some((step) => !STEPS.includes(step))) {
  console.log(USAGE)
  process.exit(values.help ? 0 : 2)
}
const wants = (step) => only.includes(step) && !skip.includes(step)

const scope = scopeOf(positionals)
const touched = unique(scope.files, scope.changed).filter(existsSync)
const affected = unique(
  touched.filter((file) => sources.includes(file)),
  withImporters(scope.changed.filter((file) => file.includes('/'))),
)

/** Runs `work` for these things, if there are any. It prints one line, and what went wrong. */
async function step(name, things, work) {
  if (!things.length) return console.log(`-    ${name}: nothing to check`)
  const start = Date.now()
  const { ok, output, note } = await work(things).catch((error) => ({ ok: false, output: error.message }))
  const seconds = Math.round((Date.now() - start) / 1000)
  const found = `${name}: ${note ?? `${things.length} files`}, ${seconds} s`
  if (ok) return console.log(`ok   ${found}`)
  process.exitCode = 1
  tellFailure(name, output, found)
}

async function format(files) {
  const result = await tool('prettier', ['--cache', '--ignore-unknown', '--write', '--list-different', ...files])
  const rewritten = result.output.split('\n').filter(Boolean).length
  return { ...result, note: result.ok && rewritten ? `${rewritten} of ${files.length} files rewritten` : undefined }
}

const lint = (files) =>
  tool('eslint', ['--cache', '--cache-location', 'node_modules/.cache/eslint/', '--no-warn-ignored', ...files])

async function unit(files) {
  const args = ['run', '--maxWorkers=2', '--reporter=dot', '--silent=passed-only', ...files]
  const result = await inTurn('unit', () => tool('vitest', args))
  return { ...result, note: /^ +Tests +(.+)/m.exec(result.output)?.[1] }
}

const pages = wants('pages') ? scope.likelyPages : []
const journeys = wants('journeys') ? scope.journeys : []

async function browse(url, signal) {
  const table = pages.length ? await builtPagesOf(scope, url) : []
  const files = [...(table.length ? ['tests/pages.spec.ts'] : []), ...journeys]
  if (!files.length) return { ok: true, note: 'nothing to open' }
  const args = ['test', '--workers=2', '--reporter=dot', ...(values.grep ? ['--grep', values.grep] : []), ...files]
  const result = await tool('playwright', args, { signal, env: { TEST_URL: url, TEST_PAGES: table.join() } })
  const counts = result.output.match(/(?<=^ {2})\d+ (passed|failed|skipped)/gm) ?? ['no test ran']
  return { ...result, note: `${counts.join(', ')} (${table.length} pages, ${journeys.length} files of journeys)` }
}

async function browser() {
  installChromium()
  const { withApp } = await import('./check/app.mjs')
  const needs = { pages: unique(pages, pagesNamedIn(journeys)), subjects: [...pages, ...journeys] }
  return withApp(needs, browse)
}

const matching = (files, pattern) => files.filter((file) => pattern.test(file))
if (wants('format')) await step('format', touched, format)
if (wants('lint')) await step('lint', matching(touched, /\.(m?js|ts|vue)$/), lint)
if (wants('types')) await step('types', affected, (files) => checkTypes('part', files))
if (wants('unit')) await step('unit', matching(affected, /\.test\.ts$/), unit)
if (wants('pages') || wants('journeys')) await step('browser', [...pages, ...journeys], browser)
process.exit()
