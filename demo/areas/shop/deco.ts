/*
 * Puts together the home page of a shop from its base page, blocks for promotions that are running
 * now, and an optional opening screen. Promotions are looked up on each call, so the blocks follow
 * the current state of the world.
 */
import type { World } from '../../world'
import { decoAnswer, decoPages } from '../home/deco'
import { block, cardsOf, link, pictures, poster, spellBlock } from '../home/decoParts'
import { pinsNow, seckillNow } from '../promotion/liveBlocks'
import type { Store } from './records'

const size = { width: 540, height: 960 }

const openScreens: Record<number, object> = {
  104: { ...size, imgUrl: poster('mushroom-sand', '新菇上市', '今年头茬冬菇'), link_type: 'keyword', link_value: '菇' },
  109: { ...size, imgUrl: poster('thread-rose', '进店先领券', '手作好物更划算'), link_type: 'voucher_center' },
}

/**
 * `ids` and `info` come from the same cards, so they list the same goods in the same order.
 */
function tabbedGoods(world: World, storeId: number) {
  const info = cardsOf(world, storeId, 0, 6)
  const tab = { title: '掌柜推荐', sub_title: '回头客都在买', cart_icon_type: 1, data_type: 'goods' }
  return block('more_tab', { border_radius: 8, data: [{ ...tab, ids: info.map(({ goodsId }) => goodsId), info }] })
}

/** Returns a shop's decoration, with blocks for its running seckill and pin groups. */
export function shopHome(world: World, { storeId, plain }: Store) {
  // Leaves before any block is built, so an undecorated shop shows no promotions here either.
  if (plain) return { data: '', showTip: null }
  const page = decoPages.shop(world, storeId)
  const { seckillId } = seckillNow(world, storeId)
  const live = [
    ...(seckillId ? [pictures(9, [], link('seckill', '', { seckillId }))] : []),
    ...(pinsNow(world, storeId).length ? [spellBlock()] : []),
  ]
  // Inserts after the first four items without removing any. It changes the array in place, so
  // `decoPages.shop` must supply a fresh one each time or blocks would pile up.
  page.items.splice(4, 0, ...live)
  if (storeId === 101) page.items.push(tabbedGoods(world, storeId))
  return decoAnswer({ ...page, showTip: openScreens[storeId] && [openScreens[storeId]] })
}
