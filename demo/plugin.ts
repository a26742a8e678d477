import { readFile, rm } from 'node:fs/promises'
import type { Server } from 'node:http'
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { build, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'
import { refuseCircles } from '../scripts/chunks.ts'
import type * as Backend from './server.ts'
import { serveSockets } from './socketServer.ts'

let target: ResolvedConfig['build']['target']

async function bundlePhone() {
  const [{ output }] = (await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    build: { target, write: false, lib: { entry: 'demo/phone/index.ts', name: 'phone', formats: ['iife'] } },
  })) as Rolldown.RolldownOutput[]
  return output[0].code.replaceAll('</script', '<\\/script')
}

/** Bundles the backend into one file, which loads many times faster than its modules. */
async function loadBackend(): Promise<typeof Backend> {
  const outDir = `node_modules/.cache/demo/${process.pid}`
  await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    build: {
      ssr: 'demo/server.ts',
      outDir,
      rolldownOptions: { ...refuseCircles, output: { codeSplitting: false, entryFileNames: 'server.mjs' } },
    },
  })
  return import(pathToFileURL(`${outDir}/server.mjs`).href).finally(() => rm(outDir, { recursive: true }))
}

let phone: Promise<string> | undefined

/** Adds the simulated apps of the phone to the page, before the app's script. */
const withPhone = async (html: string) =>
  html.split('<head>').join(`<head><script>${await (phone ??= bundlePhone())}</script>`)

/** Serves the demonstration backend with the app in `npm run dev` and `npm start`. Builds do not contain it. */
export function demoBackend(): Plugin {
  return {
    name: 'demo-backend',
    configResolved: (app) => void (target = app.build.target),
    transformIndexHtml: (html, { server, path }) => (server && !path.startsWith('/hybrid/') ? withPhone(html) : html),
    configureServer(server) {
      server.watcher.on('all', (_, file) => file.includes('/demo/') && (phone = undefined))
      const load = () => server.ssrLoadModule('/demo/server.ts') as Promise<typeof Backend>
      if (server.httpServer) serveSockets(server.httpServer as Server, load)
      server.middlewares.use(async (request, response, next) => {
        try {
          const { handle } = await load()
          handle(request, response, next)
        } catch (error) {
          next(error)
        }
      })
    },
    async configurePreviewServer(server) {
      const module = await loadBackend()
      serveSockets(server.httpServer as Server, async () => module)
      server.middlewares.use(module.handle)
      server.middlewares.use((request, response, next) => {
        if (request.url?.startsWith('/hybrid/')) return next()
        if (request.method !== 'GET' || !request.headers.accept?.includes('text/html')) return next()
        // While another command builds the app, this file is missing for some seconds.
        readFile(resolve(server.config.build.outDir, 'index.html'), 'utf8')
          .then(withPhone)
          .then((html) => response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' }).end(html))
          .catch(next)
      })
    },
  }
}
