import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import type { AtRule, Declaration, Helpers } from 'postcss'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { demoBackend } from './demo/plugin.ts'
import { chunks, compiledAhead, importsAgain, refuseCircles, routesAhead, shortNames } from './scripts/chunks.ts'
import { removeSettings } from './scripts/environment.ts'
import { installable } from './scripts/pwa.ts'
import { startAhead } from './scripts/startAhead.ts'
import { uploadPage } from './scripts/uploadPage.ts'

const port = Number(process.env.PORT) || 5173
// By default, only this machine can open the demo. HOST=0.0.0.0 opens it to the network.
const host = process.env.HOST || '127.0.0.1'

// 1 rpx is 1/750 of the app's width. The root font size is 100 rpx (src/app/styles/base.css).
const rpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { prop: string; value: string }) {
    if (!declaration.value.includes('rpx')) return
    const value = declaration.value.replace(/(-?[\d.]+)rpx\b/g, (_, n) => `${+(n / 100).toFixed(4)}rem`)
    // Text has at least 12 px, also on narrow phones.
    const isSmallText = /^(font-size|--size.*)$/.test(declaration.prop) && /^0?\.[12]\d*rem$/.test(value)
    declaration.value = isSmallText ? `max(${value}, 12px)` : value
  },
}

// Adds fallbacks for older phones. The build's own conversion skips values that contain variables or newer units.
const olderStyles = {
  postcssPlugin: 'older-styles',
  Declaration(declaration: Declaration, { list }: Helpers) {
    const { prop, value } = declaration
    // With `var()` in the value, older browsers ignore this fallback and then lose the property. Use `vh` there.
    if (value.includes('dvh')) declaration.cloneBefore({ value: value.replaceAll('dvh', 'vh') })
    // PostCSS visits a declaration again after other plugins have changed it. Add the fallback only once.
    const isNew = (declaration.prev() as Declaration | undefined)?.prop !== prop
    if (prop === 'contain-intrinsic-size' && value.includes('auto ') && isNew)
      declaration.cloneBefore({ value: value.replaceAll('auto ', '') })
    if (prop === 'overflow-wrap' && value === 'anywhere' && isNew) declaration.cloneBefore({ value: 'break-word' })
    if (prop !== 'inset') return
    const [top, right = top, bottom = top, left = right] = list.space(value)
    for (const [side, length] of Object.entries({ top, right, bottom, left }))
      declaration.cloneBefore({ prop: side, value: length })
    declaration.remove()
  },
}

// Vant embeds its icon font in a stylesheet that blocks every page. `src/app/lostFiles.ts` loads it as a file instead.
const fonts = fileURLToPath(new URL('./node_modules/.cache/fonts', import.meta.url))
const kitIcons = readFileSync(new URL('./node_modules/vant/es/icon/index.css', import.meta.url), 'utf8')
mkdirSync(fonts, { recursive: true })
writeFileSync(`${fonts}/icons.woff2`, /(?<=url\(data:font\/woff2;[^,]*,)[^)]+/.exec(kitIcons)![0], 'base64')
const iconFont = {
  postcssPlugin: 'icon-font',
  AtRule: { 'font-face': (rule: AtRule) => void (`${rule}`.includes('vant-icon') && rule.remove()) },
}

/** Imports `<van-button>` from its own file. Through Vant's main module, every page would load all components. */
function kit(name: string) {
  if (!name.startsWith('Van')) return
  const folder = `vant/es/${name
    .slice(3)
    .replace(/\B[A-Z]/g, '-$&')
    .toLowerCase()}`
  // Our own component replaces Vant's, including its stylesheet.
  if (name === 'VanEmpty') return { name: 'default', from: '@/components/controls/Empty.vue' }
  const from = name === 'VanIcon' ? '@/components/controls/Icon' : `${folder}/index.mjs`
  return { name: 'default', from, sideEffects: `${folder}/style/index` }
}

export default defineConfig(({ command, mode }) => {
  const isRelease = command === 'build' && mode !== 'demo'
  if (!isRelease) removeSettings()
  return {
    envDir: isRelease ? undefined : false,
    plugins: [
      vue({ features: { optionsAPI: false } }),
      components({ dirs: [], dts: false, resolvers: [kit] }),
      demoBackend(),
      uploadPage([rpx, olderStyles]),
      startAhead(),
      importsAgain(),
      compiledAhead(),
      routesAhead(),
      installable(),
    ],
    resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
    css: { postcss: { plugins: [rpx, olderStyles, iconFont] } },
    server: { port, strictPort: true, host },
    preview: { port, strictPort: true, host },
    build: {
      // The JavaScript version of the oldest supported browsers (`browserslist` in package.json).
      target: 'es2020',
      chunkSizeWarningLimit: 400,
      rolldownOptions: {
        output: { codeSplitting: chunks, ...shortNames },
        ...refuseCircles,
      },
    },
    test: {
      environment: 'happy-dom',
      pool: 'vmThreads',
      vmMemoryLimit: '600MB',
      testTimeout: 20_000,
      include: ['{src,demo,scripts}/**/*.test.ts'],
      setupFiles: ['src/app/testing.ts'],
      // Vitest must process Vant's components, because they import stylesheets.
      server: { deps: { inline: ['vant'] } },
    },
  }
})
