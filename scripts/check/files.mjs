// The project's files and who imports whom, read from their text: a compiler would take a hundred times as long.
import { spawnSync } from 'node:child_process'
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs'
import { dirname, join } from 'node:path'

export const unique = (...lists) => [...new Set(lists.flat())].sort()

export function filesIn(path) {
  if (!existsSync(path)) return []
  if (!statSync(path).isDirectory()) return [path]
  return readdirSync(path).flatMap((name) => filesIn(join(path, name)))
}

const texts = new Map()
const textOf = (file) => texts.get(file) ?? texts.set(file, readFileSync(file, 'utf8')).get(file)

export const sources = ['src', 'demo', 'tests'].flatMap(filesIn).filter((file) => /\.(ts|vue)$/.test(file))

/** The files that add to types declared elsewhere; no import need lead to them. */
export const declarations = (files) =>
  files.filter((file) => file.endsWith('.d.ts') || /^declare (module|global)\b/m.test(textOf(file)))

export const pageOf = (file) => /^src\/routes(\/.+)\.vue$/.exec(file)?.[1]
export const builtPages = sources.map(pageOf).filter(Boolean)

/** The built pages whose address stands in one of these files. */
export function pagesNamedIn(files) {
  const named = new Set(files.flatMap((file) => textOf(file).match(/(\/[\w-]+){2,}/g) ?? []))
  return builtPages.filter((path) => named.has(path))
}

const withoutEnding = (path) => path.replace(/(\/index)?(\.ts)?$/, '')

/** These files, also deleted ones, and all that import them, however indirectly. */
export function withImporters(files) {
  const importers = new Map()
  for (const file of sources) {
    for (const [, name] of textOf(file).matchAll(/(?:from |import\(?\s*)'((?:@\/|\.)[^'?]*)/g)) {
      const target = withoutEnding(name.startsWith('@/') ? `src${name.slice(1)}` : join(dirname(file), name))
      importers.get(target)?.push(file) ?? importers.set(target, [file])
    }
  }
  const found = new Set(files)
  for (const file of found) importers.get(withoutEnding(file))?.forEach((importer) => found.add(importer))
  return sources.filter((file) => found.has(file))
}

/** What differs from `main`, committed or not. */
export function changedFiles() {
  const git = (...args) => (spawnSync('git', args, { encoding: 'utf8' }).stdout ?? '').split('\n').filter(Boolean)
  const [base = 'HEAD'] = git('merge-base', 'HEAD', 'main')
  return unique(git('diff', '--name-only', '--no-renames', base), git('ls-files', '--others', '--exclude-standard'))
}
