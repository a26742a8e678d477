/*
 * Turns the raw data of a notice into what is shown and opened: an icon with a tone, a text
 * without written-out line breaks, and a target page. For the target, `targetOf` parses the link
 * and hands it to the function stored under its `type`.
 */
import type { Tone } from '@/components/controls/types'
import type { Address } from '@/platform/page'

/**
 * The `undefined` in the value type makes callers handle a type that has no sign.
 */
export const signs: Record<string, { icon: string; tone: Tone } | undefined> = {
  system_news: { icon: 'volume', tone: 'blue' },
  order_news: { icon: 'todo-list', tone: 'orange' },
  assets_news: { icon: 'gold-coin', tone: 'red' },
  appointment_news: { icon: 'underway', tone: 'purple' },
  after_sale_news: { icon: 'service', tone: 'green' },
}

/** Removes line breaks that message templates write as visible characters ("\n" or an arrow). Real ones stay. */
export const removeBr = (text: string | null) => (text ?? '').replace(/\\[nr]|\u21b5/g, '')

type Link = Record<string, unknown>

/**
 * An order type other than 'integral_order', or none, leads to the ordinary order page.
 */
const toOrder = ({ orderType, orderSn }: Link): Address => ({
  path: orderType === 'integral_order' ? '/standard/point/order/detail' : '/expackage/order/detail',
  query: { orderSn },
})

/**
 * In a `Map`, a type such as "constructor" finds nothing, while a plain object would return an
 * inherited function.
 */
const targets = new Map<unknown, (link: Link) => Address>([
  ['order_new', toOrder],
  ['order_news', toOrder],
  ['balance_change', () => '/expackage/balance/list'],
  ['coupon_news', () => '/coupon/myCoupon'],
  ['refund_news', () => '/expackage/order/returnAndRefundList?state=0'],
  ['return_news', () => '/expackage/order/returnAndRefundList?state=1'],
  ['integral_change', () => '/pages/user/myIntegral'],
  [
    'appointment_news',
    ({ productId, goodsId }) => ({ path: '/standard/product/detail', query: { productId, goodsId } }),
  ],
  ['bind_store', () => '/standard/store/bindStoreList'],
  ['video_audit', () => '/extra/svideo/myVideo'],
])

/** Returns the page that a notice opens, or undefined if its link is unknown or unreadable. */
export function targetOf(msgLinkInfo: string | null) {
  // A null link becomes '', which `JSON.parse` rejects. The text 'null' parses, but reading `type`
  // from it throws. Both end in the `catch`.
  try {
    const link: Link = JSON.parse(msgLinkInfo ?? '')
    return targets.get(link.type)?.(link)
  } catch {
    return undefined
  }
}
