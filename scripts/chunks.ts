import { fileURLToPath } from 'node:url'
import type { HtmlTagDescriptor, Plugin } from 'vite'

const HOME = fileURLToPath(new URL('../src/routes/pages/index/index.vue', import.meta.url))

interface Context {
  getModuleInfo: (id: string) => { importedIds: readonly string[] } | null
}

/** Everything that a module cannot run without. */
function needed(by: string, context: Context) {
  const all = new Set<string>()
  const add = (id: string) => {
    if (all.has(id)) return
    all.add(id)
    context.getModuleInfo(id)?.importedIds.forEach(add)
  }
  add(by)
  return all
}

/**
 * How the build shares code out to files. Left alone it makes a file for every set of pages that have something in
 * common, so that the home tab alone would load fifty; each costs a weak network and a slow phone more than its bytes.
 */
export function chunks() {
  let ofHome: Set<string> | undefined
  const nameOf = (id: string, context: Context) => {
    ofHome ??= needed(HOME, context)
    return ofHome.has(id) ? 'home' : null
  }
  return {
    groups: [
      { name: 'app', tags: ['$initial' as const], priority: 2 },
      { name: nameOf, debugName: 'home', minShareCount: 2, priority: 1 },
      { name: 'shared', minShareCount: 2, entriesAware: true, entriesAwareMergeThreshold: 5000 },
    ],
  }
}

/** The home tab's files arrive beside the app's own; every other page needs most of them, too. */
export function homeAhead(): Plugin {
  let base = '/'
  return {
    name: 'home-ahead',
    configResolved: (config) => void (base = config.base),
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const tags: HtmlTagDescriptor[] = []
        const ahead = (file: string, attrs: object) =>
          html.includes(file) || tags.push({ tag: 'link', attrs: { ...attrs, crossorigin: true, href: base + file }, injectTo: 'head' })
        const add = (name: string) => {
          const chunk = bundle[name]
          if (chunk?.type !== 'chunk' || chunk.isEntry) return
          ahead(name, { rel: 'modulepreload' })
          chunk.viteMetadata?.importedCss.forEach((css) => ahead(css, { rel: 'preload', as: 'style' }))
          chunk.imports.forEach(add)
        }
        const home = Object.values(bundle).find((file) => file.type === 'chunk' && file.facadeModuleId === HOME)
        if (home) add(home.fileName)
        return tags
      },
    },
  }
}
