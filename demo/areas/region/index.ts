/*
 * Registers the regional activity with the demonstration: its seeded records, pictures, one hook
 * and the pages that can be opened as a guest. The seeds come first, because both the hook and the
 * goods detail page look up their ids in the finished world.
 */
import { defineArea } from '../../area'
import { say, timeText } from '../../core'
import { goodsIn } from '../promotion/promotions'
import { namedPrice, usualPricesOf } from './activity'
import { grounds } from './grounds'
import { MARKETS } from './market'
import { SONGYANG } from './places'
import { makeUsualActivities, makeUsualPrices } from './seed'

const market = `decoId=${MARKETS.whole}&indexMark=1_0&showLevel=1`
const guest = (query: string) => ({ as: 'guest', query })

export default defineArea({
  records: { usualActivities: makeUsualActivities },
  adds: { activities: makeUsualPrices },
  serves: grounds,
  hooks: {
    usual: {
      about: 'Changes the price of a goods in the regional activity. Without a price, the goods leaves the activity',
      fields: { promotionId: '23001', price: '' },
      // An empty, zero or non-numeric price counts as no price. Then the end time moves one second
      // into the past, and the prices stay as they are.
      run: (call) => {
        const usual = namedPrice(call)
        const price = Number(call.data.price)
        // Builds the new prices from the existing keys, so a product that takes no part stays out.
        // A price of 5 applies to all products of the goods that do.
        if (price) usual.prices = Object.fromEntries(Object.keys(usual.prices).map((productId) => [productId, price]))
        else usual.endTime = timeText(Date.now() - 1000)
        return say(price ? '活动价已修改' : '活动已结束')
      },
    },
  },
  openings: {
    '/region/active/index/index': guest('active_id=1'),
    '/region/active/area_info/area_info': guest('active_id=1&type=1'),
    '/region/active/shop/shop_list': guest('active_id=1'),
    '/region/active/goods/goods_list': guest('active_id=1'),
    '/region/active/goods/detail': {
      as: 'guest',
      // A function, since the ids are known only once the world exists. It opens the first product
      // of the first goods in the activity.
      query: (world) => {
        const [usual] = usualPricesOf(world)
        const { goodsId, productId } = goodsIn(world, usual)[0].product
        return `active_id=1&productId=${productId}&goodsId=${goodsId}&promotionId=${usual.promotionId}&promotionType=106&isGeneral=1`
      },
    },
    '/region/active/village_market/index': guest(`${market}&type=1`),
    '/region/active/village_market/area_info': guest(`${market}&showTypeLevel=2&xuName=城市&type=2`),
    '/extra/cloud/city': guest('seckillId=1'),
    '/extra/cloud/region': guest('seckillId=1&seckillRegionId=1'),
    '/extra/cloud/town': guest(`seckillId=1&seckillRegionId=1&townCode=${SONGYANG}001`),
  },
})
