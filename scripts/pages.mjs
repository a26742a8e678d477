import { existsSync, readdirSync, readFileSync } from 'node:fs'

/**
 * Returns the paths of an area's pages: those that import from the area, and those that its demo area can open.
 * If `name` is itself the path of a page, returns only this path.
 */
export function pagesOf(name) {
  if (existsSync(`src/routes${name}.vue`)) return [name]
  const demo = `demo/areas/${name}/index.ts`
  const openings = existsSync(demo) ? readFileSync(demo, 'utf8') : ''
  return readdirSync('src/routes', { recursive: true })
    .filter((file) => file.endsWith('.vue'))
    .map((file) => `/${file.slice(0, -4)}`)
    .filter((path) => {
      const source = readFileSync(`src/routes${path}.vue`, 'utf8')
      return openings.includes(`'${path}'`) || source.includes(`@/features/${name}/`)
    })
    .sort()
}
