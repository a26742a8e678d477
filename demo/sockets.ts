import type { Socket } from 'socket.io'
import type { World } from './world'

// Hot reload runs this file again. The connections stay.
const kept = globalThis as { demoSockets?: WeakMap<World, Set<Socket>> }
const connected = (kept.demoSockets ??= new WeakMap<World, Set<Socket>>())

export function keepSocket(world: World, socket: Socket) {
  const own = connected.get(world) ?? new Set()
  connected.set(world, own.add(socket))
  socket.on('disconnect', () => own.delete(socket))
}

/** Returns a world's connections to a namespace. Emit to these: a socket.io room would reach other worlds too. */
export const socketsOf = (world: World, namespace: string) =>
  [...(connected.get(world) ?? [])].filter((socket) => socket.nsp.name === namespace)
