import type { Amount, Id } from '@/utils/types'

/** `state` is 1 waiting to be published, 2 not begun, 3 running; 4 and 5 differ by kind. */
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

/** A stored activity gives `stock`, the goods lists `productStock`. */
export interface Sku {
  productId: Id
  specValues?: string | null
  productPrice: Amount
  productStock?: Amount | null
  stock?: Amount | null
  /** A group price that is fixed in advance. */
  teamProductPrice?: Amount | null
}

/** A goods as the pickers and the activities name it; `Terms` are what an activity adds to each SKU. */
export interface ActivityGoods<Terms = unknown> {
  goodsId: Id
  goodsName: string
  goodsImage?: string | null
  mainImage?: string | null
  goodsPrice?: Amount
  goodsStock?: number | null
  /** 1 own, 2 on consignment. */
  goodsType?: Id
  /** 2: in this seckill already. */
  activityState?: Id
  productList?: (Sku & Terms)[] | null
  seckillProductVOList?: Sku[] | null
}
