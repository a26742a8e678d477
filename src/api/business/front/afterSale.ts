import { get, post, postJson } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export interface CaseGoods {
  productId?: Id
  goodsId?: Id
  goodsName: string
  productImage: string
  specValues?: string | null
}

/** Order line for which the buyer can apply for after-sale (售后). */
export interface CaseLine extends CaseGoods {
  orderSn: string
  orderProductId: Id
  productNum: number
  /** Amount paid for the whole line. */
  moneyAmount?: Amount
  /** 1: the order has a cash-back (排队免单). The number of pieces to return cannot be chosen then. */
  isCashback?: number | boolean
  isShowMoneyAmount?: number
}

/** Amounts behind a refund. `orderCashbackAmount`, the cash-back (排队免单) already received, is subtracted. */
export interface Cashback {
  orderCashbackAmount?: Amount | null
  returnBalanceAmount?: Amount
  orderAmount?: Amount
}

export interface RefundMoney extends Cashback {
  maxReturnMoney: Amount
  /** Number of pieces that the refund covers. */
  number: number
  containsFee?: boolean
  returnExpressFee?: Amount
  refundDesc?: string | null
}

export interface CaseLog {
  state: number
  stateValue: string
  content: string
  remark?: string | null
  createTime: string
}

export interface CaseRow extends CaseGoods {
  afsSn: string
  orderState: number
  storeId: Id
  storeName: string
  stateValue: string
  returnMoneyStateValue?: string
  returnNum: number
}

export interface AfterSaleInfo extends CaseRow, Cashback {
  orderSn: string
  orderProductId: Id
  /** 1 return and refund, 2 exchange, 3 refund only. */
  afsType: number
  state: number
  deadline?: string | null
  completeTime?: string | null
  /** The shop's remark on its decision. */
  storeRemark?: string | null
  /** The platform's remark on its decision. */
  platformRemark?: string | null
  /** 1: the buyer may ask the platform to decide. */
  isPlatformIntervention?: number
  giftOrderType: number
  giftOrderTypeValue?: string
  giftMemberId?: Id
  /** Gift orders only. 1: the shop's return address may be shown. */
  showAddress?: number
  /** Return address for the card on the detail page, in these three fields. */
  afsAddress?: string | null
  platformContactPerson?: string
  platformContactPhone?: string
  /** Return address for the history of the case, in these four fields. It is the same address as above. */
  storeContactName?: string
  storeTelphone?: string
  storeAreaInfo?: string | null
  storeAddress?: string
  productPrice: Amount
  productShowPrice: Amount
  replacementNum?: number
  returnMoneyAmount: Amount
  applyReasonContent?: string
  afsDescription?: string | null
  applyImageList?: string[] | null
  applyTime: string
  /** History of the case, oldest entry first. */
  returnLogList?: CaseLog[] | null
}

export interface Application {
  orderSn: string
  afsType: number
  applyReasonContent: string
  afsDescription: string
  /** Paths of uploaded pictures, joined by ",". */
  applyImage: string
  productList: { orderProductId: Id; afsNum: number }[]
  /** 1: the buyer has received the goods. */
  goodsState: number
  finalReturnAmount: Amount
}

type OfLine = { orderSn: string; orderProductId: Id }
type OfCase = { afsSn: string }

/** Loads the order line for an after-sale application. Refused if after-sale is not possible. */
export const afterSaleApplyApplyInfo = get('v3/business/front/after/sale/apply/applyInfo')<
  OfLine,
  { orderProduct?: CaseLine | null }
>

export const afterSaleApplyGetOrderProductDetail = get('v3/business/front/after/sale/apply/getOrderProductDetail')<
  { orderProductId: Id },
  CaseLine
>

/** Loads the order lines that can be returned together. The line of the request comes first. */
export const afterSaleApplyGetOrderProductList = get('v3/business/front/after/sale/apply/getOrderProductList')<
  OfLine,
  CaseLine[] | null
>

/** Calculates a refund. `orderProductInfos`: each `orderProductId` with its number of pieces, such as "12-1,15-3". */
export const afterSaleApplyCountReturnMoney = get('v3/business/front/after/sale/apply/countReturnMoney')<
  { orderSn: string; orderProductInfos: string },
  RefundMoney
>

export const afterSaleApplyGetReturnMoney = get('v3/business/front/after/sale/apply/getReturnMoney')<
  { orderProductId: Id; applyNum: number },
  Amount
>

export const afterSaleApplySubmit = postJson('v3/business/front/after/sale/apply/submit')<Application>

/** Asks the platform to decide the case. Changes data although it is a GET. */
export const afterSaleApplyPlatformIntervention = get('v3/business/front/after/sale/apply/platformIntervention')<OfCase>

/** `returnType`: 1 refund only, 2 return and refund. */
export const afterSaleList = get('v3/business/front/after/sale/list')<
  Paging & { returnType: number; giftOrderType: number },
  Listing<CaseRow>
>

export const afterSaleDetail = get('v3/business/front/after/sale/detail')<OfCase, AfterSaleInfo>

export const afterSaleReplacementDetail = get('v1/front/member/afterSale/replacementDetail')<OfCase, AfterSaleInfo>

export const afterSaleCancelReturn = post('v3/business/front/after/sale/cancelReturn')<OfCase>

export const afterSaleDeliverGoods = post('v3/business/front/after/sale/deliverGoods')<
  OfCase & { expressId: Id; logisticsNumber: string }
>
