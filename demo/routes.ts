/*
 * Merges the handler maps that the files in ./api export into one table, keyed by method and path.
 * The table is built while this module loads, so a route declared twice stops the import.
 */
import type { Handler } from './core'

type Handlers = Record<string, Handler>

/** Collects the handlers of all files by route. Leading and repeated slashes are ignored. */
export function routeTable(files: Record<string, { default?: Handlers; untyped?: Handlers }>) {
  const table = new Map<string, Handler>()
  const declaredIn = new Map<string, string>()
  for (const [file, { default: typed = {}, untyped = {} }] of Object.entries(files)) {
    for (const [written, handler] of [...Object.entries(typed), ...Object.entries(untyped)]) {
      // 'GET /v3//a/b' first becomes 'GET /v3/a/b', then 'GET v3/a/b', the form in which the
      // server looks routes up.
      const route = written.replace(/\/+/g, '/').replace(' /', ' ')
      if (table.has(route)) throw new Error(`${route} is answered twice: in ${declaredIn.get(route)} and in ${file}`)
      table.set(route, handler)
      declaredIn.set(route, file)
    }
  }
  return table
}

export const routes = routeTable(import.meta.glob(['./api/**/*.ts', '!./api/**/*.test.ts'], { eager: true }))
