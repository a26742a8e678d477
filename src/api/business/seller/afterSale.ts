/*
 * Describes a shop's after-sale cases and the requests that read and decide them. List and detail
 * answer with the same type, so a row already has the detail's shape, though most of its fields
 * may be missing. The `afsSn` of a row is the key for everything that follows: loading the detail,
 * sending a `Verdict`, and getting the signed request.
 */
import { get, post } from '@/api/call'
import type { Paging } from '@/utils/pagedList'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { GiftPayments } from './orderInfo'

export interface SellerAfterSale extends GiftPayments {
  afsSn: string
  orderSn: string
  state: number
  stateValue?: string
  /** 1 refund only, 2 return and refund. */
  returnType: number
  returnTypeValue?: string
  giftOrderTypeValue?: string
  storeName?: string
  productImage?: string
  goodsName: string
  specValues?: string
  productShowPrice?: Amount
  returnNum: number
  returnMoneyAmount: Amount
  returnBalanceAmount?: Amount
  orderAmount?: Amount
  orderCashbackAmount?: Amount | null
  paymentCodeValue?: string
  applyReasonContent?: string
  afsDescription?: string
  memberName?: string
  applyTime?: string
  /**
   * May be null as well as missing, so check it before looping.
   */
  applyImageList?: string[] | null
  deadline?: string
  platformRemark?: string
  storeRemark?: string
  /** 1: the buyer has asked the platform to decide. */
  isPlatformIntervention?: number
  buyerExpressName?: string
  buyerExpressNumber?: string
  tradePassTips?: string | null
}

export interface AfterSaleFilter {
  state?: number
  giftOrderType?: number
  orderSn?: string
  afsSn?: string
  memberName?: string
  startTime?: string
  endTime?: string
}

/**
 * Body of both the audit and the receipt confirmation. Only `afsSn` is required, so the compiler
 * does not notice a missing decision. `isReceive` can be true or left out, but not false, whereas
 * `isPass` takes both values.
 */
export interface Verdict {
  afsSn: string
  isPass?: boolean
  isReceive?: true
  remark?: string
  storeAddressId?: Id
}

/**
 * `returnType` and `goodsNameOrOrderSn` are accepted only here, so an `AfterSaleFilter` alone does
 * not declare them.
 */
export const mobileAfterSaleList = get('v3/business/seller/mobile/after/sale/list')<
  Paging & AfterSaleFilter & { returnType?: number; goodsNameOrOrderSn?: string },
  Listing<SellerAfterSale>
>

export const mobileAfterSaleDetail = get('v3/business/seller/mobile/after/sale/detail')<
  { afsSn: string },
  SellerAfterSale
>

export const mobileAfterSaleAudit = post('v3/business/seller/mobile/after/sale/audit')<Verdict>

export const mobileAfterSaleConfirmReceive = post('v3/business/seller/mobile/after/sale/confirmReceive')<Verdict>

/**
 * `pageRetUrl` goes into this request, so the return page must be settled before the call. The
 * answer has the same three fields as the buyer's `orderOperateGetMobileCodeSign`.
 */
export const mobileAfterSaleGetTradePassSign = post('v3/business/seller/mobile/after/sale/getTradePassSign')<
  { afsSn: string; pageRetUrl: string; trxCode: string },
  { info: string; body: string; sign: string }
>
