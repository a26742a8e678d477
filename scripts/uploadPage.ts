/*
 * Returns a Vite plugin for builds that keeps the app's resolved config and, once the app's files
 * are written, runs a second build with the upload page as its input. That build reads no config
 * file, so whatever it shares with the app is passed on here. Both write to one folder, and
 * emptying it would delete the app.
 */
import vue from '@vitejs/plugin-vue'
import { build, type Plugin, type ResolvedConfig } from 'vite'
import { importsAgain } from './chunks.ts'

/** Builds the page for large video uploads separately, so that the app doesn't load the object store's client. */
export function uploadPage(styles: { postcssPlugin: string }[]): Plugin {
  let app: ResolvedConfig
  return {
    name: 'upload-page',
    apply: 'build',
    configResolved: (config) => void (app = config),
    async writeBundle() {
      const { outDir, target, minify } = app.build
      await build({
        configFile: false,
        logLevel: 'warn',
        publicDir: false,
        base: app.base,
        envDir: app.envDir,
        mode: app.mode,
        plugins: [vue({ features: { optionsAPI: false } }), importsAgain()],
        resolve: { alias: { '@': `${app.root}/src` } },
        css: { postcss: { plugins: styles } },
        build: {
          outDir,
          target,
          minify,
          emptyOutDir: false,
          assetsDir: 'hybrid/files',
          reportCompressedSize: false,
          chunkSizeWarningLimit: 2000,
          rolldownOptions: { input: 'hybrid/html/oss_upload.html' },
        },
      })
    },
  }
}
