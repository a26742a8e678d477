import { existsSync, readFileSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'

/** "goods" of src/features/goods/…; the seller's areas lie one deeper, as "seller/orders". */
const featureOf = (file) => /^src\/features\/((?:seller\/)?[^/]+)\//.exec(`${file}/`)?.[1]
const pathOf = (name, importer) => (name.startsWith('@/') ? `src/${name.slice(2)}` : join(dirname(importer), name))

const featureImports = {
  meta: { schema: [{ type: 'array' }] },
  create(context) {
    const [open] = context.options
    const file = relative(context.cwd, context.filename)
    const own = featureOf(file)
    const check = ({ source }) => {
      if (typeof source?.value !== 'string' || !/^(@\/|\.)/.test(source.value)) return
      const other = featureOf(pathOf(source.value, file))
      if (!other || other === own || open.includes(other)) return
      const message = `"${other}" is not open to other features. Move what both need to a shared place.`
      context.report({ node: source, message })
    }
    return { ImportDeclaration: check, ImportExpression: check, ExportNamedDeclaration: check }
  },
}

const imports = new Map()

/** The project's modules that a file needs at once, types included; read from its text. */
function importsOf(file) {
  if (!imports.has(file)) {
    const names = readFileSync(file, 'utf8').matchAll(/^(?:import|export)\s(?:[^']*?\sfrom\s)?'((?:@\/|\.)[^']*)'/gm)
    const paths = [...names].map(([, name]) => pathOf(name, file))
    const files = paths.map((path) => [`${path}.ts`, `${path}/index.ts`, path].find(existsSync))
    imports.set(
      file,
      files.filter((found) => /\.(ts|vue)$/.test(found)),
    )
  }
  return imports.get(file)
}

const circles = {
  meta: { schema: [] },
  create: (context) => ({
    Program(node) {
      const own = relative(context.cwd, context.filename)
      const leadsBack = (start) => {
        const needed = new Set([start])
        for (const file of needed) importsOf(file).forEach((next) => needed.add(next))
        return needed.has(own)
      }
      const other = importsOf(own).find(leadsBack)
      if (other) context.report({ node, message: `This module and ${other} need each other. Move what both need.` })
    },
  }),
}

const moneySign = {
  meta: { schema: [] },
  create: (context) => ({
    Program() {
      const { sourceCode } = context
      for (const { index, 0: found } of sourceCode.text.matchAll(/\uFFE5|¥(?: |&nbsp;)/g)) {
        const loc = { start: sourceCode.getLocFromIndex(index), end: sourceCode.getLocFromIndex(index + found.length) }
        context.report({ loc, message: 'Money has one sign, "¥" (U+00A5), without a gap after it.' })
      }
    },
  }),
}

export default { rules: { circles, 'feature-imports': featureImports, 'money-sign': moneySign } }
