import type { ReserveField } from '@/api/business/front/orderOperate'
import { post, postJson } from '@/api/call'
import type { Amount, Id } from '@/utils/types'

/** A points order with its prices, before it is submitted. */
export interface IntegralConfirmData {
  product: {
    productId: Id
    goodsImage: string
    goodsName: string
    specValues?: string | null
    buyNum: number
    integralPrice: Amount
    cashPrice: Amount
  }
  integralAmount: number
  cashAmount: Amount
  memberIntegral: number
  /** Amounts of points that the member can choose to pay with. */
  integralList?: number[] | null
  isVatInvoice?: boolean
  /** 1 delivered to an address, 2 virtual. */
  isVirtualGoods: number
  reserveNameList?: ReserveField[] | null
}

export interface ExchangeCheck {
  number: number | string
  productId: Id
  cashPrice: Amount
  integralPrice: Amount
}

export interface IntegralSubmit {
  addressId?: Id
  /** 3 Android, 4 iOS. */
  orderFrom?: number
  productId: number
  number: string
  remark: string
  invoiceId: Id
  integral: number
  reserveInfoList?: Pick<ReserveField, 'reserveName' | 'reserveValue' | 'reserveNameId'>[]
  thirdPlatform?: string
  thirdUserId?: string
}

/** Checks whether the goods can be ordered as requested. If not: state 267 and a `CheckRefusal`. */
export const integralOrderOperateCheck = post('v3/integral/front/integral/orderOperate/check')<ExchangeCheck>

export const integralOrderOperateConfirm = post('v3/integral/front/integral/orderOperate/confirm')<
  { productId: number; number: number; useIntegral?: number },
  IntegralConfirmData
>

export const integralOrderOperateSubmit = postJson('v3/integral/front/integral/orderOperate/submit')<
  IntegralSubmit,
  { paySn: string }
>

export const integralOrderOperateCancel = post('v3/integral/front/integral/orderOperate/cancel')<{
  orderSn: string
  reasonId: Id
}>

export const integralOrderOperateReceive = post('v3/integral/front/integral/orderOperate/receive')<{ orderSn: string }>

export const integralOrderOperateDelete = post('v3/integral/front/integral/orderOperate/delete')<{ orderSn: string }>
