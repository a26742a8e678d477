import { isFramed } from '../frame'
import { tabStorage } from '../tabStorage'
import { encodeQuery, formatAddress, parseAddress, type Place } from './address'
import { formText, type Page } from './page'
import { appPages } from './registry'

/*
 * The app uses three entries of the browser's history: two guards, and above them the entry that shows the open pages.
 * The user's "back" lands on a guard. The app then closes its top page or popup and steps forward again. The second
 * guard is for a second "back" before that step is done. One entry per page would not work: browsers keep only 50, and
 * lose the address when many are closed at once.
 */
const APP = 2
const base = import.meta.env.BASE_URL.replace(/\/$/, '')
const LONGEST_QUERY = 1500
const WRITE_EVERY_MS = 100

type Kept = Place & { owner?: string; held?: boolean; aside?: boolean; form?: object }

let places: Kept[] = []
/** The history entry that the browser is on: a guard (0 or 1) or the app's entry (2). */
let at = APP
/** Set while the app itself moves through the history: forward to its own entry, or out of the app. */
let stepping: 'forward' | 'out' | undefined
/** Whether entries can be added. On iPhones "back" skips those that were added before the first tap. */
let isTapped = !/^Apple/.test(navigator.vendor)
let timer: ReturnType<typeof setTimeout> | undefined
let lastWrite = 0

const PLACES = 'places'
/** The address that the app was opened with. Pages with `onTheWay` keep it in the address bar, also after a reload. */
const ARRIVAL = 'arrival'

/**
 * Returns the pages that were open before a reload. The history loses them if the app changes its entry while a slow
 * reload is running. Then they come from the tab's storage.
 */
export function savedPlaces(): Kept[] | undefined {
  if (history.state) return history.state.places
  const [arrival] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  // iOS 14 has only the older `performance.navigation`. Its type 1 is a reload.
  const isReload = arrival ? arrival.type === 'reload' : performance.navigation?.type === 1
  if (isFramed || !isReload) return undefined
  const [before, kept = []]: [string?, Kept[]?] = JSON.parse(tabStorage.get(PLACES) ?? '[]')
  return [before, ...kept.map(addressOf)].includes(shownAddress()) ? kept : undefined
}

// A path that begins with "//" would mean another host, which the history refuses.
const shownAddress = () => location.pathname.replace(/^\/+/, '/') + location.search

function addressOf({ path, query }: Place) {
  if (appPages[path]?.onTheWay) return tabStorage.get(ARRIVAL) ?? shownAddress()
  const text = encodeQuery(query)
  return base + path + (text && text.length <= LONGEST_QUERY ? `?${text}` : '')
}

function write() {
  clearTimeout(timer)
  timer = undefined
  const top = places[places.length - 1]
  if (!top || stepping || isFramed) return
  lastWrite = Date.now()
  // Also store the address that the address bar shows, because a running reload requests that one.
  tabStorage.set(PLACES, JSON.stringify([shownAddress(), places]))
  keepForms()
  if (at === APP) return history.replaceState({ places }, '', addressOf(top))
  if (!isTapped) return history.replaceState({ guard: 0, places }, '', addressOf(top))
  if (at >= 0) history.replaceState({ guard: at }, '')
  while (++at < APP) history.pushState({ guard: at }, '')
  history.pushState({ places }, '', addressOf(top))
}

const FORMS = 'forms'
let open: readonly Page[] = []

/** Stores the forms of open pages, except submitted ones. The history may lose changes made while the app closes. */
function keepForms() {
  const forms = open.map((page) => !page.done && page.form && [formatAddress(page), page.form])
  tabStorage.set(FORMS, formText(forms))
}
addEventListener('pagehide', keepForms)
// A phone may close the app while another app, such as the camera, is in front.
document.addEventListener('visibilitychange', keepForms)

function withForms(saved: Kept[]): Kept[] {
  const forms = JSON.parse(tabStorage.get(FORMS) ?? '[]')
  return saved.map((place, at) => (forms[at]?.[0] === formatAddress(place) ? { ...place, form: forms[at][1] } : place))
}

/** Updates the history after a pause. Browsers ignore changes that come too fast, so quick moves share one. */
export function writeHistory(pages: readonly Page[]) {
  places = pages.map(({ path, query, owner, held, aside }) => ({ path, query: { ...query }, owner, held, aside }))
  open = pages
  timer ??= setTimeout(write, Math.max(0, lastWrite + WRITE_EVERY_MS - Date.now()))
}
addEventListener('pagehide', () => timer && write())

/** Adds the app's three entries again, above those that a page in a frame has added. */
export function renewHistory() {
  if (stepping) return
  isTapped = true
  at = -1
  write()
}

function tapped() {
  if (isTapped) return
  isTapped = true
  if (at < APP) write()
}

function addressed() {
  const path = location.pathname.slice(base.length)
  return path.length > 1 ? parseAddress(path + location.search) : null
}

/** Starts using the history. Returns the pages from before a reload, and the page named by the address. */
export function startHistory(userBack: () => void) {
  if (isFramed) return { places: [], address: addressed() }
  const saved = savedPlaces() ?? []
  if (!saved.length) tabStorage.set(ARRIVAL, shownAddress())
  if (!history.state?.places?.length) history.replaceState({ guard: 0 }, '')
  at = history.state.guard ?? APP
  for (const kind of ['click', 'keydown']) addEventListener(kind, tapped, { capture: true, once: true })
  addEventListener('popstate', ({ state }) => {
    const before = at
    if (state?.places) {
      at = APP
      stepping = undefined
      return write()
    }
    if (state?.guard === undefined) return
    at = state.guard
    if (stepping === 'out') return stepOut()
    const isUsers = at < before
    stepping = 'forward'
    if (isUsers) userBack()
    if (stepping === 'forward') history.go(APP - at)
  })
  return { places: withForms(saved), address: addressed() }
}

function stepOut() {
  if (isFramed) return
  stepping = at > 0 ? 'out' : undefined
  history.back()
}

/** Leaves the app. If the browser has no earlier page, the app stays open and adds its entries at the next move. */
export const leaveApp = stepOut
