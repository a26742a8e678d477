/*
 * Fills the first member's favourites and viewing history with sample goods. `some` picks them for
 * both lists, from even goods ids for favourites and odd ones for history.
 */
import { defineArea } from '../../area'
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import type { Goods } from '../goods/records'

const KEPT = 25

/** Returns goods of the whole market. The second one is display-only on purpose. */
function some({ goods }: World, fits: (goods: Goods) => boolean) {
  // Takes the last 24 matches, which leaves room for the one inserted below.
  const picked = goods.filter((one) => one.state === 3 && one.isVirtualGoods === 1 && fits(one)).slice(-(KEPT - 1))
  picked.splice(
    1,
    0,
    goods.find((one) => one.isVirtualGoods === 3)!,
  )
  return picked
}

export default defineArea({
  history(world) {
    const [member] = world.members
    const more = some(world, ({ goodsId }) => goodsId % 2 === 0).map(({ goodsId }) => goodsId)
    // Existing favourites come first, so the cut to 25 drops sample goods before them.
    member.followGoodsIds = [...new Set([...member.followGoodsIds, ...more])].slice(0, KEPT)
    member.lookLogs = some(world, ({ goodsId }) => goodsId % 2 === 1).map(({ defaultProductId }, at) => ({
      logId: 901 + at,
      productId: defaultProductId,
      createTime: timeText(Date.now() - at * 7 * HOUR),
    }))
  },
  openings: {
    '/expackage/member/collect': {},
    '/expackage/member/history': {},
  },
})
