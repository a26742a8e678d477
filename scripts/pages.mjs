// Lists the registered pages that have no component yet.
import { existsSync, readFileSync } from 'node:fs'
import { root } from './install.mjs'

const paths = [...readFileSync(`${root}src/config/pages.ts`, 'utf8').matchAll(/^ {2}'(\/[^']+)': /gm)].map(
  (match) => match[1],
)
const missing = paths.filter((path) => !existsSync(`${root}src/routes${path}.vue`))
console.log(missing.join('\n'))
console.log(`\n${paths.length - missing.length} of ${paths.length} pages are built`)
