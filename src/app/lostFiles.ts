import icons from '/node_modules/.cache/fonts/icons.woff2?url'

/* A browser never asks again for a picture or a font that a weak network has lost, and most phones' for no script. */

const FIRST_PAUSE = 1000
const LONGEST_PAUSE = 30_000
/** Some pictures are gone for good. */
const MOST_TRIES = 3

/** A phone without network waits until it has one. */
async function pause(ms: number) {
  await new Promise((over) => setTimeout(over, ms))
  if (!navigator.onLine) await new Promise((back) => addEventListener('online', back, { once: true }))
}

/** `base.css` hides the icons until then: without their font they are empty boxes. */
export async function loadIcons() {
  for (let ms = FIRST_PAUSE; ; ms = Math.min(2 * ms, LONGEST_PAUSE)) {
    try {
      document.fonts.add(await new FontFace('vant-icon', `url("${icons}")`).load())
      return void (document.documentElement.dataset.icons = 'there')
    } catch {
      await pause(ms)
    }
  }
}

const tries = new WeakMap<HTMLImageElement, { src: string; count: number }>()
/** Ask for what has been given up. */
const givenUp = new Set<() => void>()

/** The network or the user has come back. */
function askForAll() {
  if (document.visibilityState !== 'visible') return
  const all = [...givenUp]
  givenUp.clear()
  all.forEach((ask) => ask())
}

async function askAgain({ target }: Event) {
  if (!(target instanceof HTMLImageElement) || !target.src.startsWith('http')) return
  const { src } = target
  const before = tries.get(target)
  const count = before?.src === src ? before.count + 1 : 0
  const ask = () => void (target.isConnected && target.src === src && (target.src = src))
  if (count === MOST_TRIES) {
    tries.delete(target)
    return void givenUp.add(ask)
  }
  tries.set(target, { src, count })
  await pause(FIRST_PAUSE * 2 ** count)
  ask()
}

/** Widgets hear of the loss at once, show what stands in for the picture, and keep its element. */
export function regainPictures() {
  addEventListener('error', askAgain, { capture: true })
  addEventListener('online', askForAll)
  document.addEventListener('visibilitychange', askForAll)
}

/** From where each script can be imported. */
const addresses = new Map<string, Promise<string>>()
const STATIC_IMPORT = /((?:from|import)\s*)"(\.\/[^"]+)"/g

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
  const answer = await fetch(file)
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
