import type { Answer } from '@/utils/request'

/** Gives the tables of agreements thin borders. Their own sizes and borders are made for wide screens. */
export const tidyTables = (html: string) =>
  html
    .replace(/<(table|td|tr)\s[^>]*>/gi, '<$1>')
    .replace(/<table>/gi, '<table style="border-collapse: collapse">')
    .replace(/<td>/gi, '<td style="border: 1px solid #999; word-break: break-all;">')

export interface GuideInfo {
  type: 'image' | 'swiper' | 'video'
  url: string[]
}

/** Returns the guide's pictures or video, or null if the guide is switched off, empty or unreadable. */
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
