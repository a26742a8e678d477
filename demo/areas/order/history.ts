/*
 * Adds sample orders to a world through the seed helpers, then moves some of them on with the
 * after-sale and gift functions. Where a helper alone can't reach a state, the returned order is
 * changed directly.
 */
import type { World } from '../../world'
import { seedCase } from '../afterSale/seed'
import { exchangeGift, giveGift } from './gifts'
import { bought, order } from './seed'

/** Gives the demonstration member orders of every kind and in every state. */
export function makeOrders(world: World) {
  order(world, ['洛川红富士苹果', '丑苹果'], 2, 10)
  order(world, ['带壳花生'], 5, 20)
  order(world, ['五常稻花香新米'], 9, 20)
  order(world, ['散养土鸡蛋', '咸鸭蛋'], 40, 30)
  order(world, ['高粱扫帚'], 30, 30)
  order(world, ['高山小白菜'], 26, 30, { userDeliveryType: 2, address: undefined })
  order(world, ['千层底手工布鞋'], 120, 40)
  order(world, ['手编竹篮', '楠竹筷子'], 200, 40)
  const evaluated = order(world, ['高山云雾绿茶'], 400, 40, { evaluateState: 3 })
  // The order's `evaluateState` and the flag on each line are separate fields, so both have to be
  // set.
  evaluated.lines.forEach((line) => (line.commented = true))
  order(world, ['水蜜桃'], 300, 0)
  seedCase(world, order(world, ['竹编簸箕'], 340, 40), 1, ['agree', 'send'], 30)
  seedCase(world, order(world, ['楠竹筷子'], 28, 20), 3)
  order(world, ['老粗布棉袜'], 600, 40).orderState = 50

  bought(world, '连城红心红薯', 1)
  bought(world, '大樱桃', 12)
  bought(world, '话费充值卡', 70, {
    userDeliveryType: 2,
    reserveInfoList: [{ reserveName: '充值手机号', reserveValue: '13905780012' }],
  })
  // Skips the first day in stock and takes the next two. With fewer than three such days `to` is
  // undefined and the next statement throws.
  const [, from, to] = world.goods
    .find((goods) => goods.goodsName.startsWith('西坑村小院'))!
    .periods.filter((day) => day.stock)
  const stay = [from, to].map(({ date, price }) => ({ useDate: date, periodPrice: price }))
  bought(world, '西坑村小院', 20, {
    userDeliveryType: 2,
    productPeriodList: stay,
    reserveInfoList: [{ reserveName: '联系人', reserveValue: '陈秋月' }],
  }).confirmed = true

  const gift = {
    giftBuy: 2,
    coverPath: '/img/cover/honey-pot-cream.svg',
    blessingNotes: '新蜜下来了，给你寄一罐。<br/>常回村里坐坐。',
  }
  bought(world, '山野土蜂蜜', 3, gift)
  // `giveGift` moves the gift from state 1 to 2, while `exchangeGift` takes it to 4 if freight is
  // due and otherwise to 5.
  giveGift(bought(world, '手工桃酥', 30, gift))
  exchangeGift(world, bought(world, '大号黑胶雨伞', 50, gift), 1002)
}
