import type { Opening } from './area'
import type { Member } from './areas/account/records'
import { memberByMobile, signIn } from './areas/login/signIn'
import { refuse, type Call } from './core'
import { applyStates, areas, openings } from './market'
import { routes } from './routes'

/** Every page with the address that opens it. */
export const pages = () =>
  areas.flatMap(({ openings = {} }) =>
    Object.entries(openings).map(([path, { leadsTo }]) => ({
      path,
      address: `/demo/enter?page=${path}`,
      leadsTo,
    })),
  )

/** What a login and the switch to the seller's side leave in the phone's storage. */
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

/** A page of the app, never a script or another site. */
function ownAddress(text: string) {
  const HERE = 'http://app.invalid'
  const url = URL.canParse(text, HERE) ? new URL(text, HERE) : undefined
  if (url?.origin !== HERE || url.pathname.startsWith('//')) refuse(255, '只能打开本站的页面')
  return url.pathname + url.search
}

/** What an opening finds in the market; nothing once a visitor has used it up. */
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
<title>Used up</title><p>This market no longer has what the page needs: it has been paid, sent or opened.
<p><button onclick="fetch('/demo/reset').then(() => location.reload())">Start the market anew</button>
<a href="/demo/">All pages</a>`

const json = (value: unknown) => JSON.stringify(value).replace(/</g, '\\u003c')

/**
 * Opens the app on a phone that has passed consent and guide and holds nothing else: at `page` as its opening says, or
 * at the address `to`. `mobile` names another member ("guest" for none), with `side` "seller" on that side.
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
  // Every start of the app is on the buyer's side; only a reload keeps the other.
  const open = isSeller ? `history.replaceState({ places: [] }, '', to); location.reload()` : 'location.replace(to)'
  return Buffer.from(`<!doctype html><meta charset="utf-8"><script>
localStorage.clear()
sessionStorage.clear()
for (const [key, value] of Object.entries(${json(stored)})) {
  localStorage.setItem(key, JSON.stringify(value))
  // The partner's container keeps the login apart from the app.
  if (/^USER_.*TOKEN$|^isMemberType$/.test(key)) sessionStorage.setItem('demoContainer:' + key, JSON.stringify(value))
}
const to = ${json(to)}
${open}
</script>`)
}
