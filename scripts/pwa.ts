import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import type { Plugin, Rolldown } from 'vite'
import { VitePWA } from 'vite-plugin-pwa'
import { pages } from '../src/config/pages.ts'

const ROUTES = '/src/routes'
/** The consent page and the tab pages. */
const firstPages = Object.entries(pages).flatMap(([path, settings]) =>
  'isTabBar' in settings || path === '/pages/iosPrivacy/iosPrivacy' ? [path] : [],
)

/** Returns the files of the start and the first pages. Of the parts loaded later, leaves out libraries and pages. */
function shellFiles(bundle: Rolldown.OutputBundle, moduleOf: Rolldown.PluginContext['getModuleInfo']) {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const firsts = chunks.filter(
    ({ isEntry, facadeModuleId }) =>
      isEntry || firstPages.some((path) => facadeModuleId?.endsWith(`${ROUTES}${path}.vue`)),
  )
  // Follow modules, not files: a file can also contain modules of other pages, with imports that are not needed here.
  const modules = new Set(firsts.map(({ facadeModuleId }) => facadeModuleId!))
  for (const id of modules) moduleOf(id)?.importedIds.forEach((next) => modules.add(next))
  const later = new Set([...modules].flatMap((id) => moduleOf(id)?.dynamicallyImportedIds ?? []))
  const isWanted = (id: string) => later.has(id) && !id.includes(ROUTES) && !id.includes('/node_modules/')

  const parts = chunks.filter(({ moduleIds }) => moduleIds.some(isWanted))
  const files = new Set([...firsts, ...parts].map(({ fileName }) => fileName))
  for (const name of files) {
    const chunk = bundle[name]
    if (chunk?.type !== 'chunk') continue
    chunk.viteMetadata?.importedCss.forEach((css) => files.add(css))
    chunk.imports.forEach((next) => files.add(next))
  }
  return files
}

/** Makes the app installable from the browser. Caches its files, so that it also starts on a weak network. */
export function installable(): Plugin[] {
  let shell = new Set<string>()
  let folder = ''
  const digest = (url: string) =>
    createHash('sha256')
      .update(readFileSync(`${folder}/${url}`))
      .digest('base64')
  return [
    {
      name: 'shell-files',
      apply: 'build',
      writeBundle({ dir }, bundle) {
        folder = dir!
        shell = shellFiles(bundle, (id) => this.getModuleInfo(id))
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
            manifest: entries
              .filter(({ url }) => !/^assets\/.*\.(js|css)$/.test(url) || shell.has(url))
              // During a deployment, many servers return the start page for missing files. The digest detects that.
              .map((entry) => ({ ...entry, integrity: `sha256-${digest(entry.url)}` })),
          }),
        ],
        // Open pages keep their files. The new version takes over when the app tells it to.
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
                  // Don't cache the start page that some servers return for a missing file.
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
