/*
 * Creates the demo's activities for goods that are looked up by the start of their names. A shared
 * base supplies the id, times, prices and sales figure, and a builder for each of the more complex
 * types spreads it and adds or replaces fields. Goods and platform seckills must already be in the
 * world, because the builders read them. The builders also share an id counter and a set of used
 * goods, so the order of the final list matters.
 */
import { DAY, HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { labelIdOf } from './platform'
import type { Activity } from './records'

export function makeActivities({ goods: all, seckills }: World): Activity[] {
  const now = Date.now()
  // Raised before use, so the first activity gets 501. Inserting an entry in the list below shifts
  // the ids of those after it.
  let lastId = 500
  /** Goods that already have an activity. */
  const taken = new Set<number>()
  /** Fields of every activity. `part` is the share of the normal price, `from` and `to` are hours from now. */
  const base = (name: string, part: number, from: number, to: number) => {
    // The first match wins, so a name must be long enough to tell the goods apart. A name without
    // a match stops the seeding at once.
    const goods = all.find((one) => one.goodsName.startsWith(name))
    if (!goods) throw new Error(`no goods ${name}`)
    taken.add(goods.goodsId)
    // Every product of the goods gets a price, rounded to one decimal: 12.8 at a part of 0.7 is
    // 8.96 and becomes 9.
    const prices = Object.fromEntries(
      goods.products.map((one) => [one.productId, Number((one.productPrice * part).toFixed(1))]),
    )
    return {
      promotionId: ++lastId,
      goodsId: goods.goodsId,
      startTime: timeText(now + from * HOUR),
      endTime: timeText(now + to * HOUR),
      prices,
      buyLimit: 0,
      saleNum: 120 + ((goods.goodsId * 13) % 700),
    }
  }
  // Makes a table with the same product ids as `prices`, so stocks, deposits and ladders cover
  // exactly the products that have a price.
  const each = <Value>({ prices }: Pick<Activity, 'prices'>, valueOf: (price: number) => Value) =>
    Object.fromEntries(Object.entries(prices).map(([id, price]) => [id, valueOf(price)]))
  const seckill = (name: string, part: number, which: number, stage: number, stock: number): Activity => {
    // The times from 0 to 0 are placeholders. Those of the stage replace them below, which works
    // only because `common` is spread first.
    const common = base(name, part, 0, 0)
    // `which` and `stage` are positions in the platform's list, starting at 0, and both must
    // exist.
    const { seckillId, stages } = seckills[which]
    const { stageId, startTime, endTime } = stages[stage]
    return {
      ...common,
      promotionType: 104,
      promotionName: '整点秒杀',
      buyLimit: 5,
      labelId: labelIdOf(104, common.promotionId % 2),
      seckillId,
      stageId,
      startTime,
      endTime,
      stocks: each(common, () => stock),
      stageProductId: common.promotionId + 7000,
      remindMemberIds: [],
    }
  }
  // Each list in `joined` becomes a forming team, with its leader first. It needs a member that
  // exists in the world, because `openTeams` reads the name of the first one found.
  const pin = (name: string, part: number, requiredNum: number, leaderPart: number, joined: number[][]): Activity => {
    const common = base(name, part, -30, 90)
    // The leader's part applies to the pin price, not the normal one: 40 at 0.75 is 30, and 0.9 of
    // that is 27. A part of 0 means no leader prices.
    const leaderPrices = leaderPart ? each(common, (price) => Number((price * leaderPart).toFixed(1))) : {}
    // Teams expire 5, 12, 19 hours from now and so on, so the list stays in the order of expiry.
    const teams = joined.map((memberIds, at) => ({
      spellTeamId: common.promotionId * 10 + at,
      memberIds,
      endTime: timeText(now + (5 + at * 7) * HOUR),
      state: 1 as const,
    }))
    const terms = { labelId: labelIdOf(102, joined.length ? 0 : 1), cycle: 24, isSimulateGroup: false }
    return {
      ...common,
      ...terms,
      promotionType: 102,
      promotionName: '邻里拼团',
      buyLimit: 10,
      leaderPrices,
      requiredNum,
      teams,
    }
  }
  const presale = (name: string, type: 1 | 2, from: number, to: number): Activity => {
    const common = base(name, 0.85, from, to)
    // The balance falls due when the presale itself ends and can be paid for three days. Delivery
    // follows five days after that end.
    const balanceFrom = now + to * HOUR
    return {
      ...common,
      promotionType: 103,
      promotionName: type === 1 ? '定金预售' : '全款预售',
      type,
      buyLimit: 3,
      labelId: labelIdOf(103, from > 0 ? 1 : 0),
      deposits: type === 1 ? each(common, () => ({ firstMoney: 10, firstExpand: 20 })) : {},
      remainStartTime: timeText(balanceFrom),
      remainEndTime: timeText(balanceFrom + 3 * DAY),
      deliverTime: timeText(balanceFrom + 5 * DAY).slice(0, 10),
    }
  }
  // With 63 joined, the steps 20 and 50 are reached, so `ladderLevels` gives level 2 at 0.8 of the
  // price. With 8 none is reached and the normal price holds.
  const ladder = (name: string, joinedNum: number, label: number): Activity => {
    const common = base(name, 1, -48, 72)
    return {
      ...common,
      promotionType: 105,
      promotionName: '阶梯团购',
      labelId: labelIdOf(105, label),
      buyLimit: 5,
      advanceDeposit: 5,
      isRefundDeposit: 0,
      joinedNum,
      rules: [20, 50, 100].map((joinGroupNum) => ({ joinGroupNum })),
      ladders: each(common, (price) => [0.9, 0.8, 0.7].map((part) => Number((price * part).toFixed(1)))),
      discountType: 1,
      remainStartTime: timeText(now + 72 * HOUR),
      remainEndTime: timeText(now + 144 * HOUR),
    }
  }

  // The cashback queue must stay last: its further goods are those not yet in `taken`, which is
  // complete only after all other entries, and its own `base` call, have run.
  return [
    seckill('砂糖橘', 0.7, 0, 0, 86),
    seckill('带壳花生', 0.6, 0, 0, 140),
    seckill('散养土鸡蛋', 0.8, 1, 0, 200),
    seckill('洋槐蜜', 0.7, 0, 1, 60),
    seckill('手工桃酥', 0.65, 0, 2, 100),
    pin('连城红心红薯', 0.75, 3, 0.9, [[1002], [1003, 1004]]),
    pin('沙瓤西红柿', 0.8, 2, 0, [[1005]]),
    pin('楠竹筷子', 0.7, 5, 0, []),
    presale('大樱桃', 1, -24, 96),
    presale('舟山梭子蟹', 2, -24, 60),
    presale('临安春笋', 1, -120, -12),
    presale('五仁月饼', 1, 30, 120),
    ladder('五常稻花香新米', 63, 0),
    ladder('薄皮核桃', 8, 1),
    { ...base('老式洗衣皂', 0.8, -72, 96), promotionType: 106, promotionName: '天天特价' },
    { ...base('黄心土豆', 0.85, -72, 96), promotionType: 106, promotionName: '天天特价' },
    {
      ...base('古法压榨菜籽油', 1, -240, 720),
      promotionType: 602,
      promotionName: '排队免单',
      moreGoodsIds: all
        .filter((one) => one.state === 3 && one.isVirtualGoods === 1 && one.products[0].productPrice >= 58)
        .filter((one) => !taken.has(one.goodsId))
        .map((one) => one.goodsId),
      finalAmount: 13.8,
      spreaderAmount: 3.5,
    },
  ]
}
