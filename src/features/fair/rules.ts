import type { AdRule } from '@/api/promotion/front/adRule'
import type { MarketDay, TownMarket } from '@/api/promotion/front/fair'
import { safeDecode, withKeys, type Query } from '@/platform/page'
import { Format } from '@/utils/dates'

/** Returns a day in the form "2026-3-7". */
export const dayKey = (day: Date) => Format(day, 'yyyy-M-d')

export const monthKey = (day: Date) => Format(day, 'yyyyMM')

export const askedDay = (key: string) => `${key.replace(/\b\d\b/g, '0$&')} 00:00:00`

export const nameOf = (fair: NonNullable<MarketDay['fair']>) => fair.fairName || fair.fairNameList?.[0] || ''

export const hasProgram = ({ decoId, miniAppId }: TownMarket) => !!decoId && !!miniAppId

/** Returns the rules as `RulePopup` needs them, or null if they are not to be shown. */
export function readRules({ title, content, visible }: AdRule) {
  if (!(visible === undefined ? content : visible)) return null
  return { title: title || '活动规则', [/<[a-z][^>]*>/i.test(content ?? '') ? 'html' : 'text']: content }
}

const decodeTwice = (text?: string) => safeDecode(safeDecode(text))

export const plainAddress = ({ url }: Query) => safeDecode(url).replace(/([^:])\/\//g, '$1/')

/** Returns the address from the query. A scanned code has it as the first value of `scene`. */
export const shareableAddress = ({ url, scene }: Query) => (url ? decodeTwice(url) : decodeTwice(scene).split(',')[0])

/** Returns the `url` value for a shared link. It opens the same address in a friend's web view. */
export function sharedUrl(address: string) {
  const marked = address.includes('qelMobileType') ? address : withKeys(address, { qelMobileType: 'wx_small' })
  return encodeURIComponent(encodeURIComponent(marked))
}

export const readShare = ({ title, imageUrl, desc, path }: Query) => ({
  title: safeDecode(title) || '默认分享标题',
  imageUrl: safeDecode(imageUrl) || '/static/images/share-default.png',
  desc: safeDecode(desc) || '默认分享描述',
  path: safeDecode(path) || '/pages/index/index',
})
