import { get, post } from '@/api/call'
import type { Answer } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

/** A promotion that a cart line may take part in. */
export interface LinePromotion {
  goodsPromotionId: Id
  promotionId: Id
  promotionType: number
  /** Numbers in angle brackets are highlighted, such as "满<100>元减<10>元". */
  promotionDes: string
}

export interface CartLine {
  /** Missing in a guest's cart. */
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
  /** 1 can be bought, 3 quantity exceeds the stock. */
  productState?: number
  isChecked: number
  unionStoreId?: Id | null
  /** 1: part of the bank's discount activity (建行优惠). */
  ccbType?: number
  /** 2: sold on consignment (代销). */
  goodsType?: number
  promotionId?: Id
  promotionType?: number
  promotionList?: LinePromotion[]
  /** Set only by the app. False keeps the quantity box open beside a long price, which otherwise hides the box. */
  isShowBigNumBox?: boolean
}

export interface CartShop {
  storeId: Id
  storeName: string
  /** Union shop (对口帮扶馆) that offers the goods. The app shows and opens the union shop instead of `storeId`. */
  unionStoreId?: Id | null
  unionStoreName?: string | null
  checkedAll: number | boolean
  /** True if no line of the shop can be bought. */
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
  /** Lines that can no longer be bought (失效商品). */
  invalidList: InvalidLine[]
  checkedAll: boolean
  /** Sum of the selected lines. */
  totalAmount: string
  totalCheck: number
}

/** `cartIds` are joined by ",". The buttons of a single line (收藏, 删除) also send the member's token as `key`. */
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

/** Replaces missing lists with empty ones. Without `storeCartGroupList` and `invalidList`, `data` becomes null. */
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
