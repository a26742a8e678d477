import { spawn } from 'node:child_process'
import { mkdirSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { stripVTControlCharacters } from 'node:util'

export const CACHE = 'node_modules/.cache/check'
mkdirSync(CACHE, { recursive: true })

/** Runs an installed tool and answers `{ ok, output }`; with `shown` its output goes to the terminal instead. */
export function tool(name, args, { env, signal, shown } = {}) {
  return new Promise((done) => {
    const child = spawn(process.execPath, [resolve('node_modules/.bin', name), ...args], {
      stdio: shown ? 'inherit' : ['ignore', 'pipe', 'pipe'],
      env: { ...process.env, ...env },
    })
    let output = ''
    for (const stream of [child.stdout, child.stderr])
      stream?.setEncoding('utf8').on('data', (text) => (output += text))
    signal?.addEventListener('abort', () => child.kill('SIGINT'))
    const end = () => child.kill()
    process.on('exit', end)
    child.on('close', (status) => {
      process.off('exit', end)
      done({ ok: status === 0, output: stripVTControlCharacters(output) })
    })
  })
}

const MOST_LINES = 80

/** Prints the part of a failed tool's output that is worth reading, and where the rest is. */
export function tellFailure(name, output, found = name) {
  console.log(`FAIL ${found}`)
  const lines = output
    .replace(/ ?[─⎯]{3,}/g, '')
    .split('\n')
    .filter((line) => line.trim() && !line.includes('Error Context:'))
  console.log(lines.slice(0, MOST_LINES).join('\n'))
  if (lines.length <= MOST_LINES) return
  writeFileSync(`${CACHE}/${name}.log`, output)
  console.log(`… the rest is in ${CACHE}/${name}.log`)
}
