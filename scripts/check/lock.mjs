import { createServer } from 'node:net'
import { setTimeout as pause } from 'node:timers/promises'

/** How many of a kind may run at once on this machine, whatever checkout they are started in. */
const SLOTS = { whole: 1, types: 3, unit: 4, browser: 4 }

// A socket without a file: the system frees it when its holder ends, in whatever way.
const take = (name) =>
  new Promise((resolve, reject) => {
    const slot = createServer().unref()
    slot.once('error', (error) => (error.code === 'EADDRINUSE' ? resolve(null) : reject(error)))
    slot.listen(`\0selvaro-${name}`, () => resolve(slot))
  })

/** Runs `work` as soon as a slot of that kind is free. Only Linux has such sockets; elsewhere nothing waits. */
export async function inTurn(kind, work) {
  if (process.platform !== 'linux') return work()
  for (let tries = 0; ; tries++) {
    const slot = await take(`${kind}-${tries % SLOTS[kind]}`)
    if (slot) {
      try {
        return await work()
      } finally {
        slot.close()
      }
    }
    if (tries === 20 * SLOTS[kind]) console.log(`(waiting for another run: ${kind})`)
    await pause(250 / SLOTS[kind])
  }
}
