import type { Plugin, Rolldown } from 'vite'

/**
 * Combines the modules that the start needs, and those that at least 60 pages share. The others get one file for each
 * set of pages that share them.
 */
export const chunks: Rolldown.CodeSplittingOptions = {
  includeDependenciesRecursively: false,
  groups: [
    { name: 'libraries', test: /node_modules/, tags: ['$initial'], priority: 2 },
    { name: 'app', tags: ['$initial'], priority: 1 },
    { name: 'common', minShareCount: 60 },
  ],
}

/** Refuses circular imports, because the built files may run such modules in the wrong order. */
export const refuseCircles: Rolldown.RolldownOptions = {
  checks: { circularDependency: true },
  onLog(level, log, show) {
    const isOurs = log.code === 'CIRCULAR_DEPENDENCY' && !log.message.includes('node_modules')
    if (isOurs) throw new Error(`${log.message}\nRemove the circular import, for example with a callback or an event.`)
    show(level, log)
  },
}

/**
 * Adds a first line that makes Chromium compile the whole file while it downloads. Otherwise each function is compiled
 * at its first call, which delays the page.
 */
export const compiledAhead = (): Plugin => ({
  name: 'compiled-ahead',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk') file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
})

/** Replaces `import()` by `importFile()` of `src/app/lostScripts.ts`, which retries after a network failure. */
export const importsAgain = (): Plugin => ({
  name: 'imports-again',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk') file.code = file.code.replace(/\bimport\((?=["'`]\.\/)/g, 'importFile(')
    },
  },
})

/** Short file names keep the route table small. It contains all of them, many more than once. */
export const shortNames = { chunkFileNames: 'assets/[hash].js', assetFileNames: 'assets/[hash][extname]' }

/** Preloads the route table together with the app's script, except on the home tab, which opens without it. */
export const routesAhead = (): Plugin => {
  let base = '/'
  return {
    name: 'routes-ahead',
    configResolved: (config) => void (base = config.base),
    transformIndexHtml(_, { bundle }) {
      const table = Object.values(bundle ?? {}).find(
        (file) => file.type === 'chunk' && file.moduleIds.some((id) => id.endsWith('/src/app/routes.ts')),
      )
      if (!table) return
      const link = JSON.stringify({ rel: 'modulepreload', crossOrigin: '', href: base + table.fileName })
      const homes = JSON.stringify([base, `${base}pages/index/index`])
      const children = `${homes}.includes(location.pathname)||document.head.append(Object.assign(document.createElement('link'),${link}))`
      return [{ tag: 'script', children, injectTo: 'head-prepend' }]
    },
  }
}
