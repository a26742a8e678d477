import { firstLevel } from '../../../areas/catalogue/categories'
import { goodsCard, rankings } from '../../../areas/goods/goods'
import { paged, refuse, sameId, whole, type Call, type Routes } from '../../../core'

const rankCard = (call: Call, { rankId, rankName, goods }: ReturnType<typeof rankings>[number]) => ({
  rankId,
  rankName,
  goodsList: goods.map((one) => {
    const { productId, goodsId, goodsImage, goodsName, goodsPrice, saleNum } = goodsCard(call.world, one)
    return { productId, goodsId, goodsImage, goodsName, productPrice: goodsPrice, saleNum, rankReason: one.goodsBrief }
  }),
})

export const untyped = {
  'GET v3/goods/front/goods/rank/categoryList': (call) =>
    whole(
      call,
      firstLevel(call).filter((row) => rankings(call.world).some((rank) => rank.categoryId === row.categoryId)),
    ),
  'GET v3/goods/front/goods/rank/list': (call) => {
    const own = rankings(call.world).filter((rank) => sameId(rank.categoryId, call.data.categoryId))
    const rows = own.filter((rank) => !call.data.typeId || sameId(rank.typeId, call.data.typeId))
    const { list, pagination } = paged(
      call,
      rows.map((rank) => rankCard(call, rank)),
    )
    return { typeList: own.map(({ typeId, typeName }) => ({ typeId, typeName })), rankList: list, pagination }
  },
  'GET v3/goods/front/goods/rank/detail': (call) =>
    rankCard(
      call,
      rankings(call.world).find((rank) => sameId(rank.rankId, call.data.rankId)) ?? refuse(255, '榜单不存在'),
    ),
  'GET v3/goods/front/goods/rank/moreRankRecommend': (call) =>
    rankings(call.world)
      .filter((rank) => !sameId(rank.rankId, call.data.rankId))
      .slice(0, 4)
      .map((rank) => rankCard(call, rank)),
} satisfies Routes
