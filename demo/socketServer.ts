import type { Server as HttpServer } from 'node:http'
import { Server, type Socket } from 'socket.io'

type Connect = (socket: Socket) => void

/** Serves socket.io on the app's own port. Calls `load` for each connection, so that it uses reloaded code. */
export function serveSockets(http: HttpServer, load: () => Promise<{ connect: Connect }>) {
  // Leaves other upgrade requests alone: hot reload uses the same server.
  const io = new Server(http, {
    serveClient: false,
    destroyUpgrade: false,
    // Refuses connections from pages of other sites.
    allowRequest: ({ headers: { origin, host } }, answer) => answer(null, !origin || URL.parse(origin)?.host === host),
  })
  let connect: Connect
  for (const namespace of [io.of('/'), io.of(/^\/.+/)]) {
    namespace.use((_, next) =>
      load().then((module) => {
        connect = module.connect
        next()
      }, next),
    )
    namespace.on('connection', (socket) => {
      try {
        connect(socket)
      } catch (error) {
        console.error(error)
        socket.disconnect()
      }
    })
  }
  return io
}
