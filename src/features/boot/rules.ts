import type { Answer } from '@/utils/request'

/** Tables of agreements come with widths and borders made for wide screens; these lines replace them. */
export const tidyTables = (html: string) =>
  html
    .replace(/<(table|td|tr)\s[^>]*>/gi, '<$1>')
    .replace(/<table>/gi, '<table style="border-collapse: collapse">')
    .replace(/<td>/gi, '<td style="border: 1px solid #999; word-break: break-all;">')

export interface GuideInfo {
  type: 'image' | 'swiper' | 'video'
  url: string[]
}

/** What the guide shows; null when it is switched off, empty or unreadable. */
export function readGuide({ state, data }: Answer<(string | null)[] | null>): GuideInfo | null {
  if (state !== 200 || !data?.[0]) return null
  let setting
  try {
    setting = JSON.parse(data[0])
  } catch {
    return null
  }
  const url: string[] = Array.isArray(setting?.data) ? setting.data.filter(Boolean) : []
  if (!url.length || !Number(setting.switch)) return null
  if (setting.type === 'video') return { type: 'video', url }
  return setting.type === 'image' ? { type: url.length > 1 ? 'swiper' : 'image', url } : null
}
