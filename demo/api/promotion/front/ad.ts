/*
 * Makes the share poster for an ad lottery. The ad comes from the shared link; if none matches,
 * the picture and title come from the `ad_setting` setting.
 */
import type * as calls from '@/api/promotion/front/ad'
import { OPEN_AD } from '../../../areas/ads/seed'
import { nameOf } from '../../../areas/ads/lottery'
import { storePoster } from '../../../codes'
import { sameId, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/ad/share/poster': async (call) => {
    const { world, data } = call
    // Takes the digits of the `id` parameter: a link ending in `?id=12&from=app` gives '12'. A
    // parameter such as `storeid=12` does not match.
    const ad = world.adLotteries.find(({ id }) => sameId(id, /[?&]id=(\d+)/.exec(data.shareUrl)?.[1]))
    const { posterImg, copywrit } = JSON.parse(world.settings.ad_setting)
    const content = { picture: ad?.terms.coverImage ?? posterImg, title: ad ? nameOf(world, ad) : copywrit }
    const { fileUrl, imageBase64 } = await storePoster(call, {
      ...content,
      highlight: '看视频 抽好礼',
      link: data.shareUrl,
    })
    // Sends one ad's poster as Base64 and all others as a URL: the app must accept both.
    return { fileUrl: ad?.id === OPEN_AD ? imageBase64 : fileUrl }
  },
} satisfies Answers<typeof calls>
