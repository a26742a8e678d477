import { adSharePoster } from '@/api/promotion/front/ad'
import { usePoster } from '@/components/share/poster'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { pictureOf } from '@/utils/pictureAnswer'
import { dataOf } from '@/utils/request'
import type { Id } from '@/utils/types'

/** Provides the share poster with a code that opens `path`. It is loaded whenever the page is shown. */
export function useAdPoster(path: string, source: Id) {
  const poster = usePoster(async () => {
    const platform = storage.get('PAGE_SOURCE')?.platform
    const shareUrl = platform ? `${path}${path.includes('?') ? '&' : '?'}app=${platform}` : path
    const { fileUrl } = await dataOf(adSharePoster({ shareUrl, source }))
    return { picture: await pictureOf(fileUrl) }
  })
  usePage().on('show', () => void poster.load.reload())
  return poster
}
