import icons from '/node_modules/.cache/fonts/icons.woff2?url'

/* A browser never asks again for a picture or a font that a weak network has lost. */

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
const givenUp = new Map<HTMLImageElement, () => void>()

/** The network or the user has come back. */
function askForAll() {
  if (document.visibilityState !== 'visible') return
  const all = [...givenUp.values()]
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
    // Else closed pages would stay in memory.
    for (const picture of givenUp.keys()) if (!picture.isConnected) givenUp.delete(picture)
    return void givenUp.set(target, ask)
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
