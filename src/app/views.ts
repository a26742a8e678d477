type Routes = typeof import('./routes')

let routes: Promise<Routes> | undefined
let load = () => import('./routes')

/** The table of every page's files. It is long, and the home tab needs none of it. */
export function loadRoutes() {
  return (routes ??= load().catch((error) => {
    routes = undefined
    // A browser remembers that a file has failed; under this address no page would ever open again.
    const [file] = /https?:\/\/[^\s?]+\.js/.exec(String(error)) ?? []
    if (file) load = () => import(/* @vite-ignore */ `${file}?again=${Date.now()}`)
    throw error
  }))
}

export const loadPage = async (path: string) => (await loadRoutes()).loadRoute(path)
