/*
 * Adds functions that older phones' browsers lack. The build only translates syntax, down to the oldest browsers in
 * package.json. Without these functions the app would not start there.
 */
function fill(owner: object, name: string, value: unknown) {
  if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true })
}

function at(this: ArrayLike<unknown>, index: number) {
  return this[index < 0 ? this.length + index : index]
}

fill(Array.prototype, 'at', at)
fill(String.prototype, 'at', at)
fill(String.prototype, 'replaceAll', function (this: string, found: string, by: string) {
  return this.split(found).join(by)
})
fill(Object, 'hasOwn', (owner: object, name: PropertyKey) => Object.prototype.hasOwnProperty.call(owner, name))
// Enough for this app: it clones only data that fits into JSON.
fill(globalThis, 'structuredClone', (value: unknown) =>
  value === undefined ? value : JSON.parse(JSON.stringify(value)),
)
fill(globalThis, 'reportError', (error: unknown) => {
  setTimeout(() => {
    throw error
  })
})

// Imitates `inert`: blocks taps and removes the focus. Skipped in tests of the demo backend, which lack `HTMLElement`.
if ('HTMLElement' in globalThis && !('inert' in HTMLElement.prototype)) {
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    configurable: true,
    get(this: HTMLElement) {
      return this.hasAttribute('inert')
    },
    set(this: HTMLElement, isInert: boolean) {
      this.toggleAttribute('inert', !!isInert)
      if (isInert && this.contains(document.activeElement)) (document.activeElement as HTMLElement).blur()
    },
  })
  const rule = document.createElement('style')
  rule.textContent = '[inert], [inert] * { pointer-events: none !important }'
  document.head.append(rule)
}
