import type { Amount } from './types'

/** Number of the phone app in login requests. */
const APP_CLIENT = 3

/** Splits a price, whose parts are drawn in two sizes: of 12.5, "int" is "12" and "decimal" is ".50". */
export function $getPartNumber(value: Amount | null | undefined, part: 'int' | 'decimal'): string | false {
  if (value === null || value === undefined) return false
  const [whole, decimals = '00'] = String(value).split('.')
  if (part === 'int') return whole
  return part === 'decimal' ? `.${decimals.padEnd(2, '0')}` : ''
}

/** Shortens a count: 15000 becomes "1.5w". Up to 10000 it stays as it is. */
export const $formatW = <T extends Amount | null | undefined>(n: T) =>
  Number(n) > 10000 ? `${Number((Number(n) / 10000).toFixed(1))}w` : n

export const $ellipsisWord = (text: string | null | undefined, length: number) =>
  text && text.length > length ? `${text.slice(0, length)}...` : (text ?? '')

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', nbsp: ' ', amp: '&', quot: '"' }

/** Unescapes HTML from the backend's editor. Show the result only with `RichText`, which removes unsafe parts. */
export const quillEscapeToHtml = (html: string | null | undefined) =>
  (html ?? '')
    .replace(/&(lt|gt|nbsp|amp|quot);/gi, (_, name) => ENTITIES[name.toLowerCase()])
    .replace(/<img\b/gi, '<img class="rich_text_image"')

export const $getLoginClient = () => APP_CLIENT
const ON_SALE = 3
export const isOnSale = (goods: { state?: number | string | null } | undefined) =>
  !Number(goods?.state) || Number(goods?.state) === ON_SALE

type Goods = Parameters<typeof isOnSale>[0]
type DecoData = { url_type?: string; info?: Goods }[] | { info?: Goods[] } | undefined

/** Block types whose `data.info` is a list of goods. In other blocks, `state` has another meaning. */
const GOODS_BLOCKS = ['dapei', 'tuijianshangpin']

/** Removes products that can no longer be bought from decoration blocks, and then the blocks that are empty. */
export function $filterInvalidGoods<T extends { type?: string; data?: unknown }>(items: T[]): T[] {
  if (!Array.isArray(items)) return items
  return items.flatMap((item) => {
    const data = item?.data as DecoData
    if (Array.isArray(data) && data.length) {
      const kept = data.filter((entry) => entry?.url_type !== 'goods' || isOnSale(entry.info))
      return kept.length ? [{ ...item, data: kept }] : []
    }
    if (GOODS_BLOCKS.includes(item?.type ?? '') && !Array.isArray(data) && data?.info?.length) {
      const info = data.info.filter(isOnSale)
      return info.length ? [{ ...item, data: { ...data, info } }] : []
    }
    return [item]
  })
}

/** Checks the backend's settings for a new version and asks in a dialog. `app-update-check.ts` opens a page instead. */
export const checkUpdate = async () => (await import('./settings-update')).checkUpdate()
