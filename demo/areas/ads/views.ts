/*
 * Turns stored ads, audits and coupons into the rows that the API returns. Activity and audit rows
 * share termsRow, which adds readable texts to the stored terms, and then add their own fields.
 * Counts and states are derived at each call from visits, joins and winners, so they follow
 * changes in the world without upkeep.
 */
import type { PrizeCoupon } from '@/api/promotion/seller/adCoupon'
import type { SellerAd } from '@/api/promotion/seller/adLottery'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import { couponRow, covers } from '../coupon/coupons'
import type { Coupon } from '../coupon/records'
import { goodsOf } from '../goods/find'
import { couponOf, statusOf } from './lottery'
import type { AdAudit, AdLottery, Terms } from './records'

export const couponGoods = (world: World, coupon: Coupon) =>
  world.goods.filter((goods) => goods.state === 3 && covers(coupon, goods))

export function prizeRow(world: World, coupon: Coupon): PrizeCoupon {
  const { couponId, couponName, publishValue, publishNum, effectiveStart, effectiveEnd, cycle } = coupon
  // A coupon with useType 1 covers everything, so one label replaces a list of all goods.
  const goodsNameList =
    coupon.useType === 1 ? ['全部商品可用'] : couponGoods(world, coupon).map(({ goodsName }) => goodsName)
  return {
    ...{ couponId, couponName, publishValue, publishNum, effectiveStart, effectiveEnd, cycle, goodsNameList },
    couponContent: couponRow(world, coupon).couponContent,
    effectiveTimeType: cycle ? 2 : 1,
    goodsNames: goodsNameList.join('、'),
  }
}

/**
 * Codes count from 1, so 2 picks the second name. A missing code or 0 gives undefined.
 */
const named = (code: number | undefined, names: string) => names.split(' ')[Number(code) - 1]

/**
 * The two kinds of row name the same texts differently: with 'Value' the key is
 * redPacketTypeValue, with 'Des' redPacketTypeDes.
 */
function termsRow(world: World, terms: Terms, ending: 'Value' | 'Des') {
  const people = `满${terms.lotteryRequiredPeople}人开奖`
  const coupon = couponOf(world, terms.couponId)
  // A found coupon marks a video ad. Its text replaces the numeric lotteryRule of the terms; red
  // packets keep the number and get lotteryRuleText beside it.
  if (coupon)
    return {
      ...terms,
      couponInfoVO: prizeRow(world, coupon),
      lotteryRule: `用户观看${terms.watchSecondsRequired}秒视频后可参与活动，${people}`,
    }
  const goodsName = goodsOf(world, terms.goodsId)?.goodsName
  return {
    ...terms,
    goodsName,
    lotteryRuleText: people,
    usageTimeTypeDes: named(terms.usageTimeType, '全天 早市 午市 晚市 夜市'),
    [`redPacketType${ending}`]: named(terms.redPacketType, '现金红包 商品红包'),
    [`allocationRule${ending}`]: named(terms.allocationRule, '平均分配 随机分配'),
    [`usageRule${ending}`]: '线下到店',
    [ending === 'Des' ? 'applicableGoods' : 'applicableProductTypeValue']: goodsName ?? '全部商品',
  }
}

export const visitsOf = (world: World, ad: AdLottery) =>
  world.adVisits.filter(({ adLotteryId }) => adLotteryId === ad.id)
/**
 * Counts participants who follow the shop now, so the number can fall when someone stops
 * following.
 */
export const followersOf = (world: World, ad: AdLottery) =>
  ad.joins.filter(({ memberId }) => memberOf(world, memberId).followStoreIds.includes(ad.storeId))

export const activityRow = (world: World, ad: AdLottery): SellerAd => ({
  ...termsRow(world, ad.terms, 'Value'),
  id: ad.id,
  createTime: ad.createTime,
  status: statusOf(ad),
  statusValue: named(statusOf(ad), '未开始 进行中 已结束 已失效'),
  visitorNum: visitsOf(world, ad).length,
  followNum: followersOf(world, ad).length,
  winNum: ad.winners?.length ?? 0,
  ...(ad.winners && { goodCommentNum: 0, badCommentNum: 0 }),
})

export const auditRow = (world: World, { terms, ...audit }: AdAudit): SellerAd => ({
  ...termsRow(world, terms, 'Des'),
  ...audit,
  auditStatusValue: named(audit.auditStatus, '待审核 审核通过 审核不通过 重报提交'),
})
