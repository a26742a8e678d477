import type { Amount, Id } from '@/utils/types'

/** `state`: 1 unpublished, 2 not started, 3 running, 4 ended, 5 invalid. Pin groups, presales: 4 invalid, 5 ended. */
export interface ActivityRow {
  state: Id
  stateValue: string
  startTime: string
  endTime: string
}

export interface ActivityFilter {
  current: number
  state?: Id
  startTime?: string
  endTime?: string
}

export interface Label {
  labelId: Id
  labelName: string
  isShow?: number | boolean
}

/** Variant of an item. Saved activities have its stock in `stock`, goods lists and seckills in `productStock`. */
export interface Sku {
  productId: Id
  specValues?: string | null
  productPrice: Amount
  productStock?: Amount | null
  stock?: Amount | null
  /** Group price that is fixed in advance; the seller cannot change it. */
  teamProductPrice?: Amount | null
}

/** Item in a goods picker or an activity. `Terms` are the fields that the activity adds to each variant. */
export interface ActivityGoods<Terms = unknown> {
  goodsId: Id
  goodsName: string
  goodsImage?: string | null
  mainImage?: string | null
  goodsPrice?: Amount
  goodsStock?: number | null
  /** 1 the shop's own, 2 on consignment (代销). */
  goodsType?: Id
  /** 2: already signed up for this seckill. */
  activityState?: Id
  productList?: (Sku & Terms)[] | null
  seckillProductVOList?: Sku[] | null
}
