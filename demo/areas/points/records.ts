import type { Goods, Product } from '../goods/records'

export interface PointsLog {
  logId: number
  memberId: number
  /** 1 income, 2 expense. */
  type: 1 | 2
  /** Kind of change, as shown in the log. */
  typeDesc: string
  /** Always positive; `type` says whether points were added. */
  value: number
  description: string
  createTime: string
}

export interface PointsProduct extends Pick<
  Product,
  'productId' | 'specValueIds' | 'specValues' | 'productImage' | 'marketPrice' | 'productStock'
> {
  integralPrice: number
  cashPrice: number
}

type Described = 'goodsName' | 'goodsBrief' | 'mainImage' | 'goodsPics' | 'goodsVideo' | 'goodsDetails' | 'specs'

/** Goods of the points mall. It has its own prices and stock. */
export interface PointsGoods extends Pick<
  Goods,
  Described | 'goodsId' | 'categoryId' | 'state' | 'isVirtualGoods' | 'sales' | 'defaultProductId'
> {
  products: PointsProduct[]
  reserveNameList: { reserveNameId: number; reserveName: string; reserveType: number; isRequired: number }[]
  /** Makes the next check before ordering report a changed offer. */
  isOfferChanged?: boolean
}

export interface PointsOrder {
  orderSn: string
  paySn: string
  memberId: number
  /** 0 cancelled, 10 to pay, 20 paid, 30 shipped, 40 completed. */
  orderState: number
  isVirtualGoods: number
  line: Pick<PointsProduct, 'productId' | 'productImage' | 'specValues' | 'integralPrice'> & {
    goodsId: number
    goodsName: string
    productNum: number
    integral: number
    cashAmount: number
  }
  receiverName: string
  receiverMobile: string
  receiverAddress: string
  reserves: { reserveName: string; reserveValue: string }[]
  /** Newest first. */
  logs: { orderStateLog: number; logTime: string }[]
  /** Delivered by a driver, without a tracking number. */
  isByPerson?: boolean
  cancelReasonContent?: string
  cancelRemark?: string
}

declare module '../../world' {
  interface World {
    /** Newest first. */
    pointsLogs: PointsLog[]
    pointsGoods: PointsGoods[]
    /** Newest first. */
    pointsOrders: PointsOrder[]
  }
}
