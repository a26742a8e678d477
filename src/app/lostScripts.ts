/** For each script, the address from which it can be imported: its own, or that of a copy. */
const addresses = new Map<string, Promise<string>>()
const STATIC_IMPORT = /((?:from|import)\s*)"(\.\/[^"]+)"/g

/** Time limit for the server's response. The download itself may take longer. */
const PATIENCE_MS = 10_000

/**
 * Returns an address from which the script can be imported. Most versions of Chromium never retry a module that failed
 * to load, nor the modules that import it. So each of these modules is replaced by a copy with a `blob:` address.
 */
async function findScript(file: string) {
  const isThere = () =>
    import(/* @vite-ignore */ file).then(
      () => true,
      () => false,
    )
  if (await isThere()) return file
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), PATIENCE_MS)
  const answer = await fetch(file, { signal: abort.signal }).finally(() => clearTimeout(timer))
  // Many servers send `index.html` in place of a missing file.
  if (!answer.headers.get('content-type')?.includes('javascript')) throw new Error(`no script: ${file}`)
  const text = await answer.text()
  let copy = text
  for (const [statement, start, name] of text.matchAll(STATIC_IMPORT))
    copy = copy.replace(statement, `${start}"${await addressOf(new URL(name, file).href)}"`)
  return (await isThere()) ? file : URL.createObjectURL(new Blob([copy], { type: 'text/javascript' }))
}

function addressOf(file: string) {
  const address = addresses.get(file) ?? findScript(file)
  addresses.set(file, address)
  address.catch(() => addresses.delete(file))
  return address
}

/** Defines `importFile()`. The build puts it in place of every `import()` of the app's own files. */
export const regainScripts = () =>
  Object.assign(window, {
    importFile: async (name: string) => import(/* @vite-ignore */ await addressOf(new URL(name, import.meta.url).href)),
  })
