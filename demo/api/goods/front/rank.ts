/*
 * Serves the ranking pages: categories that have rankings, the rankings of a category by type, one
 * ranking in full, and other rankings to visit. They all start from zoneRankings and, apart from
 * the category list, shape their result with rankCard.
 */
import type * as calls from '@/api/goods/front/rank'
import { firstLevel } from '../../../areas/catalogue/categories'
import { goodsCard } from '../../../areas/goods/goods'
import { zoneRankings } from '../../../areas/zones/ranks'
import { paged, refuse, sameId, whole, type Answers, type Call } from '../../../core'

type Ranking = ReturnType<typeof zoneRankings>[number]

/**
 * Keeps the goods in ranking order and cuts them to length, three for a preview. The card's
 * goodsPrice is sent as productPrice, and the goods' brief serves as the reason for the rank.
 */
const rankCard = (call: Call, { rankId, rankName, goods }: Ranking, length = 3) => ({
  rankId,
  rankName,
  goodsList: goods.slice(0, length).map((one) => {
    const { productId, goodsId, goodsImage, goodsName, goodsPrice, saleNum } = goodsCard(call.world, one)
    return { productId, goodsId, goodsImage, goodsName, productPrice: goodsPrice, saleNum, rankReason: one.goodsBrief }
  }),
})

export default {
  'GET v3/goods/front/goods/rank/categoryList': (call) => {
    const ranked = zoneRankings(call.world).map((rank) => rank.categoryId)
    return whole(
      call,
      firstLevel(call).filter((row) => ranked.includes(row.categoryId)),
    )
  },
  'GET v3/goods/front/goods/rank/list': (call) => {
    const own = zoneRankings(call.world).filter(
      (rank) => rank.isListed && sameId(rank.categoryId, call.data.categoryId),
    )
    // Keys by typeId to list each type once, in order of first sight: rankings of types 2, 1, 2
    // give 2, 1.
    const typeList = [...new Map(own.map(({ typeId, typeName }) => [typeId, { typeId, typeName }])).values()]
    // Without a typeId the first type is shown. Reading typeList[0] cannot fail on an empty
    // category, because the filter's callback does not run when there are no rankings.
    const rows = own.filter((rank) => sameId(rank.typeId, call.data.typeId || typeList[0].typeId))
    const { list, pagination } = paged(
      call,
      rows.map((rank) => rankCard(call, rank)),
    )
    // The types cover the whole category, not just the page, so the app can offer them all as
    // tabs.
    return { typeList, rankList: list, pagination }
  },
  'GET v3/goods/front/goods/rank/detail': (call) => {
    const rank =
      zoneRankings(call.world).find((one) => sameId(one.rankId, call.data.rankId)) ?? refuse(255, '榜单不存在')
    // Infinity lifts the preview limit, so slice returns all goods of the ranking.
    return { ...rankCard(call, rank, Infinity), categoryId: rank.categoryId, backgroundImage: '' }
  },
  'GET v3/goods/front/goods/rank/moreRankRecommend': (call) =>
    zoneRankings(call.world)
      .filter((rank) => !sameId(rank.rankId, call.data.rankId))
      .slice(0, 4)
      .map((rank) => rankCard(call, rank)),
} satisfies Answers<typeof calls>
