import type { Server as HttpServer } from 'node:http'
import { Server, type Socket } from 'socket.io'

type Connect = (socket: Socket) => void

/** socket.io on the app's own port. `load` is asked for each connection, so code that was loaded anew takes it. */
export function serveSockets(http: HttpServer, load: () => Promise<{ connect: Connect }>) {
  // Hot reload upgrades connections of the same server.
  const io = new Server(http, {
    serveClient: false,
    destroyUpgrade: false,
    // A page of another site may not speak here.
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
