import { decoLubotuAuth } from '@/api/system/front/deco'
import { openInBrowser } from '@/platform/browser'
import { launchMiniProgram } from '@/platform/miniProgram'
import { givenAddress, parseQuery, router, withKeys, type Query } from '@/platform/page'
import appEvent from '@/utils/app-event'
import { isInCampusApp } from '@/utils/globalData'
import { dataOf, isFromBackend, reportFailure, sayNothing } from '@/utils/request'
import { hostOf, sites } from '@/utils/sites'
import type { LinkPlace, Tap } from './types'

type Keys = Record<string, unknown>

const campusPages = [
  { path: '/Home/Education/vediolist', screen: 1 },
  { path: '', screen: 2 },
  { path: '/Home/Entrepre/item_list', word: '就业', screen: 3 },
  { path: '/Home/Entrepre/item_list', word: '创业', screen: 4 },
  { path: '/Home/Entrepre/new_index', screen: 5 },
  { path: '/Home/News/News_list/type/news', screen: 6 },
  { path: '/School/News/lists', screen: 6 },
]

/** Matches an address without scheme, such as "www.a.cn/x". Editors often leave it out. */
const BARE_HOST = /^(\/\/)?(?=[\w-]+(\.[\w-]+)+([:/?#]|$))/

/** Cleans an address and reads its query. `filler` is appended to an address without a query. */
function readLink(value: unknown, filler = '?1=1') {
  const address = String(value ?? '')
    .trim()
    .replaceAll('&amp;', '&')
    .replace(BARE_HOST, 'https://')
  const mark = address.lastIndexOf('?')
  return mark < 0 ? { address: address + filler, query: {} } : { address, query: parseQuery(address.slice(mark + 1)) }
}

/** Opens a web link in the browser, without adding query keys. */
export const openBrowserLink = (value: unknown) => void openInBrowser(readLink(value, '').address)

/**
 * Opens web pages that the campus app has as native screens. Returns false for all other addresses. `text` is the
 * link's title or name. The backend may send null.
 */
function openInCampusApp(address: string, text: unknown, homeHosts = sites.campusHome) {
  const host = hostOf(address)
  if (!host) return false
  const { pathname } = new URL(address)
  const found = campusPages.find(({ path, word }) =>
    path
      ? sites.campus.includes(host) && pathname.startsWith(path) && String(text ?? '').includes(word ?? '')
      : homeHosts.includes(host),
  )
  if (found) appEvent.JumpToNative(found.screen)
  return !!found
}

function openCampusTotal({ totalType, val = '' }: Query) {
  if (totalType === '1') appEvent.JumpToSchool(val)
  else if (totalType === '2') appEvent.JumpToNative(7)
  else if (totalType === '3') appEvent.JumpToNative(4)
  else return false
  return true
}

const openRoute = (address: string) =>
  !!(router.navigate(givenAddress(address)) ?? router.switchTab(givenAddress(address)))

/** Opens an address of the product's own site as a page of this app. Returns whether there is such a page. */
export function openOwnPage(address: string) {
  const host = hostOf(address)
  return sites.own.includes(host) && openRoute(address.slice(address.indexOf(host) + host.length))
}

/** Opens a web link as a page of this app, a mini program or a web view. Some links need the backend's permission. */
export async function openWebLink(
  { value, link }: Tap,
  place: Pick<LinkPlace, 'needLogin'>,
  chain = (): Keys => ({}),
  filler?: string,
) {
  if (!value) return
  const { address, query } = readLink(value, filler)
  if (isInCampusApp()) {
    if (openCampusTotal(query) || openInCampusApp(address, link.title)) return
  } else if (query.totalType) {
    return void router.navigate('/user_middle/doverivi')
  }
  if (!openOwnPage(address)) await openOutside({ address, query }, link, place, chain)
}

/** Opens a web link of a headline. Unlike `openWebLink`, it does not detect campus pages or the own site. */
export async function openHeadlineWebLink({ value, link }: Tap, place: Pick<LinkPlace, 'needLogin'>) {
  if (value) await openOutside(readLink(value, ''), { ...link, title: undefined }, place)
}

async function openOutside(
  { address, query }: { address: string; query: Query },
  link: Tap['link'],
  place: Pick<LinkPlace, 'needLogin'>,
  chain = (): Keys => ({}),
) {
  if (query.qel_action === 'page') return void openRoute(address)

  const marked = withKeys(address, { isQuenbry: hostOf(address) === sites.fishTrade && sites.fishTrade ? 1 : 0 })
  if (!link.login_check || !link.lunbo_check_id) return showWebPage(withKeys(marked, chain()), query, link.title)
  const page = router.current

  try {
    const asked = decoLubotuAuth({ lunboCheckId: link.lunbo_check_id, urlType: link.url_type, os: 'app' })
    const allowed = await page.wait(dataOf(asked, false))
    if (router.current !== page) return
    if (allowed) showWebPage(marked, query, link.title)
    else place.needLogin()
  } catch (error) {
    if (!isFromBackend(error)) reportFailure(error)
  }
}

function showWebPage(address: string, query: Query, title?: string) {
  if (address.includes('active_type=mp')) {
    const { id = '', path = '' } = query
    launchMiniProgram({ id, path, type: 0 }).catch(sayNothing)
    return
  }
  if (!/^https?:/i.test(address)) return
  const url = withKeys(address, { qelMobileType: 'app', ...(title && { qelTitle: title }) })
  router.navigate({
    path: query.webview ? '/pages/index/webview' : '/pages/index/skip_to',
    query: { url: encodeURIComponent(url) },
  })
}

/** Opens a web link of the icon pager: as a page of this app if there is one, otherwise in the browser. */
export function openPagerWebLink({ value, link }: Tap, _: unknown, chain: () => Keys) {
  if (!value) return
  const { address } = readLink(value)
  if (isInCampusApp() && openInCampusApp(address, link.name, sites.campusHome.slice(0, 1))) return
  const chained = withKeys(address, chain())
  if (!openOwnPage(chained)) openInBrowser(chained)
}
