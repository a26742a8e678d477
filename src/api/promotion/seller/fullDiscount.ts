import { get, post, type Asked } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'
import type { ActivityFilter, ActivityGoods, ActivityRow } from './activity'

interface FullRow extends ActivityRow {
  fullId: Id
  fullName: string
}

export interface FullDetail extends FullRow {
  ruleList?: {
    fullValue: Amount
    minusValue: Amount
    sendIntegral?: number
    couponList?: { couponId: Id; couponContent?: string }[] | null
    giftList?: ActivityGoods[] | null
  }[]
}

export interface FullBody {
  fullId?: Id
  fullName: string
  startTime: string
  endTime: string
  ruleJson: string
}

type Named = { fullId: Id }

type Calls<At extends string> = {
  list: (sent: ActivityFilter & { fullName?: string }) => Asked<`GET ${At}/list`, Listing<FullRow>>
  detail: (sent: Named) => Asked<`GET ${At}/detail`, FullDetail>
} & { [Save in 'add' | 'update']: (sent: FullBody) => Asked<`POST ${At}/${Save}`, unknown> } & {
  [Change in 'publish' | 'del' | 'invalid']: (sent: Named) => Asked<`POST ${At}/${Change}`, unknown>
}

const callsOf = <At extends string>(at: At): Calls<At> => ({
  list: get(`${at}/list`),
  detail: get(`${at}/detail`),
  add: post(`${at}/add`),
  update: post(`${at}/update`),
  publish: post(`${at}/publish`),
  del: post(`${at}/del`),
  invalid: post(`${at}/invalid`),
})

/** Calls for 满减: an amount off when the order reaches an amount. */
export const fullAsm = callsOf('v3/promotion/seller/mobile/fullAsm')
/** Calls for 满N元折扣: a discount when the order reaches an amount. */
export const fullAld = callsOf('v3/promotion/seller/mobile/fullAld')
/** Calls for 满N件折扣: a discount when the order reaches a number of pieces. */
export const fullNld = callsOf('v3/promotion/seller/mobile/fullNld')
