import type { Opening } from './area'
import type { Member } from './areas/account/records'
import { memberByMobile, signIn } from './areas/login/signIn'
import { refuse, type Call } from './core'
import { applyStates, areas, openings } from './market'
import { routes } from './routes'

/** Returns every page with the address that opens it. */
export const pages = () =>
  areas.flatMap(({ openings = {} }) =>
    Object.entries(openings).map(([path, { leadsTo }]) => ({
      path,
      address: `/demo/enter?page=${path}`,
      leadsTo,
    })),
  )

/** Returns the storage entries that the app writes at a login and at the change to the seller's side. */
async function loginOf(call: Call, member: Member, isSeller: boolean) {
  const login = signIn(call, member)
  const tokens = { USER_ACCESS_TOKEN: login.access_token, USER_REFRESH_TOKEN: login.refresh_token }
  const buyer = { ...tokens, USER_INFO: login, userInfo: login }
  if (!isSeller) return buyer
  const store = call.world.stores.find(({ storeId }) => storeId === member.storeId)
  if (!store) return { ...buyer, STORE_STATUS: 267 }
  const owner: Call = { ...call, data: {}, guest: () => member, member: () => member, seller: () => store }
  const SELLER_INFO = await routes.get('GET v3/seller/seller/mobile/store/detail')!(owner)
  return { ...buyer, STORE_STATUS: 200, STORE_VENDORID: member.vendorId, SELLER_INFO }
}

/** Returns a path of the app. Refuses scripts and other sites. */
function ownAddress(text: string) {
  const HERE = 'http://app.invalid'
  const url = URL.canParse(text, HERE) ? new URL(text, HERE) : undefined
  if (url?.origin !== HERE || url.pathname.startsWith('//')) refuse(255, '只能打开本站的页面')
  return url.pathname + url.search
}

/** Returns query and storage entries of an opening. Undefined if its records, such as unpaid orders, are used up. */
function lookUp({ state, query, stored }: Opening, call: Call) {
  try {
    applyStates(call.world, state)
    const address = typeof query === 'function' ? query(call.world, call) : query
    if (!address?.includes('=undefined')) return { query: address, stored: stored?.(call.world, call) }
  } catch (error) {
    console.warn('demo: an opening finds nothing', error)
  }
}

const usedUp = `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Used up</title><p>The page needs records that were already used up, such as an order to pay.
<p><button onclick="fetch('/demo/reset').then(() => location.reload())">Reset the market</button>
<a href="/demo/">All pages</a>`

const json = (value: unknown) => JSON.stringify(value).replace(/</g, '\\u003c')

/**
 * Opens the app as on a phone where consent, guide and login are done. `page` opens a page as its opening says, `to`
 * any address. `mobile` signs in another member ("guest": none), `side` "seller" opens the seller's side.
 */
export async function enter(call: Call) {
  const { world, data } = call
  const opening: Opening = {
    ...(data.page && (openings.get(data.page) ?? refuse(255, '没有这个页面'))),
    ...((data.mobile || !data.page) && { as: data.mobile, side: data.side }),
  }
  const isSeller = opening.side === 'seller'
  const found = lookUp(opening, call)
  if (!found) return Buffer.from(usedUp)
  const home = isSeller ? '/seller_pages/index/index' : '/'
  const to = ownAddress(data.page ? `${data.page}?${found.query ?? ''}` : String(data.to ?? home))
  const member = opening.as ? memberByMobile(world, opening.as) : world.members[0]
  if (!member && opening.as !== 'guest') refuse(255, '没有这个会员')
  const stored = {
    osAgree: 1,
    appGuide: true,
    isMemberType: isSeller ? 'storeMember' : 'member',
    ...(member && (await loginOf(call, member, isSeller))),
    ...found.stored,
  }
  // The app always starts on the buyer's side. Only a reload keeps the seller's side.
  const open = isSeller ? `history.replaceState({ places: [] }, '', to); location.reload()` : 'location.replace(to)'
  return Buffer.from(`<!doctype html><meta charset="utf-8"><script>
localStorage.clear()
sessionStorage.clear()
for (const [key, value] of Object.entries(${json(stored)})) {
  localStorage.setItem(key, JSON.stringify(value))
  // The partner's container has its own copy of the login.
  if (/^USER_.*TOKEN$|^isMemberType$/.test(key)) sessionStorage.setItem('demoContainer:' + key, JSON.stringify(value))
}
const to = ${json(to)}
${open}
</script>`)
}
