/*
 * Serves the app for the benchmarks, with photos in place of its pictures and a bare page to
 * compare with. The plugin answers both kinds of request before the preview server does. The bare
 * page is read at each request, so the server can start before that page is built.
 */
import { readdirSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { build } from 'vite'
import { serve } from '../serve.mjs'

const out = 'node_modules/.cache/bench'
const photos = 'node_modules/@lobehub/fluent-emoji-3d/assets'
const names = readdirSync(photos)

/** Returns a photo for a picture's address. The demo's own pictures are SVG drawings, which take longer to draw. */
function photoOf(address) {
  // The same address gets the same photo in every run while the folder is unchanged: `/a` gives
  // 47, then 47 * 31 + 97 = 1554.
  const number = [...address].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 1_000_003, 0)
  return readFile(`${photos}/${names[number % names.length]}`)
}

const beside = {
  name: 'bench',
  enforce: 'pre',
  configurePreviewServer({ middlewares }) {
    middlewares.use('/img', async ({ url }, response, next) =>
      url.startsWith('/clip/')
        ? next()
        : response
            .writeHead(200, { 'content-type': 'image/webp', 'cache-control': 'max-age=3600' })
            .end(await photoOf(url)),
    )
    middlewares.use('/bare/bare.html', async (_, response) =>
      response.writeHead(200, { 'content-type': 'text/html' }).end(await readFile(`${out}/bare/bare.html`)),
    )
  },
}

/** Serves the app and, for comparison, the small page `bare.html`. */
export async function serveBench() {
  // Comes before the second build, because emptying `out` afterwards would delete the bare page in
  // it.
  const url = await serve({ build: { outDir: out, emptyOutDir: true }, plugins: [beside] })
  await build({
    configFile: false,
    logLevel: 'warn',
    root: 'scripts/bench',
    base: '/bare/',
    build: {
      outDir: `${process.cwd()}/${out}/bare`,
      emptyOutDir: false,
      rolldownOptions: { input: 'scripts/bench/bare.html' },
    },
  })
  return url
}
