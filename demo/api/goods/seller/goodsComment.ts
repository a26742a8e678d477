/*
 * Shows a shop the reviews of its goods, newest first, and stores its replies.
 */
import type * as calls from '@/api/goods/seller/goodsComment'
import { shopRows } from '../../../areas/shop/own'
import { paged, refuse, sameId, type Answers, type Call } from '../../../core'

/**
 * Pairs each review with its goods name. The review is the stored object and not a copy, so a
 * reply written to it stays in world.
 */
const shopReviews = (call: Call) =>
  shopRows(call, call.world.goods).flatMap(({ goodsId, goodsName }) =>
    call.world.reviews.filter((review) => review.goodsId === goodsId).map((review) => ({ review, goodsName })),
  )

export default {
  'GET v3/goods/seller/mobile/goodsComment/list': (call) => {
    const { storeName } = call.seller()
    const rows = shopReviews(call).map(({ review, goodsName }) => ({
      ...review,
      goodsName,
      storeName,
      userLogoValue: review.memberAvatar,
      imageValue: review.images,
    }))
    return paged(
      call,
      rows.sort((a, b) => b.createTime.localeCompare(a.createTime)),
    )
  },
  'POST /v3/goods/seller/mobile/goodsComment/editReply': (call) => {
    const { commentId, replyContent } = call.data
    // Searching the shop's own reviews makes another shop's review look like a missing one.
    const found = shopReviews(call).find(({ review }) => sameId(review.commentId, commentId))
    if (!found) refuse(255, '评价不存在')
    if (!replyContent || replyContent.length > 200) refuse(255, '回复内容为1至200字')
    // A second reply replaces the first.
    found.review.replyContent = replyContent
  },
} satisfies Answers<typeof calls>
