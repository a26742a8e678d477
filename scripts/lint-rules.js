import { dirname, relative, resolve } from 'node:path'

/** "goods" of src/features/goods/…; the seller's areas lie one deeper, as "seller/orders". */
const featureOf = (file) => /^src\/features\/((?:seller\/)?[^/]+)\//.exec(`${file}/`)?.[1]

const featureImports = {
  meta: { schema: [{ type: 'array' }] },
  create(context) {
    const [open] = context.options
    const own = featureOf(relative(context.cwd, context.filename))
    const check = ({ source }) => {
      if (typeof source?.value !== 'string' || !/^(@\/|\.)/.test(source.value)) return
      const file = source.value.startsWith('@/')
        ? `src/${source.value.slice(2)}`
        : relative(context.cwd, resolve(dirname(context.filename), source.value))
      const other = featureOf(file)
      if (!other || other === own || open.includes(other)) return
      const message = `"${other}" is not open to other features. Move what both need to a shared place.`
      context.report({ node: source, message })
    }
    return { ImportDeclaration: check, ImportExpression: check, ExportNamedDeclaration: check }
  },
}

export default { rules: { 'feature-imports': featureImports } }
