import type { IncomingMessage, ServerResponse } from 'node:http'
import { runnerImport, type Plugin } from 'vite'

type Handle = (request: IncomingMessage, response: ServerResponse, next: () => void) => void

/** Serves the demonstration backend beside the app: by `npm run dev` and `npm start`, never by a build. */
export function demoBackend(): Plugin {
  return {
    name: 'demo-backend',
    configureServer(server) {
      server.middlewares.use(async (request, response, next) => {
        try {
          const { handle } = (await server.ssrLoadModule('/demo/server.ts')) as { handle: Handle }
          handle(request, response, next)
        } catch (error) {
          next(error)
        }
      })
    },
    async configurePreviewServer(server) {
      const { module } = await runnerImport<{ handle: Handle }>('./demo/server.ts')
      server.middlewares.use(module.handle)
    },
  }
}
