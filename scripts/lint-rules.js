import { readFileSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'

const moneySign = {
  meta: { schema: [] },
  create: (context) => ({
    Program() {
      const { sourceCode } = context
      for (const { index, 0: found } of sourceCode.text.matchAll(/\uFFE5|¥(?: |&nbsp;)/g)) {
        const loc = { start: sourceCode.getLocFromIndex(index), end: sourceCode.getLocFromIndex(index + found.length) }
        context.report({ loc, message: 'Write money as "¥" (U+00A5) without a space after it.' })
      }
    },
  }),
}

/** Returns the area of a path below `src/`, or else its folder: "features/cart/", "utils/". */
const areaOf = (path) => /^(features\/(seller\/)?)?[^/]+\//.exec(`${path}/`)?.[0]

/** `no-restricted-imports` compares only the text of an import. It finds closed areas only if the text begins with "@". */
const importByAlias = {
  meta: { schema: [] },
  create: (context) => ({
    ':matches(ImportDeclaration, ImportExpression, ExportNamedDeclaration, ExportAllDeclaration) > Literal.source'(
      source,
    ) {
      if (!`${source.value}`.startsWith('.')) return
      const below = (path) => relative(join(context.cwd, 'src'), path)
      const path = below(join(dirname(context.filename), source.value))
      if (path.startsWith('..') || areaOf(path) === areaOf(below(context.filename))) return
      context.report({ node: source, message: `Write "@/${path}".` })
    },
  }),
}

export default {
  // ESLint checks all files again when the version changes.
  meta: { name: 'own', version: readFileSync(new URL(import.meta.url), 'utf8') },
  rules: { 'money-sign': moneySign, 'import-by-alias': importByAlias },
}
