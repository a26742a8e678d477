type Routes = typeof import('./routes')

let routes: Promise<Routes> | undefined

/** The table of every page's files. It is long, and the home tab needs none of it. */
export function loadRoutes() {
  return (routes ??= import('./routes')
    .catch((error) => {
      // A browser may remember that a file has failed; under this address no page would ever open again.
      const [file] = /https?:\/\/[^\s?]+\.js/.exec(String(error)) ?? []
      if (!file) throw error
      return import(/* @vite-ignore */ `${file}?again=${Date.now()}`)
    })
    .catch((error) => {
      routes = undefined
      throw error
    }))
}

export const loadPage = async (path: string) => (await loadRoutes()).loadRoute(path)
