/*
 * Reads and writes the reviews in `world.reviews`. Publishing puts new entries at the front, and
 * the summary keeps the stored order when it filters and pages them, so a buyer's fresh review
 * comes first. One set of tests decides both the counts and the filtered page, which keeps the two
 * in agreement.
 */
import { paged, refuse, sameId, timeText, type Call } from '../../core'
import type { Member } from '../account/records'
import type { Order } from '../order/records'
import type { Review } from './records'

/**
 * A score falls into exactly one of high, middle and low, so these counts add up to the total;
 * `hasPic` overlaps them. A `type` that is not listed here shows all reviews.
 */
const kinds: Record<string, (review: Review) => boolean> = {
  hasPic: (review) => review.images.length > 0,
  high: (review) => review.score >= 4,
  middle: (review) => review.score >= 2 && review.score < 4,
  low: (review) => review.score < 2,
}

/** Returns one page of a goods' reviews, with the number of reviews of each kind. */
export function reviewSummary(call: Call, goodsId: number) {
  const all = call.world.reviews.filter((review) => review.goodsId === goodsId)
  const count = (kind: string) => all.filter(kinds[kind]).length
  return {
    ...paged(call, kinds[call.data.type] ? all.filter(kinds[call.data.type]) : all),
    commentsCount: all.length,
    highPercent: `${all.length ? Math.round((count('high') / all.length) * 100) : 0}%`,
    hasPicCount: count('hasPic'),
    highCount: count('high'),
    middleCount: count('middle'),
    lowCount: count('low'),
  }
}

/**
 * Limits a score to 1 to 5: 9 becomes 5 and -2 becomes 1. A missing score, text or 0 counts as 5.
 */
const stars = (score: unknown) => Math.min(5, Math.max(1, Number(score) || 5))

/** Publishes the buyer's reviews of an order's lines. */
export function reviewOrder({ world, data }: Call, member: Member, order: Order) {
  if (order.orderState !== 40) refuse(255, '确认收货后才能评价')
  if (order.evaluateState === 3) refuse(255, '该订单已评价')
  for (const comment of data.goodsCommentInfoList ?? []) {
    const line =
      order.lines.find((one) => sameId(one.orderProductId, comment.orderProductId)) ?? refuse(255, '商品不在该订单中')
    line.commented = true
    world.reviews.unshift({
      commentId: world.newId(),
      goodsId: line.goodsId,
      productId: line.productId,
      specValues: line.specValues,
      memberId: member.memberId,
      memberName: member.memberNickName,
      memberAvatar: member.memberAvatar,
      score: stars(comment.score),
      content: comment.content || '此用户没有填写评价。',
      images: String(comment.image ?? '')
        .split(',')
        .filter(Boolean),
      replyContent: '',
      createTime: timeText(),
    })
  }
  // The shop's scores are stored once per order, even when no goods comments were sent.
  world.shopReviews.unshift({
    storeId: order.storeId,
    orderSn: order.orderSn,
    memberName: member.memberNickName,
    memberAvatar: member.memberAvatar,
    createTime: timeText(),
    description: stars(data.description),
    deliverSpeed: stars(data.deliverSpeed),
    serviceAttitude: stars(data.serviceAttitude),
  })
  // Makes a second call for this order fail at the check above.
  order.evaluateState = 3
}
