import { fileURLToPath } from 'node:url'
import type { Plugin, Rolldown } from 'vite'
import { planFiles } from './chunkPlan.ts'

type CodeSplittingOptions = Rolldown.CodeSplittingOptions

const root = fileURLToPath(new URL('..', import.meta.url)).replace(/\/$/, '')

const ENTRY = '/src/app/main.ts'
/** What follows the home tab's first screen, mostly before any other page. */
const SOON = '/src/components/deco/items/below.ts'
const isSellers = (id: string) => /\/src\/(routes|features)\/seller/.test(id)

let plan: Map<string, string> | undefined

/**
 * How the build shares code out to files. Left alone it makes a file for every set of pages that have something in
 * common; each costs a weak network and a slow phone more than its bytes.
 */
export const chunks: CodeSplittingOptions = {
  includeDependenciesRecursively: false,
  groups: [
    { name: 'libraries', test: /node_modules/, tags: ['$initial'], priority: 2 },
    { name: 'app', tags: ['$initial'], priority: 1 },
    {
      debugName: 'shared',
      name(id, build) {
        plan ??= planFiles(root + ENTRY, root + SOON, (one) => build.getModuleInfo(one), isSellers)
        return plan.get(id)
      },
    },
  ],
}

/**
 * With this first line the browser compiles a file beside its download. Else it compiles each function at its first
 * call, while the reader waits.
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

/** `src/app/lostScripts.ts` imports the files that come later. */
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

/** The route table names every file, many of them often. */
export const shortNames = { chunkFileNames: 'assets/[hash].js', assetFileNames: 'assets/[hash][extname]' }

/** A start on any page but the home tab needs the route table at once: it travels beside the app's script. */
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
