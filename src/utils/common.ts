import type { Amount } from './types'

/** Login requests name the phone app so. */
const APP_CLIENT = 3

/** Prices are drawn in two sizes: "int" is the part before the point, "decimal" the point and at least two digits. */
export function $getPartNumber(value: Amount | null | undefined, part: 'int' | 'decimal'): string | false {
  if (value === null || value === undefined) return false
  const [whole, decimals = '00'] = String(value).split('.')
  if (part === 'int') return whole
  return part === 'decimal' ? `.${decimals.padEnd(2, '0')}` : ''
}

/** 15000 as "1.5w"; up to 10000 as it is. */
export const $formatW = <T extends Amount | null | undefined>(n: T) =>
  Number(n) > 10000 ? `${Number((Number(n) / 10000).toFixed(1))}w` : n

export const $ellipsisWord = (text: string | null | undefined, length: number) =>
  text && text.length > length ? `${text.slice(0, length)}...` : (text ?? '')

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', nbsp: ' ', amp: '&', quot: '"' }

/** Markup from the editor arrives escaped; it still has to pass RichText. */
export const quillEscapeToHtml = (html: string | null | undefined) =>
  (html ?? '')
    .replace(/&(lt|gt|nbsp|amp|quot);/gi, (_, name) => ENTITIES[name.toLowerCase()])
    .replace(/<img\b/gi, '<img class="rich_text_image"')

export const $getLoginClient = () => APP_CLIENT
export const isOnSale = (goods: { state?: number | string | null } | undefined) =>
  !Number(goods?.state) || Number(goods?.state) === 3

type Goods = Parameters<typeof isOnSale>[0]
type DecoData = { url_type?: string; info?: Goods }[] | { info?: Goods[] } | undefined

/** The blocks whose `data` has goods as its `info`; lives, videos and shops have a `state` of another meaning. */
const GOODS_BLOCKS = ['dapei', 'tuijianshangpin']

/** Takes goods that are no longer sold out of decoration items, and items that are empty then. */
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

/** The check that reads the backend's settings itself and asks with a dialog. */
export const checkUpdate = async () => (await import('./settings-update')).checkUpdate()
