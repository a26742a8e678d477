/*
 * Builds the promoter home page from a fixed top bar and a picture that links to the first
 * promoted goods, both as JSON text.
 */
import type { World } from '../../world'
import { promotedRow } from './goods'

export function promoterHome(world: World) {
  const [promoted] = world.spreaderGoods
  // With no promoted goods, `row` stays undefined and `showTip` becomes an empty list.
  const row = promoted && promotedRow({ world, guest: () => undefined }, promoted)
  const picture = {
    imgUrl: '/img/poster/red-apple-peach.svg?text=本周主推&small=分享给乡亲，成交就有佣金',
    width: 480,
    height: 800,
    link_type: 'goods',
    info: { ...row, defaultProductId: row?.productId },
  }
  return {
    data: JSON.stringify([{ id: 1, type: 'top_cat_nav', data: [{ bg_color: '#c9301c' }] }]),
    showTip: JSON.stringify(row ? [picture] : []),
  }
}
