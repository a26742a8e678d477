import { createHash } from 'node:crypto'
import { createServer } from 'node:net'
import { resolve } from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'

/** How many of a kind may run at once on this machine, whatever checkout they are started in. */
const SLOTS = { whole: 1, types: 3, unit: 4, browser: 4 }

// A socket without a file: the system frees it when its holder ends, in whatever way.
const take = (name) =>
  new Promise((answer, reject) => {
    const slot = createServer().unref()
    slot.once('error', (error) => (error.code === 'EADDRINUSE' ? answer(null) : reject(error)))
    slot.listen(`\0selvaro-${name}`, () => answer(slot))
  })

/**
 * Runs `work` as soon as a slot of that kind is free; the path of a file or folder is a kind with one slot.
 * Only Linux has such sockets; elsewhere nothing waits.
 */
export async function inTurn(kind, work) {
  if (process.platform !== 'linux') return work()
  const slots = SLOTS[kind] ?? 1
  const name = kind in SLOTS ? kind : createHash('sha1').update(resolve(kind)).digest('hex')
  for (let tries = 0; ; tries++) {
    const slot = await take(`${name}-${tries % slots}`)
    if (slot) {
      try {
        return await work()
      } finally {
        slot.close()
      }
    }
    if (tries === 20 * slots) console.log(`(waiting for another run: ${kind})`)
    await pause(250 / slots)
  }
}
