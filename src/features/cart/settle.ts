import type { CartRecord } from '@/api/business/front/cart'
import type { CheckRefusal } from '@/api/business/front/orderOperate'
import { isSelected, linesOfShop } from './rules'

export const NORMAL = 1
export const GIFT_BASKET = 2
export const TABLE = 3

const APART = '，不支持合并支付，请您分开支付！'

/** What the check of the cart tab asks: which lines are ordered is the selection that the backend holds. */
export const settleFields = (cart: CartRecord, cartType: number) => ({
  isCart: cartType === NORMAL,
  giftBuy: cartType === GIFT_BASKET ? 1 : 0,
  storeInfoList: cart.storeCartGroupList
    .filter((shop) => linesOfShop(shop).some(isSelected))
    .map(({ storeId }) => ({ invoiceContent: '', invoiceId: '', remark: '', storeCouponCode: '', storeId })),
})

/** The same of a cart on a page of its own; a table's also names the table. */
export const tableFields = (cartType: number, qrCodeId?: string) => ({
  isCart: cartType === NORMAL,
  giftBuy: cartType === GIFT_BASKET ? 1 : 0,
  ...(cartType === TABLE && { foodBuy: 1, qrCodeId: parseInt(qrCodeId ?? '', 10) || 0 }),
})

/** Why goods cannot be paid together; empty when something else is wrong with them. */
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
