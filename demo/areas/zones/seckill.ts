/*
 * Answers the seckill pages with the stages of one seckill, the goods on offer and the banner
 * entries. `askedSeckill` picks the seckill and `stageRows` lists its stages, while `seckillRows`
 * lets the caller choose the activities through `isMeant`. Stages and goods both get their state
 * from `stateOf`, so the two agree about what is running.
 */
import { refuse, sameId, timeText, type Call } from '../../core'
import type { World } from '../../world'
import { FIRST_SECKILL } from '../promotion/platform'
import type { Seckill, SeckillStage } from '../promotion/records'
import { offersOf } from './lists'

/**
 * Falls back to `FIRST_SECKILL` if no id is sent, but an unknown id is refused with 255.
 */
export const askedSeckill = ({ world, data }: Call) =>
  world.seckills.find((one) => sameId(one.seckillId, data.seckillId || FIRST_SECKILL)) ?? refuse(255, '活动不存在')

/**
 * 1 is not started, 2 is running and 3 is ended. The times are fixed-width texts, so comparing
 * them as text follows time. The end itself already counts as ended.
 */
const stateOf = ({ startTime, endTime }: Pick<SeckillStage, 'startTime' | 'endTime'>) =>
  endTime <= timeText() ? 3 : startTime <= timeText() ? 2 : 1

export const stageRows = (call: Call) => {
  const { seckillId, stages } = askedSeckill(call)
  // Copies before sorting, because `sort` would reorder the stages in the world, and other code
  // takes them by position.
  return [...stages]
    .sort((a, b) => a.startTime.localeCompare(b.startTime))
    .map((stage) => ({
      seckillId,
      stageId: stage.stageId,
      state: stateOf(stage),
      endTime: stage.endTime,
      time: stage.startTime.slice(11, 16),
      day: stage.startTime.slice(5, 10),
    }))
}

export function seckillRows(call: Call, isMeant: (activity: Seckill) => boolean) {
  // Activities with a `mark` are left out before `isMeant` sees them.
  const published = call.world.activities.filter((one): one is Seckill => one.promotionType === 104 && !one.mark)
  return offersOf(call, published.filter(isMeant)).map(({ activity, goods, product }) => {
    const { promotionId, promotionType, seckillId, stageProductId } = activity
    const { productId, productPrice, productStock } = product
    const state = stateOf(activity)
    const seckillStock = activity.stocks[productId]
    // Nothing counts as sold before the start. The progress is sold / (sold + stock): 30 sold with
    // 90 left gives 25%, and an empty stock gives 100% without dividing.
    const buyQuantity = state === 1 ? 0 : activity.saleNum
    return {
      ...{ promotionId, promotionType, seckillId, stageProductId, productId, productStock },
      ...{ state, seckillStock, buyQuantity },
      goodsId: goods.goodsId,
      goodsName: goods.goodsName,
      mainImage: goods.mainImage,
      seckillPrice: activity.prices[productId].toFixed(2),
      productPrice: productPrice.toFixed(2),
      secKillProgress: `${seckillStock ? Math.floor((100 * buyQuantity) / (buyQuantity + seckillStock)) : 100}%`,
      isRemind: activity.remindMemberIds.includes(call.guest()?.memberId ?? 0),
    }
  })
}

export function bannerOf(world: World) {
  const { goodsId, promotionId, promotionType, prices } = world.activities.find((one) => one.promotionType === 104)!
  // Number-like keys come in ascending order, so this is the smallest product id with a price, not
  // the first one added.
  const defaultProductId = Number(Object.keys(prices)[0])
  const entries: [type: string, text: string, picture: string, info?: object, value?: string][] = [
    ['goods', '砂糖橘七折抢', 'tangerine', { defaultProductId, goodsId, promotionId, promotionType }],
    ['category', '新鲜水果', 'red-apple', { categoryId: 1 }],
    ['keyword', '山里的蜜', 'honey-pot', {}, '蜜'],
    ['topic', '赶墟专题', 'basket', { decoId: 21 }],
    ['seckill', '赶墟日全天抢', 'alarm-clock', { seckillId: FIRST_SECKILL + 1 }],
    ['brand_home', '乡土品牌', 'sheaf-of-rice'],
    ['voucher_center', '先领券再抢', 'red-envelope'],
    ['spreader_center', '做推手赚佣金', 'megaphone'],
    ['sign_center', '签到得积分', 'seedling'],
    ['draw', '幸运抽奖', 'red-paper-lantern', { drawId: world.draws[0]?.drawId }],
    ['url', '农产品行情', 'ear-of-corn', {}, 'https://example.com/'],
  ]
  // Entries may leave out `info` and the value, which is why one with a value but no info holds
  // `{}` in between. The three background colours repeat in turn.
  return entries.map(([link_type, text, picture, info = {}, link_value = ''], at) => ({
    link_type,
    link_value,
    info,
    imgUrl: `/img/banner/${picture}-${['peach', 'cream', 'mint'][at % 3]}.svg?text=${text}`,
  }))
}
