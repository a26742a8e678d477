import { cents, DAY, timeText } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import { storeOf } from '../goods/find'
import type { Goods } from '../goods/records'
import type { Coupon, MemberCoupon } from './records'

export const isRunning = (coupon: Coupon) => !coupon.isInvalid && timeText() < coupon.effectiveEnd

export function isClaimable(coupon: Coupon) {
  const [start, end] = coupon.claimPeriod ?? ['', coupon.effectiveEnd]
  return isRunning(coupon) && !coupon.isGiven && start <= timeText() && timeText() < end
}

/** Returns the coupon of a member's copy, with the period in which this copy is valid. */
export function heldCoupon({ coupons }: World, { couponId, receiveTime }: MemberCoupon): Coupon {
  const coupon = coupons.find((one) => one.couponId === couponId)!
  if (!coupon.cycle) return coupon
  const lastDay = timeText(Date.parse(receiveTime) + (coupon.cycle - 1) * DAY).slice(0, 10)
  return { ...coupon, effectiveStart: receiveTime, effectiveEnd: `${lastDay} 23:59:59` }
}

/** Whether lists offer the coupon. Others are prizes of a shop's activity, or need a link. */
export const isOffered = (coupon: Coupon) => !coupon.isVisit && !coupon.isAppointed && isClaimable(coupon)

export const covers = (coupon: Coupon, goods: Goods) =>
  (!coupon.storeId || coupon.storeId === goods.storeId) &&
  (coupon.useType !== 2 || coupon.goodsIds.includes(goods.goodsId)) &&
  (coupon.useType !== 3 || coupon.cateIds.includes(goods.categoryId))

/** Returns the discount on a total, in cents. A random amount needs the `value` of the member's copy. */
export function discountCents(coupon: Coupon, totalCents: number, value = coupon.publishValue) {
  if (totalCents < cents(coupon.limitQuota)) return 0
  const off = coupon.couponType === 2 ? totalCents - Math.round((totalCents * value) / 10) : cents(value)
  return Math.min(off, totalCents, cents(coupon.discountLimitAmount || Infinity))
}

/** Whether the member or guest can still use the coupon: has an unused copy, or can take one. */
function isWithinReach({ memberCoupons }: World, { couponId, ...coupon }: Coupon, member?: Member) {
  const own = memberCoupons.filter((one) => one.couponId === couponId && one.memberId === member?.memberId)
  const isLeft = coupon.receivedNum < coupon.publishNum && (!coupon.limitReceive || own.length < coupon.limitReceive)
  return isLeft || own.some((one) => one.useState === 1)
}

/** Returns the price of one piece with the best coupon that the member can use, or null without one. */
export function bestCoupon(world: World, goods: Goods, price: number, member?: Member): number | null {
  const off = world.coupons
    .filter(isOffered)
    .filter((coupon) => coupon.couponType !== 3 && covers(coupon, goods) && isWithinReach(world, coupon, member))
    .map((coupon) => discountCents(coupon, cents(price)))
  const best = Math.max(0, ...off)
  return best ? (cents(price) - best) / 100 : null
}

const TYPES = { 1: '满减券', 2: '折扣券', 3: '随机金额券' }

/** Returns a coupon for lists, with its state for this member. */
export function couponRow(world: World, coupon: Coupon, member?: Member) {
  const own = world.memberCoupons.filter((one) => one.couponId === coupon.couponId && one.memberId === member?.memberId)
  const more = !coupon.limitReceive || own.length < coupon.limitReceive
  const store = coupon.storeId ? storeOf(world, coupon.storeId) : undefined
  const scope = { 1: '全部商品', 2: '指定商品', 3: '指定分类' }[coupon.useType]
  const [claimStart, claimEnd] = coupon.claimPeriod ?? [coupon.effectiveStart, coupon.effectiveEnd]
  const unused = own.find((one) => one.useState === 1)
  const copy = unused ?? (more ? undefined : own[0])
  const isReceive = coupon.receivedNum >= coupon.publishNum ? 3 : more && !unused ? 1 : 2
  return {
    ...coupon,
    publishValue: copy?.value ?? coupon.publishValue,
    storeName: store?.storeName ?? '平台',
    storeLogo: store?.storeLogo ?? '',
    couponContent: coupon.limitQuota ? `满${coupon.limitQuota}元可用` : '无门槛',
    couponTypeValue: TYPES[coupon.couponType],
    useTypeValue: `${store ? '本店' : '全平台'}${scope}`,
    effectiveStart: coupon.effectiveStart.slice(0, 10),
    effectiveEnd: coupon.effectiveEnd.slice(0, 10),
    publishStartTime: claimStart.slice(0, 10).replaceAll('-', '.'),
    publishEndTime: claimEnd.slice(0, 10).replaceAll('-', '.'),
    goodsIds: coupon.goodsIds.join(','),
    cateIds: coupon.cateIds.join(','),
    isReceive,
    receivedState: isReceive,
    useState: copy?.useState ?? '',
    receivePercent: Math.floor((coupon.receivedNum / coupon.publishNum) * 100),
  }
}

/** Returns a random coupon's value: whole yuan if its limits are, and no more than is left of `publishAmount`. */
function drawnValue({ memberCoupons }: World, coupon: Coupon, lot: number) {
  const [least, most] = [cents(coupon.publishValue), cents(coupon.randomMax)]
  const step = least % 100 || most % 100 ? 1 : 100
  const given = memberCoupons.reduce((sum, one) => sum + (one.couponId === coupon.couponId ? cents(one.value) : 0), 0)
  const left = cents(coupon.publishAmount ?? Infinity) - given
  return Math.min(least + (lot % ((most - least) / step + 1)) * step, left) / 100
}

/** Gives the member a copy of the coupon. If that is impossible, returns the message that says why. */
export function takeCoupon(world: World, coupon: Coupon, member: Member) {
  const own = world.memberCoupons.filter((one) => one.couponId === coupon.couponId && one.memberId === member.memberId)
  if (coupon.receivedNum >= coupon.publishNum) return '来晚了，墟券已抢光'
  if (coupon.limitReceive && own.length >= coupon.limitReceive) return '您已经领过了'
  const couponCode = world.newSn()
  const value = coupon.couponType === 3 ? drawnValue(world, coupon, Number(couponCode.slice(-4))) : coupon.publishValue
  if (value < coupon.publishValue) return '来晚了，墟券已抢光'
  const copy = {
    couponCode,
    couponId: coupon.couponId,
    memberId: member.memberId,
    value,
    useState: 1 as const,
    receiveTime: timeText(),
    orderSn: '',
  }
  coupon.receivedNum += 1
  world.memberCoupons.push(copy)
  return copy
}

const USED = 2
const EXPIRED = 3

/** Returns a member's copy for the member's own list of coupons. */
export function memberCouponRow(world: World, copy: MemberCoupon) {
  const coupon = heldCoupon(world, copy)
  const late = copy.useState !== USED && !isRunning(coupon)
  return {
    ...couponRow(world, coupon),
    couponMemberId: copy.couponCode,
    publishValue: copy.value,
    useState: late ? EXPIRED : copy.useState,
  }
}

/** Returns the first-level categories of the goods that a shop's coupon is valid for. */
export function categoriesOf(world: World, coupon: Coupon) {
  const mainOf = (id: number): number => {
    const parentId = world.categories.find((one) => one.categoryId === id)?.parentId
    return parentId ? mainOf(parentId) : id
  }
  const covered = coupon.storeId ? world.goods.filter((goods) => covers(coupon, goods)) : []
  return [...new Set(covered.map((goods) => goods.categoryId))].map(mainOf)
}
