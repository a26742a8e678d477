import { parseAddress, type Place } from './address'
import type { Page } from './page'

/*
 * The browser keeps two entries for the app: a guard, and on it the entry that shows the open pages. The
 * user's "back" lands on the guard; the app closes what is on top and steps forward again. One entry per
 * page would not hold: browsers keep 50 and lose the address when many are closed at once.
 */
const base = import.meta.env.BASE_URL.replace(/\/$/, '')
const LONGEST_QUERY = 1500
/** Safari throws at the hundredth change within 30 seconds, others ignore it. */
const WRITE_EVERY_MS = 350

let places: Place[] = []
let at: 'app' | 'guard' | 'returning' = 'app'
let timer: ReturnType<typeof setTimeout> | undefined
let lastWrite = 0

function addressOf({ path, query }: Place) {
  const text = Object.entries(query)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`)
    .join('&')
  return base + path + (text && text.length <= LONGEST_QUERY ? `?${text}` : '')
}

function write() {
  clearTimeout(timer)
  timer = undefined
  const top = places.at(-1)
  if (!top || at === 'returning') return
  lastWrite = Date.now()
  if (at === 'guard') history.pushState({ places }, '', addressOf(top))
  else history.replaceState({ places }, '', addressOf(top))
  at = 'app'
}

/** Quick moves share one change of the address. */
export function writeHistory(pages: readonly Page[]) {
  places = pages.map(({ path, query }) => ({ path, query: { ...query } }))
  const wait = lastWrite + WRITE_EVERY_MS - Date.now()
  if (wait <= 0) write()
  else timer ??= setTimeout(write, wait)
}
addEventListener('pagehide', () => timer && write())

/** Answers the pages that were open before a reload, and the page that the address names. */
export function startHistory(userBack: () => void) {
  const saved: Place[] = history.state?.places ?? []
  if (!saved.length) {
    history.replaceState({ guard: true }, '')
    at = 'guard'
  }
  addEventListener('popstate', ({ state }) => {
    if (state?.places) {
      at = 'app'
      write()
    } else if (state?.guard && at === 'app') {
      at = 'returning'
      userBack()
      if (at === 'returning') history.forward()
    }
  })
  const path = location.pathname.slice(base.length)
  return { places: saved, address: path.length > 1 ? parseAddress(path + location.search) : null }
}

/** Where nothing lies before the app it stays open, and its next move makes a new entry on the guard. */
export function leaveApp() {
  if (at === 'returning') at = 'guard'
  history.back()
}
