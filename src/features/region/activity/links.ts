import type { UsualBanner, UsualGoods } from '@/api/promotion/front/usual'
import { linkCallers, openLink, tapOf } from '@/components/deco/links'
import type { DecoLink } from '@/components/deco/types'
import { router } from '@/platform/page'
import appEvent, { hostRecord } from '@/utils/app-event'
import { recordIn } from '@/utils/jsonText'
import type { Id } from '@/utils/types'

/** Opens a banner's link. If it needs a login, a guest's tap does nothing. */
export function openBanner({ data, linkUrl }: UsualBanner) {
  const { url_type, info } = recordIn<DecoLink>(data) ?? {}
  const value = (url_type === 'svideo' && recordIn(linkUrl)) || linkUrl
  openLink(linkCallers.activityBanner, { ...tapOf({ url_type, info }), value }, { needLogin() {} })
}

export function openShop(vid: Id) {
  const host = hostRecord()
  if (host) appEvent.goShopHome(host, vid)
  else router.navigate({ path: '/standard/store/shopHomePage', query: { vid } })
}

/** Opens the normal goods page, with the shop's own price instead of the activity's. */
export function openShopGoods({ productId, goodsId }: UsualGoods) {
  const host = hostRecord()
  if (host) appEvent.goGoodsDetail(host, productId)
  else router.navigate({ path: '/standard/product/detail', query: { productId, goodsId } })
}
