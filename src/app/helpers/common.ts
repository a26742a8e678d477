import { copyText } from '@/platform/clipboard'
import { device } from '@/platform/device'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { Format } from '@/utils/dates'

const TITLE_BAR_PX = 44
const CLICK_LOCK_MS = 1500

/** Translates a text. The app has only Chinese, so the text stays as it is. */
export const $L = (text: string) => text

/** Always false, because the functions for WeChat's browser do nothing here. */
export const $isWeiXinBrower = () => false

export const $api = {
  msg: (title: string, duration = 1500, mask = false, icon: 'none' | 'success' | 'error' = 'none') =>
    toast(title, { duration, mask, icon }),
  /** Returns the functions that the page below offers to the page above it. */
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

/** Removes the percent sign: "15%" becomes "15". */
export const $formatPercent = (text: string) => text.slice(0, -1)

/** Replaces part of a text: `(number, 4, 6, '****')` masks a mobile number. */
export const $replaceConByPosition = (text: string, start: number, end: number, insert: string) =>
  text.slice(0, start - 1) + insert + text.slice(end + 1)

/** Masks the first number of seven or more digits in a text. */
export const mobileFilter = (text: string) => text.replace(/(\d{3})\d*(\d{4})/, '$1****$2')

export const formAdd0 = (n: number) => (n < 10 ? `0${n}` : n)

export const $getNowTime = () => Format(new Date())

export const $ryxCommonTip = (text = '该功能在升级中～') => toast(text)
export const $clearAllCookie = () => storage.clear()

// Store that the opening picture (开屏图) of the home page, the points mall or a shop was shown.
export const $setCookie = () => storage.set('cookie', 'cookie')
export const $setPointIsCookie = () => storage.set('pointIsCookie', 'pointIsCookie')
export const $setStoreIsCookie = (storeId: number | string) =>
  storage.set(`storeIsCookie${storeId}`, `storeIsCookie${storeId}`)

type Abortable<T> = Promise<T> & { abort: () => void }

/** Returns a promise with the same result as the given one. Its `abort()` rejects it at once. */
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

/** Returns heights in pixels: title bar with status bar (`navbar`), status bar (`top`), bottom safe area (`bottom`). */
export function getPageSizeConfig() {
  const probe = document.createElement('div')
  probe.style.paddingBottom = 'env(safe-area-inset-bottom)'
  document.body.append(probe)
  const bottom = parseFloat(getComputedStyle(probe).paddingBottom) || 0
  probe.remove()
  return { navbar: TITLE_BAR_PX + device.statusBarHeight, top: device.statusBarHeight, bottom }
}

/** Returns the candidates that are not in the list yet. Compares the field `key`, such as an id. */
export function arrCom<T extends Record<string, unknown>>(
  list: Record<string, unknown>[],
  candidates: T[],
  key: string,
): T[] {
  const known = new Set(list.map((row) => String(row[key])))
  return candidates.filter((candidate) => !known.has(String(candidate[key])))
}

const locked = new WeakSet<object>()

/** Runs the action, unless the same page has run one in the last 1.5 seconds. */
export function $frequentyleClick(action: () => void) {
  const page = router.current
  if (locked.has(page)) return
  locked.add(page)
  page.timeout(() => locked.delete(page), CLICK_LOCK_MS)
  action()
}

// Functions for sharing and paying in WeChat's browser. Here they do nothing.
const nothing = () => {}
export {
  nothing as $weiXinBrowerShare,
  nothing as $weiXinBrowerPay,
  nothing as $WXBrowserShareThen,
  nothing as $getQueryVariable,
  nothing as WXBrowserShareStart,
  nothing as weiXinConfigLaunchWeapp,
}

export { $L as getCurLanguage, $isWeiXinBrower as isWeiXinBrower, $checkPaginationHasMore as checkPageHasMore }
