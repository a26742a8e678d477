import icons from '/node_modules/.cache/fonts/icons.woff2?url'

/* Retries pictures and the icon font (`vite.config.ts` makes its file) if they fail to load. Browsers never do that. */

const FIRST_PAUSE = 1000
const LONGEST_PAUSE = 30_000
/** Number of retries per picture. Some pictures no longer exist. */
const MAX_TRIES = 3

/** Waits for the given time, and then until the phone is online. */
async function pause(ms: number) {
  await new Promise((over) => setTimeout(over, ms))
  if (!navigator.onLine) await new Promise((back) => addEventListener('online', back, { once: true }))
}

/** Loads the icon font. `base.css` hides the icons until then, because they would show as empty boxes. */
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
/** Pictures that have no retries left, each with the function that loads it again. */
const givenUp = new Map<HTMLImageElement, () => void>()

/** Loads the pictures in `givenUp` again when the network or the user returns. */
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
  if (count === MAX_TRIES) {
    tries.delete(target)
    // Drop pictures of closed pages, so that they don't stay in memory.
    for (const picture of givenUp.keys()) if (!picture.isConnected) givenUp.delete(picture)
    return void givenUp.set(target, ask)
  }
  tries.set(target, { src, count })
  await pause(FIRST_PAUSE * 2 ** count)
  ask()
}

/** Retries failed pictures. Components that show a placeholder meanwhile must keep the `<img>` in the document. */
export function regainPictures() {
  addEventListener('error', askAgain, { capture: true })
  addEventListener('online', askForAll)
  document.addEventListener('visibilitychange', askForAll)
}
