/** From where each script can be imported. */
const addresses = new Map<string, Promise<string>>()
const STATIC_IMPORT = /((?:from|import)\s*)"(\.\/[^"]+)"/g

/** The browser itself has waited long enough. What has begun to come may take its time. */
const PATIENCE_MS = 10_000

/**
 * To most versions of Chromium a lost script stays lost, and so does whatever imports it. None of them has run: a copy
 * can stand in for each, under an address of its own.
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
  // Many a server answers the start page for a file that it lacks.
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

/** The build has every `import()` of the app's own files go through this one. */
export const regainScripts = () =>
  Object.assign(window, {
    importFile: async (name: string) => import(/* @vite-ignore */ await addressOf(new URL(name, import.meta.url).href)),
  })
