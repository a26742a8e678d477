import { get, post } from '@/api/call'
import type { Answer } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** A promotion that a cart line may take part in. */
export interface LinePromotion {
  goodsPromotionId: Id
  promotionId: Id
  promotionType: number
  /** Parts to stress stand in angle brackets. */
  promotionDes: string
}

export interface CartLine {
  /** A guest's line has none. */
  cartId?: Id
  goodsId: Id
  productId: Id
  goodsName: string
  productImage?: string
  specValues?: string
  specInfo?: string
  productPrice: Amount
  buyNum: number
  productStock?: number | null
  /** 1 can be bought, 3 more than the stock is in the cart. */
  productState?: number
  isChecked: number
  unionStoreId?: Id | null
  /** 1: goods of a bank's discount activity. */
  ccbType?: number
  /** 2: sold on consignment. */
  goodsType?: number
  promotionId?: Id
  promotionType?: number
  promotionList?: LinePromotion[]
  /** Set by the cart: a count to tap stands for the number box, or not, whatever the price. */
  isShowBigNumBox?: boolean
}

export interface CartShop {
  storeId: Id
  storeName: string
  /** The shop that is shown and opened when the goods are sold through it. */
  unionStoreId?: Id | null
  unionStoreName?: string | null
  checkedAll: number | boolean
  /** Nothing of the shop can be bought. */
  lackAll?: boolean
  hasCoupon?: boolean
  promotionCartGroupList: { promotionDes?: string; cartList: CartLine[] }[]
}

export type InvalidLine = Pick<
  CartLine,
  'goodsId' | 'productId' | 'goodsName' | 'productImage' | 'specValues' | 'unionStoreId'
>

export interface CartRecord {
  storeCartGroupList: CartShop[]
  /** What can no longer be bought. */
  invalidList: InvalidLine[]
  checkedAll: boolean
  /** Of the selected lines. */
  totalAmount: string
  totalCheck: number
}

/** `cartIds` are joined by ","; `key` is the member's token, which calls for a single line send. */
interface CartLines {
  cartType?: number
  cartIds: string
  key?: string
}

interface PromotionChange {
  cartType: number
  cartId?: Id
  promotionDescription: string
  promotionId: Id
  promotionType: number
}

/** A backend may write an empty list as null or not at all, and after a change something else than the cart. */
function withLists<Given extends Answer<CartRecord | null>>(answer: Given): Given {
  const cart = answer?.data
  if (!cart?.storeCartGroupList && !cart?.invalidList) return { ...answer, data: null }
  cart.invalidList ??= []
  for (const shop of (cart.storeCartGroupList ??= []))
    for (const group of (shop.promotionCartGroupList ??= [])) group.cartList ??= []
  return answer
}

/* @__NO_SIDE_EFFECTS__ */
function ofCart<Call extends (sent: never) => Promise<Answer<CartRecord | null>>>(call: Call) {
  return ((sent: never) => call(sent).then(withLists)) as Call
}

export const cartAdd = post('v3/business/front/cart/add')<Record<string, unknown>>

export const cartCartList = ofCart(
  get('v3/business/front/cart/cartList')<{ cartType: number; storeId?: string }, CartRecord>,
)

export const cartCheckedCarts = ofCart(
  post('v3/business/front/cart/checkedCarts')<CartLines & { checked: number }, CartRecord>,
)

export const cartChangeNum = ofCart(
  post('v3/business/front/cart/changeNum')<
    {
      cartType: number
      cartId: string
      number: number
    },
    CartRecord | null
  >,
)

export const cartDeleteCarts = ofCart(post('v3/business/front/cart/deleteCarts')<CartLines, CartRecord | null>)

export const cartMoveToCollection = ofCart(post('v3/business/front/cart/moveToCollection')<CartLines, CartRecord>)

export const cartEmptyInvalid = ofCart(
  post('v3/business/front/cart/emptyInvalid')<{ cartType: number } | void, CartRecord | null>,
)

export const cartChangePromotion = ofCart(post('v3/business/front/cart/changePromotion')<PromotionChange, CartRecord>)
