/*
 * Builds the demo's coupons from short rows that state only what differs from a common set of
 * defaults. Periods are dated relative to the moment of the call, and two rows take their
 * categories or goods from the list passed in, so the goods must exist first. Ids follow from a
 * row's position, and the exported constants depend on that order.
 */
import { DAY, timeText } from '../../core'
import type { Goods } from '../goods/records'
import type { Coupon } from './records'

/**
 * Must match the row's position: 乡亲专享券 has index 14, so 301 + 14 = 315. A row inserted above it
 * would shift this id and `ENDED`; add new rows at the end.
 */
export const APPOINTED = 315
export const ENDED = 316

/** Creates the coupons, with ids from 301 on. */
export function makeCoupons(goods: Goods[]): Coupon[] {
  const now = Date.now()
  const fruit = [...new Set(goods.filter((one) => one.storeId === 102).map((one) => one.categoryId))]
  const chosen = goods
    .filter((one) => one.storeId === 112)
    .slice(0, 4)
    .map((one) => one.goodsId)
  // A 30-day period that closed 40 days ago, for the coupons that have to be out of date.
  const past = { effectiveStart: timeText(now - 70 * DAY), effectiveEnd: timeText(now - 40 * DAY) }
  const rows: (Partial<Coupon> & Pick<Coupon, 'couponName' | 'publishValue' | 'limitQuota'>)[] = [
    { couponName: '新人见面礼', publishValue: 5, limitQuota: 39, limitReceive: 1 },
    { couponName: '赶墟日满减', publishValue: 15, limitQuota: 128 },
    { couponName: '全场九折', couponType: 2, publishValue: 9, limitQuota: 60, limitReceive: 1 },
    { couponName: '手气墟券', couponType: 3, publishValue: 1, randomMax: 8, limitQuota: 30, limitReceive: 1 },
    { storeId: 101, couponName: '自营满减', publishValue: 10, limitQuota: 99 },
    { storeId: 102, couponName: '果园老客券', publishValue: 6, limitQuota: 50 },
    { storeId: 102, couponName: '水果专享', publishValue: 12, limitQuota: 88, useType: 3, cateIds: fruit },
    { storeId: 103, couponName: '买菜券', publishValue: 3, limitQuota: 25 },
    { storeId: 105, couponName: '新米尝鲜', couponType: 2, publishValue: 8.8, limitQuota: 49 },
    { storeId: 107, couponName: '鸡蛋券', publishValue: 4, limitQuota: 36 },
    { storeId: 112, couponName: '点心券', publishValue: 5, limitQuota: 30, useType: 2, goodsIds: chosen },
    { storeId: 112, couponName: '茶点手气券', couponType: 3, publishValue: 1, randomMax: 6, limitQuota: 20 },
    { storeId: 113, couponName: '小院回头客', publishValue: 20, limitQuota: 200 },
    { storeId: 104, couponName: '晚来一步券', publishValue: 30, limitQuota: 100, publishNum: 50, receivedNum: 50 },
    { couponName: '乡亲专享券', publishValue: 8, limitQuota: 20, limitReceive: 1, isAppointed: true },
    { couponName: '秋收节满减', publishValue: 10, limitQuota: 68, isAppointed: true, ...past },
    { storeId: 107, couponName: '开栏尝鲜券', couponType: 2, publishValue: 8.5, limitQuota: 30, ...past },
  ]
  // The row is spread last so that its values win: 晚来一步券 (index 13) has 50 of 50 taken instead of
  // the default 1980 of 5000.
  return rows.map((row, at) => ({
    couponId: 301 + at,
    storeId: 0,
    couponType: 1,
    randomMax: 0,
    publishNum: 5000,
    receivedNum: 1200 + at * 60,
    limitReceive: 2,
    effectiveStart: timeText(now - 10 * DAY),
    effectiveEnd: timeText(now + 20 * DAY),
    useType: 1,
    goodsIds: [],
    cateIds: [],
    description: '每笔订单限用一张，不与其他网店券同时使用；退款后在有效期内的券退回账户。',
    ...row,
  }))
}
