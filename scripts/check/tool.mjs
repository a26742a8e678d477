import { spawn } from 'node:child_process'
import { mkdirSync } from 'node:fs'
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
    child.on('close', (status) => done({ ok: status === 0, output: stripVTControlCharacters(output) }))
  })
}
