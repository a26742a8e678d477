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

export default { rules: { 'money-sign': moneySign } }
