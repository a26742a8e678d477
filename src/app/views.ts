type Routes = typeof import('./routes')

let routes: Promise<Routes> | undefined

/** Loads the table of all page files. It is large, and the home page does not need it. */
export function loadRoutes() {
  return (routes ??= import('./routes').catch((error) => {
    routes = undefined
    throw error
  }))
}

export const loadPage = async (path: string) => (await loadRoutes()).loadRoute(path)
