import { orderOperateConfirm, type ConfirmRecord } from '@/api/business/front/orderOperate'
import { useBlessing, type Blessing } from '@/components/gift/useBlessing'
import { device } from '@/platform/device'
import { router, usePage, type Query } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { useLoad } from '@/utils/load'
import { dataOf } from '@/utils/request'
import { orderFrom, whitespaceFromHtml } from './requests'

/** Cover and blessing of an earlier gift that is sent again. */
const EARLIER = memberStorage('orderGiftLog')
const OTHER_SYSTEM = 1
const ONE_PRODUCT = 2

/** Returns the query of the order confirmation, with the quantity that was priced. */
function giftQuery(query: Query, data: ConfirmRecord) {
  const { productId, unionStoreId = '', goodsId, shareMemberId, isJinGang, zhuangTiIds = '', navigationId = '' } = query
  return {
    numbers: data.storeGroupList[0]?.productList[0]?.buyNum,
    productId,
    unionStoreId,
    goodsId,
    promotionType: data.promotionType ?? '',
    isVirtualGoods: data.isVirtualGoods ?? '',
    ifcart: ONE_PRODUCT,
    giftBuy: ONE_PRODUCT,
    ...(shareMemberId && { shareMemberId }),
    ...(Number(isJinGang) && { isJinGang: 1, zhuangTiIds, navigationId }),
  }
}

/** Loads the price of one product as a gift, and the choice of its cover and blessing. */
export function useGift() {
  const { query } = usePage()
  const earlier: Blessing = (query.orderSn && storage.get(EARLIER)) || {}
  const blessing = useBlessing({ earlier: { ...earlier, blessingNotes: whitespaceFromHtml(earlier.blessingNotes) } })

  const request = {
    giftBuy: ONE_PRODUCT,
    isCart: false,
    productId: query.productId,
    number: Number(query.numbers) || 1,
    source: 1,
    orderFrom: orderFrom(device.platform) ?? OTHER_SYSTEM,
  }
  const price = useLoad(() => dataOf(orderOperateConfirm(request)))

  function submit(record: ConfirmRecord) {
    blessing.keep()
    router.redirect({ path: '/expackage/order/confirmOrder', query: giftQuery(query, record) })
  }

  return { price, blessing, submit }
}
