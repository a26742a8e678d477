import type { CartRecord } from '@/api/business/front/cart'
import type { CheckRefusal } from '@/api/business/front/orderOperate'
import { isSelected, linesOfShop } from './rules'

export const NORMAL = 1
export const GIFT_BASKET = 2
export const TABLE = 3

const APART = '，不支持合并支付，请您分开支付！'

/** Returns the fields of the order check on the cart tab. They name no lines: the backend knows which are ticked. */
export const settleFields = (cart: CartRecord, cartType: number) => ({
  isCart: cartType === NORMAL,
  giftBuy: cartType === GIFT_BASKET ? 1 : 0,
  storeInfoList: cart.storeCartGroupList
    .filter((shop) => linesOfShop(shop).some(isSelected))
    .map(({ storeId }) => ({ invoiceContent: '', invoiceId: '', remark: '', storeCouponCode: '', storeId })),
})

/** Returns the fields of the order check on other cart pages, such as that of a restaurant table. */
export const tableFields = (cartType: number, qrCodeId?: string) => ({
  isCart: cartType === NORMAL,
  giftBuy: cartType === GIFT_BASKET ? 1 : 0,
  ...(cartType === TABLE && { foodBuy: 1, qrCodeId: parseInt(qrCodeId ?? '', 10) || 0 }),
})

/** Returns why the selected goods must be paid separately, or an empty string if the refusal has another reason. */
export function apartText(refusal: CheckRefusal, inBank: boolean) {
  switch (Number(refusal.state)) {
    case 8:
      return `${(refusal.unMergeStoreList ?? []).join('网店、')}网店${APART}`
    case 9:
      return `Tollerin网店商品：${(refusal.unMergeGoodsList ?? []).join('、')}${APART}`
    case 10:
      return inBank ? '建行优惠活动商品不能与普通商品一起下单，请您分开下单！' : ''
    case 11:
      return '代销商品不能与普通商品一起下单，请您分开下单！'
  }
  return ''
}
