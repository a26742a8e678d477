type Routes = typeof import('./routes')

let routes: Promise<Routes> | undefined

/** The table of every page's files. It is long, and the home tab needs none of it. */
export function loadRoutes() {
  return (routes ??= import('./routes').catch((error) => {
    routes = undefined
    throw error
  }))
}

export const loadPage = async (path: string) => (await loadRoutes()).loadRoute(path)
