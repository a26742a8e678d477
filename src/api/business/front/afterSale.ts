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

/** An order's line that a case can be opened for. */
export interface CaseLine extends CaseGoods {
  orderSn: string
  orderProductId: Id
  productNum: number
  /** Paid for the whole line. */
  moneyAmount?: Amount
  /** Of a queue-reward order: only all pieces can go back. */
  isCashback?: number | boolean
  isShowMoneyAmount?: number
}

/** How a reward that was paid out already comes off a refund. */
export interface Cashback {
  orderCashbackAmount?: Amount | null
  returnBalanceAmount?: Amount
  orderAmount?: Amount
}

export interface RefundMoney extends Cashback {
  maxReturnMoney: Amount
  /** Pieces covered. */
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
  /** The buyer may ask the platform. */
  isPlatformIntervention?: number
  giftOrderType: number
  giftOrderTypeValue?: string
  giftMemberId?: Id
  /** 1: the return address of a gift order may be shown. */
  showAddress?: number
  /** The backend sends the shop's return address twice. The card on the detail page shows these three fields. */
  afsAddress?: string | null
  platformContactPerson?: string
  platformContactPhone?: string
  /** The history of the case shows the same address from these four fields. */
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
  /** Oldest first. */
  returnLogList?: CaseLog[] | null
}

export interface Application {
  orderSn: string
  afsType: number
  applyReasonContent: string
  afsDescription: string
  /** Stored paths, joined by ",". */
  applyImage: string
  productList: { orderProductId: Id; afsNum: number }[]
  /** 1: the goods were received. */
  goodsState: number
  finalReturnAmount: Amount
}

type OfLine = { orderSn: string; orderProductId: Id }
type OfCase = { afsSn: string }

/** Refused where after-sale cannot be applied for. */
export const afterSaleApplyApplyInfo = get('v3/business/front/after/sale/apply/applyInfo')<
  OfLine,
  { orderProduct?: CaseLine | null }
>

export const afterSaleApplyGetOrderProductDetail = get('v3/business/front/after/sale/apply/getOrderProductDetail')<
  { orderProductId: Id },
  CaseLine
>

/** The asked line comes first. */
export const afterSaleApplyGetOrderProductList = get('v3/business/front/after/sale/apply/getOrderProductList')<
  OfLine,
  CaseLine[] | null
>

/** `orderProductInfos`: "line-pieces", joined by ",". */
export const afterSaleApplyCountReturnMoney = get('v3/business/front/after/sale/apply/countReturnMoney')<
  { orderSn: string; orderProductInfos: string },
  RefundMoney
>

export const afterSaleApplyGetReturnMoney = get('v3/business/front/after/sale/apply/getReturnMoney')<
  { orderProductId: Id; applyNum: number },
  Amount
>

export const afterSaleApplySubmit = postJson('v3/business/front/after/sale/apply/submit')<Application>

/** Asks the platform to decide, although it is a GET. */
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
