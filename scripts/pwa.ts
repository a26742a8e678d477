import type { Plugin } from 'vite'
import { VitePWA } from 'vite-plugin-pwa'
import { pages } from '../src/config/pages.ts'

const ROUTES = '/src/routes'
/** The entry page and the tab pages. */
const firstPages = Object.entries(pages).flatMap(([path, settings]) => ('isQuit' in settings ? [path] : []))

interface Chunk {
  type: 'chunk' | 'asset'
  isEntry: boolean
  facadeModuleId: string | null
  imports: string[]
  dynamicImports: string[]
  viteMetadata?: { importedCss: Set<string> }
}

/** The files that the first pages need, with what these load later. */
function shellFiles(bundle: Record<string, Chunk>) {
  const files = new Set<string>()
  const isRoute = (chunk: Chunk) => !!chunk.facadeModuleId?.includes(ROUTES)
  const add = (name: string) => {
    const chunk = bundle[name]
    if (files.has(name) || chunk?.type !== 'chunk') return
    files.add(name)
    chunk.viteMetadata?.importedCss.forEach((css) => files.add(css))
    chunk.imports.forEach(add)
    chunk.dynamicImports.filter((next) => !isRoute(bundle[next])).forEach(add)
  }
  for (const [name, chunk] of Object.entries(bundle)) {
    const isFirst = firstPages.some((path) => chunk.facadeModuleId?.endsWith(`${ROUTES}${path}.vue`))
    if (chunk.isEntry || isFirst) add(name)
  }
  return files
}

/** What makes the app installable from the browser, and keeps it usable on a weak network. */
export function installable(): Plugin[] {
  let shell = new Set<string>()
  return [
    {
      name: 'shell-files',
      apply: 'build',
      generateBundle(_, bundle) {
        shell = shellFiles(bundle as unknown as Record<string, Chunk>)
      },
    },
    ...VitePWA({
      filename: 'sw.js',
      injectRegister: null,
      includeManifestIcons: false,
      manifest: {
        name: 'Selvaro',
        short_name: 'Selvaro',
        lang: 'zh-CN',
        display: 'standalone',
        orientation: 'portrait',
        theme_color: '#ffffff',
        background_color: '#ffffff',
        icons: [
          { src: 'icons/192.png', sizes: '192x192', type: 'image/png' },
          { src: 'icons/512.png', sizes: '512x512', type: 'image/png' },
          { src: 'icons/maskable.png', sizes: '512x512', type: 'image/png', purpose: 'maskable' },
        ],
      },
      workbox: {
        globPatterns: ['index.html', 'assets/*.{js,css,woff2}', 'static/tab-bar/*.png', 'icons/app.webp'],
        manifestTransforms: [
          (entries) => ({
            manifest: entries.filter(({ url }) => !/^assets\/.*\.(js|css)$/.test(url) || shell.has(url)),
          }),
        ],
        // A new version waits until the app has asked for it, so open pages go on with the files they began with.
        skipWaiting: false,
        clientsClaim: true,
        cleanupOutdatedCaches: true,
        navigateFallbackDenylist: [/\/v3\//, /\/img\//, /\/hybrid\//, /\/videos\//],
        runtimeCaching: [
          {
            urlPattern: ({ url, sameOrigin }) => sameOrigin && /\/assets\/[^/]+\.(js|css)$/.test(url.pathname),
            handler: 'CacheFirst',
            options: {
              cacheName: 'opened-pages',
              expiration: { maxEntries: 600, maxAgeSeconds: 60 * 24 * 3600 },
              plugins: [
                {
                  // A server that answers a missing file with the start page must not spoil it for good.
                  cacheWillUpdate: async ({ response }) =>
                    response.ok && !response.headers.get('content-type')?.includes('html') ? response : null,
                },
              ],
            },
          },
        ],
      },
    }),
  ]
}
