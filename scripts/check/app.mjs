import { createHash } from 'node:crypto'
import { existsSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { relative } from 'node:path'
import { build, preview } from 'vite'
import { builtPages, filesIn, pageOf, unique } from './files.mjs'
import { inTurn } from './lock.mjs'
import { CACHE } from './tool.mjs'

process.env.QUICK_BUILD = 'true'

const outDir = `${CACHE}/app`

/** Where nearly any page may lead. */
const ALWAYS = ['/pages/index/index', '/pages/user/user', '/user_middle/public/login']

const readJson = (file, otherwise) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : otherwise)
const routeOf = (id) => pageOf(relative('.', id))

function stampOfSources() {
  const files = ['src', 'public', 'hybrid', 'scripts', 'index.html', 'vite.config.ts', 'package-lock.json'].flatMap(
    filesIn,
  )
  const times = files.filter((file) => !file.endsWith('.test.ts')).map((file) => file + statSync(file).mtimeMs)
  return createHash('sha1').update(times.join()).digest('hex')
}

/** A page that is left out only tells the server that it was wanted. */
const only = (pages) => ({
  name: 'only-pages',
  enforce: 'pre',
  load: {
    filter: { id: /\/src\/routes\/.*\.vue$/ },
    handler(id) {
      if (pages.includes(routeOf(id))) return
      return `<script setup>fetch('/left-out${routeOf(id)}')</script><template><i /></template>`
    },
  },
})

/**
 * Serves the app with the demonstration backend while `work(url, signal)` runs, on a free port unless `PORT` names one.
 *
 * The build holds only `pages` and those that earlier runs for the same `subjects` came to, so its cost does not grow
 * with the app. When another page is opened, `signal` aborts and the work runs once more, with every page.
 */
export const withApp = (needs, work) => inTurn(outDir, () => inTurn('browser', () => serve(needs, work)))

async function serve({ pages, subjects }, work) {
  const notes = readJson(`${outDir}.json`, { reached: {} })
  const save = () => writeFileSync(`${outDir}.json`, JSON.stringify(notes))

  async function buildWith(wanted) {
    const stamp = stampOfSources()
    if (notes.stamp === stamp && existsSync(outDir) && wanted.every((path) => notes.pages.includes(path))) return
    rmSync(outDir, { recursive: true, force: true })
    const { output } = await build({ logLevel: 'error', plugins: [only(wanted)], build: { outDir } })
    const files = output.flatMap(({ fileName, moduleIds = [] }) =>
      moduleIds.map(routeOf).flatMap((path) => (path ? [[`/${fileName}`, path]] : [])),
    )
    Object.assign(notes, { stamp, pages: wanted, files })
    save()
  }

  let attempt
  const asked = new Set()
  const watcher = {
    name: 'asked-pages',
    enforce: 'pre',
    configurePreviewServer({ middlewares }) {
      middlewares.use(({ url }, response, next) => {
        if (url.startsWith('/assets/')) asked.add(url)
        if (!url.startsWith('/left-out/')) return next()
        attempt.abort()
        response.end()
      })
    },
  }

  const known = subjects.flatMap((subject) => notes.reached[subject] ?? [])
  await buildWith(builtPages.filter((path) => [pages, known, ALWAYS].some((list) => list.includes(path))))
  const server = await preview({
    logLevel: 'error',
    plugins: [watcher],
    build: { outDir },
    preview: { port: Number(process.env.PORT) || 0, host: '127.0.0.1', headers: { 'cache-control': 'max-age=600' } },
  })
  const run = () =>
    work(`http://localhost:${server.httpServer.address().port}`, (attempt = new AbortController()).signal)
  try {
    const result = await run()
    if (!attempt.signal.aborted) return result
    console.log('(a further page was opened: once more, with every page)')
    await buildWith(builtPages)
    return await run()
  } finally {
    const reached = notes.files
      .filter(([file, path]) => asked.has(file) && !pages.includes(path))
      .map(([, path]) => path)
    for (const subject of subjects) notes.reached[subject] = unique(notes.reached[subject] ?? [], reached)
    save()
    await server.close()
  }
}
