import { storage } from '@/platform/storage'

export interface OpenScreenPicture {
  imgUrl?: string
  width?: number | string
  height?: number | string
  /** 2: shown on every visit. Other values: at most once a day. */
  rate?: number | string
  link_type?: string
  link_value?: any
  info?: Record<string, any>
}

const DAY = 86_400_000
const EVERY_TIME = 2

/** Whether to show the opening picture (开屏图) now. The first visit counts as shown, even without a picture. */
export function mayOpenScreen(type = '', [picture]: OpenScreenPicture[], now = Date.now()) {
  const key = `homeCookie${type}`
  const last = storage.get<number>(key)
  if (last && !picture) return false
  if (last && Number(picture.rate) === EVERY_TIME) return true
  if (last && now - last <= DAY) return false
  storage.set(key, now)
  return true
}
