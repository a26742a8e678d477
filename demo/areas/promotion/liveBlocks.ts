import type { World } from '../../world'
import { goodsOf } from '../goods/find'
import { defaultProduct, goodsCard, isRunning } from '../goods/goods'
import { goodsIn } from './promotions'
import type { Activity } from './records'

/* Current data for the blocks of decorated pages, such as the running seckill. */

const SECKILL = 104
const PIN = 102

const running = <Kind extends number>(world: World, kind: Kind, storeId?: number) =>
  world.activities
    .filter((one): one is Extract<Activity, { promotionType: Kind }> => one.promotionType === kind && isRunning(one))
    .filter((one) => !storeId || goodsOf(world, one.goodsId)?.storeId === storeId)

/** Returns the goods that are in a seckill (秒杀) now. `endTime` is when the first of them ends. */
export function seckillNow(world: World, storeId?: number) {
  const all = running(world, SECKILL, storeId)
  return {
    seckillId: all[0]?.seckillId,
    state: '1',
    startTime: all[0]?.startTime,
    endTime: all.map((one) => one.endTime).sort()[0],
    randomSeckillGoodsList: all.flatMap((one) =>
      goodsIn(world, one).map(({ goods, product: { productId, productPrice } }) => ({
        productId,
        seckillId: one.seckillId,
        mainImage: goods.mainImage,
        seckillPrice: one.prices[productId].toFixed(2),
        productPrice: productPrice.toFixed(2),
      })),
    ),
  }
}

export const pinsNow = (world: World, storeId?: number) =>
  running(world, PIN, storeId).flatMap((one) =>
    goodsIn(world, one).map(({ goods, product }) => ({
      goodsImage: goods.mainImage,
      spellPrice: one.prices[product.productId].toFixed(2),
    })),
  )

/** Returns recommended goods: physical ones in stock, the most sold first. */
export const recommended = (world: World) =>
  world.goods
    .filter((goods) => goods.state === 3 && goods.isVirtualGoods === 1 && defaultProduct(goods).productStock > 0)
    .sort((a, b) => b.sales - a.sales)
    .map((goods) => goodsCard(world, goods))
