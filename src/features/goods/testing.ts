import type { GoodsData, Product } from '@/api/goods/front/goods'
import { parseTime } from '@/utils/countdown'
import { newGoodsState, type GoodsState } from './state'

export const NOW = parseTime('2026-05-10 12:00:00')

/** Returns the state of a goods page: price 20 yuan, 50 in stock. The arguments replace single fields. */
export function goodsState(
  state: Partial<GoodsState> = {},
  product: Partial<Product> = {},
  goods: Partial<GoodsData> = {},
): GoodsState {
  const defaultProduct: Product = {
    productId: 11,
    productPrice: 20,
    productStock: 50,
    getSpecValueIds: '5,6',
    ...product,
  }
  const goodsData: GoodsData = { goodsId: 1, goodsName: '苹果', state: 3, isVirtualGoods: 1, defaultProduct, ...goods }
  return Object.assign(newGoodsState(), { goodsData, defaultProduct }, state)
}

const window = { startTime: '2026-05-01 00:00:00', endTime: '2026-05-20 00:00:00', distanceEndTime: 99 }

/** For each activity: the activity fields of a product, and the activity's record in the state. */
export const activities = {
  seckill: [{ promotionId: 7, promotionType: 104 }, { secKillInfo: { state: 2, seckillPrice: 12, productPrice: 20 } }],
  'seckill announced': [
    { promotionId: 7, promotionType: 104 },
    { secKillInfo: { state: 1, seckillPrice: 12, productPrice: 20 } },
  ],
  'activity price announced': [{}, { secKillInfo: { state: 1, usualPrice: 15, seckillPrice: 15, productPrice: 20 } }],
  'activity price over': [{}, { secKillInfo: { state: 3, usualPrice: 15, seckillPrice: 15, productPrice: 20 } }],
  'presale by deposit': [
    { promotionId: 7, promotionType: 103 },
    { preSellInfo: { ...window, type: 1, firstMoney: 3, presellPrice: 18, productPrice: 20, pre_run: 2 } },
  ],
  'presale in full': [
    { promotionId: 7, promotionType: 103 },
    { preSellInfo: { ...window, type: 2, presellPrice: 18, productPrice: 20, pre_run: 2 } },
  ],
  'presale announced': [
    { promotionId: 7, promotionType: 103 },
    {
      preSellInfo: {
        ...window,
        startTime: '2026-05-15 00:00:00',
        type: 1,
        firstMoney: 3,
        presellPrice: 18,
        productPrice: 20,
        pre_run: 1,
      },
    },
  ],
  ladder: [
    { promotionId: 7, promotionType: 105 },
    {
      ladderInfo: {
        ...window,
        advanceDeposit: 4,
        currentPrice: 17,
        productPrice: 20,
        currentLadderLevel: 1,
        joinedNum: 9,
        ladder_run: 2,
      },
    },
  ],
  pin: [
    { promotionId: 7, promotionType: 102 },
    {
      pinInfo: {
        ...window,
        spellId: 7,
        goodsId: 1,
        spellPrice: 16,
        leaderPrice: 14,
        leaderIsPromotion: 1,
        productPrice: 20,
        requiredNum: 3,
        state: 1,
      },
    },
  ],
  'pin announced': [
    { promotionId: 7, promotionType: 102 },
    {
      pinInfo: {
        ...window,
        spellId: 7,
        goodsId: 1,
        spellPrice: 16,
        leaderPrice: 14,
        leaderIsPromotion: 1,
        productPrice: 20,
        requiredNum: 3,
        state: 0,
      },
    },
  ],
} satisfies Record<string, [Partial<Product>, Partial<GoodsState>]>

export type Activity = keyof typeof activities

export const inActivity = (activity: Activity, state: Partial<GoodsState> = {}, product: Partial<Product> = {}) =>
  goodsState({ ...activities[activity][1], ...state }, { ...activities[activity][0], ...product })
