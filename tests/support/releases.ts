import { cpSync, rmSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { build, preview } from 'vite'
import { removeSettings } from '../../scripts/environment'

/** Each run has its own folder, so that two runs do not disturb each other. */
const CACHE = `node_modules/.cache/releases/${process.pid}`
process.on('exit', () => rmSync(CACHE, { recursive: true, force: true }))
const SERVED = `${CACHE}/served`

const PAGES = ['report/index/index', 'pages/search/search', 'expackage/address/list']

/** Replaces each page by a field for an address, and a button that opens it. */
const pageOf = (release: number) => `
<script setup>
import { ref } from 'vue'
import { router } from '@/platform/page'
const to = ref('')
</script>
<template>
  <p>第 ${release} 版</p>
  <input v-model="to" aria-label="地址" />
  <button type="button" @click="router.navigate(to)">打开</button>
</template>`

async function buildRelease(release: number) {
  await build({
    envDir: false,
    logLevel: 'error',
    plugins: [
      {
        name: 'small-pages',
        enforce: 'pre',
        load: {
          filter: { id: /\/src\/routes\/.*\.vue$/ },
          handler: () => pageOf(release),
        },
        transform: {
          filter: { id: /\/src\/app\/routes\.ts$/ },
          handler: (code) => code.replace('**/*', `{${PAGES}}`),
        },
      },
    ],
    build: { outDir: `${CACHE}/${release}`, emptyOutDir: true, minify: false, reportCompressedSize: false },
  })
}

/** Builds two releases of the app as users install it, and serves the first one. */
export async function serveReleases(backend: string) {
  removeSettings()
  process.env.VITE_DEPLOYED = 'true'
  for (const release of [1, 2]) await buildRelease(release)

  const site = {
    /** Requests for these files get no response. */
    lost: undefined as RegExp | undefined,
    /** How many more requests are lost. */
    losses: Infinity,
    url: '',
    /** Copies a release, or parts of it, over the served files. */
    copy: (release: number, parts = ['']) =>
      parts.forEach((part) => cpSync(`${CACHE}/${release}/${part}`, `${SERVED}/${part}`, { recursive: true })),
    replaceBy(release: number) {
      rmSync(SERVED, { recursive: true, force: true })
      site.copy(release)
    },
    close: () => server.close(),
  }
  site.replaceBy(1)
  const server = await preview({
    configFile: false,
    logLevel: 'error',
    build: { outDir: SERVED },
    preview: { port: 0, host: '127.0.0.1', proxy: { '^/(demo|img|shop|v3)/': backend } },
    plugins: [
      {
        name: 'weak-network',
        configurePreviewServer: ({ middlewares }) =>
          void middlewares.use((request, _, next) =>
            site.lost?.test(request.url!) && site.losses-- > 0 ? request.destroy() : next(),
          ),
      },
    ],
  })
  site.url = `http://localhost:${(server.httpServer.address() as AddressInfo).port}`
  return site
}
