import { timeText } from '../../core'
import type { Goods } from '../goods/records'
import type { Activity } from './records'

const HOUR = 3_600_000
const DAY = 24 * HOUR

export function makeActivities(all: Goods[]): Activity[] {
  const now = Date.now()
  let lastId = 500
  /** Goods that are in an activity already. */
  const taken = new Set<number>()
  /** What every activity has; times are hours from now. */
  const base = (name: string, part: number, from: number, to: number) => {
    const goods = all.find((one) => one.goodsName.startsWith(name))
    if (!goods) throw new Error(`no goods ${name}`)
    taken.add(goods.goodsId)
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
  const seckill = (name: string, part: number, from: number, to: number, seckillStock: number): Activity => {
    const common = base(name, part, from, to)
    return {
      ...common,
      promotionType: 104,
      promotionName: '整点秒杀',
      buyLimit: 5,
      seckillStock,
      stageProductId: common.promotionId + 7000,
      remindMemberIds: [],
    }
  }
  const pin = (name: string, part: number, requiredNum: number, leaderPart: number, joined: number[][]): Activity => {
    const common = base(name, part, -30, 90)
    const leaderPrices = leaderPart
      ? Object.fromEntries(
          Object.entries(common.prices).map(([id, price]) => [id, Number((price * leaderPart).toFixed(1))]),
        )
      : {}
    const teams = joined.map((memberIds, at) => ({
      spellTeamId: common.promotionId * 10 + at,
      memberIds,
      endTime: timeText(now + (5 + at * 7) * HOUR),
      state: 1 as const,
    }))
    return { ...common, promotionType: 102, promotionName: '邻里拼团', buyLimit: 10, leaderPrices, requiredNum, teams }
  }
  const presale = (name: string, type: 1 | 2, from: number, to: number): Activity => {
    const common = base(name, 0.85, from, to)
    const balanceFrom = now + to * HOUR
    return {
      ...common,
      promotionType: 103,
      promotionName: type === 1 ? '定金预售' : '全款预售',
      type,
      buyLimit: 3,
      firstMoney: type === 1 ? 10 : 0,
      firstExpand: type === 1 ? 20 : 0,
      remainStartTime: timeText(balanceFrom),
      remainEndTime: timeText(balanceFrom + 3 * DAY),
      deliverTime: timeText(balanceFrom + 5 * DAY).slice(0, 10),
    }
  }
  const ladder = (name: string, joinedNum: number): Activity => ({
    ...base(name, 1, -48, 72),
    promotionType: 105,
    promotionName: '阶梯团购',
    buyLimit: 5,
    advanceDeposit: 5,
    joinedNum,
    rules: [
      { joinGroupNum: 20, off: 0.9 },
      { joinGroupNum: 50, off: 0.8 },
      { joinGroupNum: 100, off: 0.7 },
    ],
    remainStartTime: timeText(now + 72 * HOUR),
    remainEndTime: timeText(now + 144 * HOUR),
  })

  return [
    seckill('砂糖橘', 0.7, -2, 3, 86),
    seckill('带壳花生', 0.6, -2, 3, 140),
    seckill('散养土鸡蛋', 0.8, -1, 30, 200),
    seckill('洋槐蜜', 0.7, 4, 8, 60),
    seckill('手工桃酥', 0.65, 28, 32, 100),
    pin('连城红心红薯', 0.75, 3, 0.9, [[1002], [1003, 1004]]),
    pin('沙瓤西红柿', 0.8, 2, 0, [[1005]]),
    pin('楠竹筷子', 0.7, 5, 0, []),
    presale('大樱桃', 1, -24, 96),
    presale('舟山梭子蟹', 2, -24, 60),
    presale('临安春笋', 1, -120, -12),
    presale('五仁月饼', 1, 30, 120),
    ladder('五常稻花香新米', 63),
    ladder('薄皮核桃', 8),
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
