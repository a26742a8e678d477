/*
 * Serves the small shop in which a promoter collects goods: its header, its list of goods and its
 * edits. `shopOf` picks the shop for both reads and tells whether the caller owns it, which
 * decides if commission sums are worked out. Edits apply to the caller's own shop, whatever shop
 * was viewed before.
 */
import type * as calls from '@/api/spreader/front/spreaderStore'
import { memberOf } from '../../../areas/account/find'
import { earnedWith, earningsOf } from '../../../areas/promoter/commission'
import { offered, promotedOf, promotedRow } from '../../../areas/promoter/goods'
import { ownPromoter, promoterOf } from '../../../areas/promoter/promoters'
import { appLink } from '../../../codes'
import { ids, paged, refuse, say, type Answers, type Call } from '../../../core'

function shopOf(call: Call) {
  const { world, data } = call
  const { memberId, spreaderGoodsIds } =
    data.spreaderMemberId === undefined
      ? ownPromoter(call)
      : (promoterOf(world, data.spreaderMemberId) ?? refuse(255, '小店不存在'))
  const all = offered(world)
  // Keeps the order of the stored ids. An id that `offered` does not return becomes an empty list,
  // which flatMap drops, so the goods leave the answer while their id stays stored.
  const goods = spreaderGoodsIds.flatMap((id) => all.find((one) => one.spreaderGoodsId === id) ?? [])
  return { memberId, goods, isSelf: call.guest()?.memberId === memberId }
}

export default {
  'GET v3/spreader/front/spreaderStore/store': (call) => {
    const { memberId, goods, isSelf } = shopOf(call)
    const { memberAvatar, memberNickName } = memberOf(call.world, memberId)
    const shareLink = appLink(call, `/extra/tshou/mShop/shareShop?u=${memberId}`)
    return { memberAvatar, memberName: `${memberNickName}的小店`, goodsNumber: goods.length, shareLink, isSelf }
  },
  'GET v3/spreader/front/spreaderStore/list': (call) => {
    const { memberId, goods, isSelf } = shopOf(call)
    // Visitors get no earnings here, so the owner's commission does not reach the sums they see.
    const earnings = isSelf ? earningsOf(call.world, memberId) : []
    const isRanking = call.data.queryType === '2'
    // A ranking starts from all offered goods, then keeps those that earned commission or are in
    // the shop.
    const rows = (isRanking ? offered(call.world) : goods)
      .map((one) => ({ ...promotedRow(call, one), commissionSum: earnedWith(earnings, one.spreaderGoodsId) }))
      .filter((row) => !isRanking || row.commissionSum || row.isJoinStore)
    return paged(call, isRanking ? rows.sort((a, b) => b.commissionSum - a.commissionSum) : rows)
  },
  'POST v3/spreader/front/spreaderStore/edit': (call) => {
    const own = ownPromoter(call)
    // Drops ids that are not promoted. The request is refused only if none is left.
    const named = ids(call.data.spreaderGoodsIds).flatMap((id) => promotedOf(call.world, id)?.spreaderGoodsId ?? [])
    if (!named.length) refuse(255, '该商品已不参与推广')
    const adds = call.data.isCollect === 'true'
    // New goods go to the front without duplicates: adding 3 and 1 to a shop with 1 and 2 gives 3,
    // 1, 2.
    own.spreaderGoodsIds = adds
      ? [...new Set([...named, ...own.spreaderGoodsIds])]
      : own.spreaderGoodsIds.filter((id) => !named.includes(id))
    return say(adds ? '已加入小店' : '已移出小店')
  },
} satisfies Answers<typeof calls>
