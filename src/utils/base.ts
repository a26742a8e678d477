import { share } from '@/platform/share'
import { Cancelled } from '@/platform/shell'
import { toast } from '@/platform/ui'

export interface ShareData {
  href?: string
  title?: string
  summary?: string
  imageUrl?: string
}

/** Returns the UTF-8 bytes of a text as a string with one character per byte. */
export const utf8Encode = (text: string) =>
  Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte)).join('')

export const base64Encode = (text: string) => (text ? btoa(utf8Encode(text)) : text)

/** Encodes a string in Base64. Each character must be a single byte. */
export function weBtoa(value: unknown) {
  try {
    return btoa(String(value))
  } catch {
    throw new TypeError(
      "Failed to execute 'btoa' on 'Window': The string to be encoded contains characters outside of the Latin1 range.",
    )
  }
}

const tellLost = (failure: unknown) => failure instanceof Cancelled || toast('分享失败')

/** Shares a web page (type 0) or a picture (type 2) through WeChat. Only a failed picture shows an error. */
export function weiXinAppShare(type: number, scene: string, { href, title, summary, imageUrl }: ShareData) {
  if (type === 0) share({ provider: 'weixin', scene, type, href, title, summary, imageUrl }).catch(() => {})
  if (type === 2) share({ provider: 'weixin', scene, type, imageUrl }).catch(tellLost)
}
