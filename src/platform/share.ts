import { copyText } from './clipboard'
import { fetchPicture, saveImage } from './media'
import { openShareSheet } from './shareSheet'
import { Cancelled, service } from './shell'
import { toast } from './ui'

interface ShareOptions {
  provider: 'weixin'
  /** "WXSceneSession" for a chat, else the timeline. */
  scene: string
  /** 0 web page, 1 text, 2 picture. */
  type: number
  href?: string
  title?: string | null
  summary?: string | null
  imageUrl?: string
}

interface Sharing {
  share(options: ShareOptions): Promise<void>
}

export const { share } = service<Sharing>('share', {
  async share({ href, title, summary, imageUrl }) {
    if ('share' in navigator) {
      try {
        const picture = !href && imageUrl ? await fetchPicture(imageUrl).catch(() => undefined) : undefined
        const link = { title: title ?? undefined, text: summary ?? undefined, url: href || imageUrl }
        return await openShareSheet(picture?.type.startsWith('image/') ? { files: [picture] } : link)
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
