/*
 * Seeds what links people and villages to shops. Times are relative to the moment of seeding, so
 * the coupons are valid whenever the demo starts. The bindings are written directly, without
 * `moveBinding`, so they can begin in any state and send no notices.
 */
import { DAY, timeText } from '../../core'
import { OWNER } from '../account/seed'
import type { Coupon } from '../coupon/records'
import { BINDING } from './bindings'
import type { StoreBinding, UnitMember } from './records'

/* Seeds authors' bindings to shops (绑定网店), unit members (单位会员), and coupons of the union shop (对口帮扶馆). */

const inDays = (days: number) => timeText(Date.now() + days * DAY)

export function makeBindings(): StoreBinding[] {
  // `OWNER` has one binding in each of the five states, each with a different shop. Keep a pair of
  // member and shop unique, because lookups return the first match.
  const rows: [memberId: number, storeId: number, state: number, remark?: string][] = [
    [OWNER, 102, BINDING.bound],
    [OWNER, 103, BINDING.applied],
    [OWNER, 104, BINDING.refused, '请先发布三条以上与干货有关的作品'],
    [OWNER, 105, BINDING.unbound],
    [OWNER, 106, BINDING.withdrawn],
    [1002, 113, BINDING.bound],
    [1003, 113, BINDING.applied],
    [1004, 102, BINDING.applied],
  ]
  // Times go back from 1 day ago to 22 days ago, so the newest row comes first, as `moveBinding`
  // also leaves it.
  return rows.map(([memberId, storeId, bindState, remark = ''], at) => ({
    bindId: 6601 + at,
    memberId,
    storeId,
    bindState,
    remark,
    createTime: inDays(-3 * at - 1),
  }))
}

/**
 * Someone registered by two shops has a row for each, tied together by the same mobile.
 */
export const makeUnitMembers = (): UnitMember[] =>
  [
    { storeId: 114, trueName: '陈秋月', mobile: '13800138000', duties: '驻村联络员' },
    { storeId: 103, trueName: '陈秋月', mobile: '13800138000', duties: '理事' },
    { storeId: 114, trueName: '王守田', mobile: '13800138001', duties: '收购员' },
    { storeId: 114, trueName: '叶春兰', mobile: '13757800216', duties: '会计' },
  ].map((row, at) => ({ ...row, id: 6701 + at, createTime: inDays(-40 - 9 * at) }))

/**
 * The position sets the coupon's figures: the first is worth 8 from 120, the twelfth 30 from 340.
 * The third has all 500 pieces received, so it shows a coupon that has run out.
 */
const VILLAGES = ['西坑', '平田', '陈家铺', '杨家堂', '松庄', '酉田', '横樟', '界首', '石仓', '官岭', '吴弄', '山下阳']

/** Seeds a coupon of the union shop for each village that it supports. */
export const makeVillageCoupons = (): Coupon[] =>
  VILLAGES.map((village, at) => ({
    couponId: 6901 + at,
    storeId: 114,
    couponName: `${village}村助农券`,
    couponType: 1,
    publishValue: 8 + 2 * at,
    randomMax: 0,
    limitQuota: 120 + 20 * at,
    publishNum: 500,
    receivedNum: at === 2 ? 500 : 60 + 17 * at,
    limitReceive: 1,
    effectiveStart: inDays(-5),
    effectiveEnd: inDays(25),
    useType: 1,
    goodsIds: [],
    cateIds: [],
    description: `每用一张，联合馆向${village}村集体捐一元。`,
  }))
