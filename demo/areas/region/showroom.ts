/*
 * Answers requests for the cloud showroom: its regions, their towns and the goods on show there.
 * The showroom itself is a constant, whereas the goods come from the shops in the world. Both
 * exported lists first check the showroom id and refuse an unknown one.
 */
import { refuse, sameId, type Ask } from '../../core'
import { placesIn, regionName, regionsBelow } from '../address/regions'
import { defaultProduct, goodsCard, onSale } from '../goods/goods'
import { slide } from '../home/decoParts'
import { liesIn, SONGYANG } from './places'

const SHOWROOM = {
  seckillId: 1,
  seckillName: '浙江山货云展厅',
  ruleDesc: '<p>云展厅按县区、乡镇展出各网店的当季好货。</p><p>价格与库存以商品详情页为准。</p>',
  banners: [
    slide('bamboo-green', '浙江山货', '一镇一品 云上逛展'),
    slide('honey-pot-yellow', '松阳土蜂蜜', '一年只割一次'),
  ],
  /** Region codes. The first one has the `seckillRegionId` 1. */
  regions: [SONGYANG, placesIn('浙江省杭州市临安区')[2].regionCode],
}
const TOWNS = 4
const MAX_PER_TOWN = 10

export const showroomOf = ({ data }: Ask) =>
  sameId(data.seckillId, SHOWROOM.seckillId) ? SHOWROOM : refuse(255, '展厅不存在')

/**
 * The region id is the position in `regions` plus one, and is assigned before the filters run, so
 * that filtering cannot shift it. Without a region or town in the request, up to 2 * 4 = 8 towns
 * remain.
 */
const townsOf = (ask: Ask) =>
  showroomOf(ask)
    .regions.flatMap((code, at) =>
      regionsBelow(code)
        .slice(0, TOWNS)
        .map((town) => ({ seckillRegionId: at + 1, seckillRegionName: town.regionName, townCode: town.regionCode })),
    )
    .filter(({ seckillRegionId }) => !ask.data.seckillRegionId || sameId(ask.data.seckillRegionId, seckillRegionId))
    .filter(({ townCode }) => !ask.data.townCode || ask.data.townCode === townCode)

export function showroomAreas(ask: Ask) {
  const { seckillId, seckillName, regions } = showroomOf(ask)
  // With a region id the rows are its towns, and `seckillRegionName` then holds the name of the
  // town. Without one the rows are the regions.
  const areas = ask.data.seckillRegionId
    ? townsOf(ask)
    : regions.map((code, at) => ({ seckillRegionId: at + 1, seckillRegionName: regionName(code) }))
  return areas.map((area) => ({ ...area, seckillId, seckillName }))
}

export function showroomGoods(ask: Ask) {
  const { world } = ask
  return townsOf(ask).flatMap(({ townCode }) => {
    // A shop recorded only down to its district counts as lying in that district's first town,
    // because `liesIn` fills in the missing levels.
    const storeIds = world.stores.filter((store) => liesIn(store, townCode)).map(({ storeId }) => storeId)
    return onSale(world)
      .filter((goods) => storeIds.includes(goods.storeId) && goods.isVirtualGoods === 1)
      .slice(0, MAX_PER_TOWN)
      .map((goods) => {
        const card = goodsCard(world, goods)
        const { productPrice, marketPrice } = defaultProduct(goods)
        // The price to compare with: at a card price of 35 and a normal price of 42 it is 42. If
        // the card price is not lower, the market price is used. It replaces any `productPrice` on
        // the card.
        const before = card.goodsPrice < productPrice ? productPrice : marketPrice
        return { ...card, seckillPrice: card.goodsPrice, productPrice: before }
      })
  })
}
