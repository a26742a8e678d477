/*
 * Makes the records for paying at a shop, both plainly and with a queue promotion. The queue's
 * goods are cloned from the goods that `tillOf` finds, and the promotion, cash-back page and
 * coupons refer to them by id. The original goods must therefore be in the world before these
 * functions run.
 */
import { DAY, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import type { Cashback } from '../cashback/records'
import type { Coupon, MemberCoupon } from '../coupon/records'
import type { Goods } from '../goods/records'
import type { CashBackQueue } from '../promotion/records'

const TEA = 1690
export const QUEUE = 1691

/** Returns the goods for paying any amount at a shop (到店付款): each piece costs one cent. */
export const tillOf = ({ goods }: World) => goods.find((one) => one.isVirtualGoods === 4)!
/**
 * Finds something only once the result of `makeQueueTill` has been added to the goods.
 */
export const queueTillOf = ({ goods }: World) => goods.find((one) => one.goodsId === TEA)!

export function makeQueueTill(world: World): Goods[] {
  // A deep clone, so that changes to nested values of one goods leave the other alone.
  const till = structuredClone(tillOf(world))
  // Gives 1690 * 100 + 1 = 169001. The default product and the single product kept below must
  // share this id.
  const productId = TEA * 100 + 1
  return [
    {
      ...till,
      goodsId: TEA,
      goodsName: '院里喝茶 到店付款 排队免单',
      defaultProductId: productId,
      products: [{ ...till.products[0], goodsId: TEA, productId }],
    },
  ]
}

/**
 * Counted from the moment of the call, so a freshly seeded period is always ten days old with
 * twenty to go.
 */
const lasting = () => [timeText(Date.now() - 10 * DAY), timeText(Date.now() + 20 * DAY)]

export function makeQueue(): CashBackQueue[] {
  const [startTime, endTime] = lasting()
  const figures = {
    prices: {},
    moreGoodsIds: [],
    buyLimit: 0,
    saleNum: 86,
    finalAmount: 0,
    share: 0.2,
    spreaderAmount: 0,
  }
  return [
    { promotionId: QUEUE, promotionType: 602, promotionName: '排队免单', goodsId: TEA, startTime, endTime, ...figures },
  ]
}

export const makeQueuePage = ({ cashbacks: [first] }: World): Cashback[] => [
  { ...first, promotionId: QUEUE, activityName: '到店排队免单', listedIds: [TEA], queue: [] },
]

const COUPONS = [
  { couponId: 1692, isShops: true, couponName: '到店满减', publishValue: 8, limitQuota: 50 },
  { couponId: 1693, isShops: false, couponName: '到店尝鲜 十元内免单', publishValue: 10, limitQuota: 1 },
]

/**
 * `isShops` only chooses the store id and is left out of the coupon. Both coupons accept the
 * original goods and the queue's goods.
 */
export function makeCoupons(world: World): Coupon[] {
  const { storeId, goodsId } = tillOf(world)
  const [effectiveStart, effectiveEnd] = lasting()
  return COUPONS.map(({ isShops, ...coupon }) => ({
    ...coupon,
    storeId: isShops ? storeId : 0,
    couponType: 1,
    randomMax: 0,
    publishNum: 500,
    receivedNum: 120,
    limitReceive: 1,
    effectiveStart,
    effectiveEnd,
    useType: 2,
    goodsIds: [goodsId, TEA],
    cateIds: [],
    description: '仅限到店付款使用，不找零。',
  }))
}

/**
 * Each member coupon takes its id and value from `COUPONS`, so it matches the coupon made above.
 */
export const makeOwnCoupons = (world: World): MemberCoupon[] =>
  COUPONS.map(({ couponId, publishValue }) => ({
    couponCode: world.newSn(),
    couponId,
    memberId: OWNER,
    value: publishValue,
    useState: 1,
    receiveTime: lasting()[0],
    orderSn: '',
  }))
