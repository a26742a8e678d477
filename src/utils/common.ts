import { copyText } from '@/platform/clipboard'
import { device } from '@/platform/device'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import type { Amount } from './types'

const TITLE_BAR_PX = 44
/** Login requests name the phone app so. */
const APP_CLIENT = 3

export const $api = {
  msg: (title: string, duration = 1500, mask = false, icon: 'none' | 'success' | 'error' = 'none') =>
    toast(title, { duration, mask, icon }),
  /** What the page below offers to the page above it. */
  prePage: () => router.below?.exposed,
}

export const $checkPaginationHasMore = ({
  current,
  pageSize,
  total,
}: {
  current: number
  pageSize: number
  total: number | string
}) => current * pageSize < Number(total)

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

/** "15%" as "15". */
export const $formatPercent = (text: string) => text.slice(0, -1)

export const $ellipsisWord = (text: string | null | undefined, length: number) =>
  text && text.length > length ? `${text.slice(0, length)}...` : (text ?? '')

/** Masks a mobile number with (number, 4, 6, "****"). */
export const $replaceConByPosition = (text: string, start: number, end: number, insert: string) =>
  text.slice(0, start - 1) + insert + text.slice(end + 1)

/** Masks the first number of seven or more digits in a text. */
export const mobileFilter = (text: string) => text.replace(/(\d{3})\d*(\d{4})/, '$1****$2')

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', nbsp: ' ', amp: '&', quot: '"' }

/** Markup from the editor arrives escaped; it still has to pass RichText. */
export const quillEscapeToHtml = (html: string | null | undefined) =>
  (html ?? '')
    .replace(/&(lt|gt|nbsp|amp|quot);/gi, (_, name) => ENTITIES[name.toLowerCase()])
    .replace(/<img\b/gi, '<img class="rich_text_image"')

export const $ryxCommonTip = (text = '该功能在升级中～') => toast(text)
export const $getLoginClient = () => APP_CLIENT
export const $clearAllCookie = () => storage.clear()

// Marks that an open-screen picture was seen.
export const $setCookie = () => storage.set('cookie', 'cookie')
export const $setPointIsCookie = () => storage.set('pointIsCookie', 'pointIsCookie')
export const $setStoreIsCookie = (storeId: number | string) =>
  storage.set(`storeIsCookie${storeId}`, `storeIsCookie${storeId}`)

type Abortable<T> = Promise<T> & { abort: () => void }

/** Settles as the given promise does, unless `abort` ends the wait first. */
export function $createPromiseWithAbort<T>(pending: Promise<T>): Abortable<T> {
  let abort = () => {}
  const ended = new Promise<never>((_, reject) => (abort = () => reject('abort')))
  return Object.assign(Promise.race([pending, ended]), { abort })
}

export const $abortPromise = (pending?: Partial<Abortable<unknown>> | null) => pending?.abort?.()

interface Copy {
  content: unknown
  success?: (text: string) => void
  error?: (text: string) => void
}

export async function uniCopy({ content, success, error }: Copy) {
  if (content === undefined || content === null || content === '') return error?.('复制的内容不能为空 !')
  const text = await copyText(String(content)).then(
    () => '复制成功~',
    () => '复制失败~',
  )
  success?.(text)
}

/** Heights in pixels of what the system and the title bar take from the screen. */
export function getPageSizeConfig() {
  const probe = document.createElement('div')
  probe.style.paddingBottom = 'env(safe-area-inset-bottom)'
  document.body.append(probe)
  const bottom = parseFloat(getComputedStyle(probe).paddingBottom) || 0
  probe.remove()
  return { navbar: TITLE_BAR_PX + device.statusBarHeight, top: device.statusBarHeight, bottom }
}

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

// Hooks of the build for WeChat's browser; the phone app has neither its address nor its tools.
const nothing = () => {}
export {
  nothing as $weiXinBrowerShare,
  nothing as $weiXinBrowerPay,
  nothing as $WXBrowserShareThen,
  nothing as $getQueryVariable,
  nothing as WXBrowserShareStart,
  nothing as weiXinConfigLaunchWeapp,
}
