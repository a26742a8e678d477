import { build, preview } from 'vite'

/** Builds the app, serves it with the demo backend on a free port, and returns the address. */
export async function serve(options) {
  const settings = { mode: 'demo', logLevel: 'warn', ...options }
  await build(settings)
  const { httpServer } = await preview({ ...settings, preview: { port: 0, host: '127.0.0.1' } })
  return `http://localhost:${httpServer.address().port}`
}
