import type { Plugin } from 'vite'

/**
 * How the build shares code out to files. Left alone it makes a file for every set of pages that have something in
 * common; each costs a weak network and a slow phone more than its bytes.
 */
export const chunks = {
  groups: [
    { name: 'libraries', test: /node_modules/, tags: ['$initial' as const], priority: 2 },
    { name: 'app', tags: ['$initial' as const], priority: 1 },
    { name: 'shared', minShareCount: 2, entriesAware: true, entriesAwareMergeThreshold: 5000 },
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
