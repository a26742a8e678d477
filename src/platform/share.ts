import { copyText } from './clipboard'
import { fetchPicture, saveImage } from './media'
import { openShareSheet } from './shareSheet'
import { Cancelled, service } from './shell'
import { loading, toast } from './ui'

interface ShareOptions {
  provider: 'weixin'
  /** "WXSceneSession" for a chat, any other value for the timeline (朋友圈). */
  scene: string
  /** 0: web page, 1: text, 2: picture. */
  type: number
  href?: string
  title?: string | null
  summary?: string | null
  /** A web address, or a "data:" address that contains the picture. */
  imageUrl?: string
}

interface Sharing {
  share(options: ShareOptions): Promise<void>
}

export const { share } = service<Sharing>('share', {
  async share({ href, title, summary, imageUrl }) {
    if ('share' in navigator) {
      try {
        const loaded = !href && imageUrl ? fetchPicture(imageUrl).finally(loading('', { mask: false })) : undefined
        const picture = await loaded?.catch(() => undefined)
        const link = { title: title ?? undefined, text: summary ?? undefined, url: href || imageUrl }
        // iPhones before iOS 15 cannot share files.
        const files = picture?.type.startsWith('image/') ? [picture] : undefined
        return await openShareSheet(files && navigator.canShare?.({ files }) ? { files } : link)
      } catch (error) {
        if (error instanceof Cancelled) throw error
      }
    }
    if (!href && imageUrl) {
      await saveImage(imageUrl)
      return toast('图片已保存，去分享给好友吧')
    }
    await copyText(href || summary || title || '')
    toast('链接已复制，去粘贴给好友吧')
  },
})
