import { existsSync } from 'node:fs'
import { relative } from 'node:path'
import { builtPages, changedFiles, filesIn, pageOf, pagesNamedIn, sources, unique } from './files.mjs'

/** `seller/goods`, `seller-goods` and `sellerGoods` are one area. */
export const areaKey = (name) => name.replace(/[-/]/g, '').toLowerCase()

const areaOf = (file) => {
  const [, feature, demo] = /^(?:src\/features\/((?:seller\/)?[^/]+)|demo\/areas\/([^/]+))\//.exec(file) ?? []
  return areaKey(feature ?? demo ?? '')
}
const isJourney = (file) => /^tests\/.+\.spec\.ts$/.test(file) && file !== 'tests/pages.spec.ts'
const journeysOf = (area) => sources.filter((file) => isJourney(file) && areaKey(file.slice(6)).startsWith(area))

/** The pages that an area's openings name. */
const pagesOf = (area) => pagesNamedIn(sources.filter((file) => file.startsWith('demo/') && areaOf(file) === area))

function find(name) {
  if (builtPages.includes(name)) return { files: [`src/routes${name}.vue`] }
  const path = [name, `src/routes/${name}`].find(existsSync)
  const area = areaKey(name)
  const own = [...sources.filter((file) => areaOf(file) === area), ...journeysOf(area)]
  if (own.length && !existsSync(name)) return { area, files: own }
  if (path) return { files: filesIn(relative('.', path) || 'src') }
  console.error(`"${name}" is no area, page, file or folder.`)
  process.exit(2)
}

/**
 * What names on the command line stand for: areas, pages' addresses, files and folders.
 * Without any, it is what has changed, and the areas of that.
 */
export function scopeOf(names) {
  const changed = changedFiles()
  const found = names.map(find)
  const named = names.length ? found.flatMap(({ files }) => files) : changed.filter(existsSync)
  const areas = unique(
    found.map(({ area }) => area),
    named.map(areaOf),
  ).filter(Boolean)
  // A page that has just been built may have no opening yet that says whose it is.
  const pages = unique(
    names.includes('tests/pages.spec.ts') ? sources : named,
    areas.length ? changed.filter(existsSync) : [],
  )
    .map(pageOf)
    .filter(Boolean)
  const likelyPages = unique(pages, areas.flatMap(pagesOf))
  return {
    changed,
    areas,
    files: unique(
      named,
      likelyPages.map((path) => `src/routes${path}.vue`),
    ),
    pages,
    likelyPages,
    journeys: unique(named.filter(isJourney), areas.flatMap(journeysOf)),
  }
}

/** A scope's pages, now with those that the demonstration backend at `url` counts among its areas. */
export async function builtPagesOf({ areas, pages }, url) {
  const openings = areas.length ? await (await fetch(`${url}/demo/pages`)).json() : []
  const own = openings.filter(({ area }) => areas.includes(areaKey(area))).map(({ path }) => path)
  return builtPages.filter((path) => pages.includes(path) || own.includes(path))
}
