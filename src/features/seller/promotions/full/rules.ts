/*
 * Describes three kinds of threshold promotion as data and converts between a stored activity, the
 * form and the request. `readFull` turns a record into a `FullForm`, `fullMessage` returns the
 * first missing entry, and `fullBody` builds what is sent. `FULL_KINDS` combines each kind's calls
 * with a threshold and a benefit, which reuse the pieces above it. `fullMessage` has to come
 * before `fullBody`, which takes the period and the levels unchecked.
 */
import type { ActivityGoods } from '@/api/promotion/seller/activity'
import { fullAld, fullAsm, fullNld, type FullBody, type FullDetail } from '@/api/promotion/seller/fullDiscount'
import { notNegative } from '@/components/forms/cleaning'
import { firstMessage, isBlank } from '@/utils/checks'
import type { Amount, Id } from '@/utils/types'
import { buyerReads, countOrEmpty, keptPeriod, NUMERALS } from '../rules'

/**
 * `NUMERALS` names the levels in messages, so it needs at least this many entries.
 */
export const MAX_LEVELS = 5

/* `field`: props of the form's row. `note`: text on the details page. `reads`: returns the discount for buyers. */
const AMOUNT = { kind: 'number', clean: notNegative, placeholder: '请输入金额', unit: '元' } as const
const FROM_AMOUNT = {
  field: { ...AMOUNT, prefix: '满', note: '以元为单位，设置使用该活动的最低金额' },
  note: '设置使用该活动的最低金额',
} as const
const FROM_PIECES = {
  field: {
    kind: 'digits',
    clean: countOrEmpty,
    prefix: '满',
    placeholder: '请输入数量',
    unit: '件',
    note: '以件为单位，设置使用该活动的最低件数',
  },
  note: '设置使用该活动的最低件数',
} as const
const AMOUNT_OFF = {
  field: { ...AMOUNT, prefix: '减', note: '以元为单位，满足优惠门槛后可以享受优惠的金额' },
  note: '满足优惠门槛后可以享受优惠的金额',
  // Returns nothing, but gives both benefits the same shape, so that `reads` can be called on
  // either.
  reads: () => undefined,
} as const
const DISCOUNT = {
  field: {
    kind: 'digits',
    clean: notNegative,
    prefix: '打',
    placeholder: '请输入折扣',
    unit: '折',
    note: '优惠折扣，满足优惠门槛后可以享受优惠折扣，例如：输入90代表9折',
  },
  note: '满足优惠门槛后可以享受优惠的折扣',
  reads: buyerReads,
} as const

export const FULL_KINDS = {
  fullcut: { calls: fullAsm, editTitle: '编辑满减活动', threshold: FROM_AMOUNT, benefit: AMOUNT_OFF },
  discountYuan: { calls: fullAld, editTitle: '编辑满N元活动', threshold: FROM_AMOUNT, benefit: DISCOUNT },
  discountItem: { calls: fullNld, editTitle: '编辑满N件活动', threshold: FROM_PIECES, benefit: DISCOUNT },
}

export interface Level {
  fullValue: Amount
  minusValue: Amount
  /**
   * A level has one gift: only the first of a stored `giftList` is read.
   */
  giftInfo?: ActivityGoods
  /** The coupon of a stored activity. The form does not show it, but sends it back. */
  couponInfo?: { couponId: Id }
}

export interface FullForm {
  fullName: string
  period: string[]
  cutLevel: Level[]
}

/**
 * A function, so that each level is an object of its own and an edit in one cannot show up in
 * another.
 */
export const blankLevel = (): Level => ({ fullValue: '', minusValue: '' })
export const blankFull = (): FullForm => ({ fullName: '', period: [], cutLevel: [blankLevel()] })

/**
 * A record without rules still gets one blank level, so the form has a row to fill in. Only the
 * first coupon of each level is kept.
 */
export const readFull = ({ fullName, startTime, endTime, ruleList }: FullDetail): FullForm => ({
  fullName: fullName ?? '',
  period: keptPeriod([startTime, endTime]),
  cutLevel: ruleList?.length
    ? ruleList.map(({ fullValue, minusValue, giftList, couponList }) => ({
        fullValue,
        minusValue,
        giftInfo: giftList?.[0],
        couponInfo: couponList?.[0],
      }))
    : [blankLevel()],
})

/**
 * The period comes first, then each level in turn, threshold before benefit.
 */
export const fullMessage = ({ period, cutLevel }: FullForm) =>
  firstMessage(
    !period.length && '请选择活动时间',
    ...cutLevel.flatMap(({ fullValue, minusValue }, at) => [
      isBlank(fullValue) && `请输入${NUMERALS[at]}级优惠门槛`,
      isBlank(minusValue) && `请输入${NUMERALS[at]}级优惠内容`,
    ]),
  )

export const fullBody = ({ fullName, period: [startTime, endTime], cutLevel }: FullForm): FullBody => ({
  endTime,
  fullName,
  ruleJson: JSON.stringify(
    cutLevel.map(({ fullValue, minusValue, couponInfo, giftInfo }) => ({
      fullValue,
      minusValue,
      sendCouponIds: couponInfo?.couponId ?? '',
      sendGoodsIds: giftInfo?.goodsId ?? '',
      sendIntegral: 0,
    })),
  ),
  startTime,
})
