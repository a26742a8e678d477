// Measures the app's speed on a slow phone and compares the results with their targets.
// Each file in bench/measures/ exports a function that receives `phone` and returns rows of
// `{ what, runs, aim, unit }`. Rows without a series of values have `median` in place of `runs`.
import { readdirSync } from 'node:fs'
import { availableParallelism, loadavg } from 'node:os'
import { startPhones } from './bench/phone.mjs'
import { serveBench } from './bench/serve.mjs'
import { median as middle } from './bench/steps.mjs'

const wanted = process.argv.slice(2)
const names = readdirSync('scripts/bench/measures').map((file) => file.replace('.mjs', ''))
if (wanted.some((name) => !names.includes(name))) {
  console.error(`Usage: npm run bench [-- <measure>…]\nMeasures: ${names.join(', ')}`)
  process.exit(1)
}

const LONGEST_MINUTES = 5

/** Returns a failed row for a measure that hangs, so that the next ones still run. */
function inTime(name, measuring) {
  const what = `${name}: no result after ${LONGEST_MINUTES} minutes`
  let timer
  const late = new Promise(
    (tell) =>
      (timer = setTimeout(tell, LONGEST_MINUTES * 60_000, [{ what, median: LONGEST_MINUTES, aim: 0, unit: 'min' }])),
  )
  return Promise.race([measuring, late]).finally(() => clearTimeout(timer))
}

const phones = await startPhones(await serveBench())
const rows = []
for (const name of names.filter((one) => !wanted.length || wanted.includes(one))) {
  console.error(`measuring: ${name}`)
  const { default: measure } = await import(`./bench/measures/${name}.mjs`)
  for (const { what, runs = [], median = middle(runs), aim, unit = '' } of await inTime(name, measure(phones.phone))) {
    const shown = (value) => `${Number(value.toFixed(unit ? 0 : 2))} ${unit}`.trim()
    const reached = runs.filter((value) => value <= aim).length
    const missed = reached * 4 >= Math.max(1, runs.length) ? 'missed, but some runs reached it' : 'missed'
    rows.push({ what, median: shown(median), aim: `at most ${shown(aim)}`, result: median <= aim ? 'ok' : missed })
  }
}
await phones.close()

const widths = Object.fromEntries(
  ['what', 'median', 'aim'].map((key) => [key, Math.max(...rows.map((row) => row[key].length), key.length)]),
)
const line = ({ what, median, aim, result }) =>
  `${what.padEnd(widths.what)}  ${median.padStart(widths.median)}  ${aim.padEnd(widths.aim)}  ${result}`
console.log(['', line({ what: 'what', median: 'median', aim: 'aim', result: '' }), ...rows.map(line)].join('\n'))
console.log(
  `\nProcessor slowed 4 times; load ${loadavg()[0].toFixed(1)} on ${availableParallelism()} processors (results are worse on a busy machine).`,
)
process.exit()
