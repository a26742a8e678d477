/*
 * Creates the additional activities of the zones and one seckill stage that is already over.
 * `moreActivities` returns new records and leaves the world as it is, while `addEndedStage`
 * changes the first seckill in place. In both, the ended stage comes from `endedStage`, so the
 * activities made for it carry the same stage id.
 */
import type { World } from '../../world'
import { FIRST_SECKILL, labelIdOf, onTheHour } from '../promotion/platform'
import type { Activity, SeckillStage } from '../promotion/records'

const endedStage = () => ({
  stageId: FIRST_SECKILL * 10,
  stageName: '早市场',
  startTime: onTheHour(-7),
  endTime: onTheHour(-3),
})

/**
 * Appends at the end although the stage is the earliest, so the first two places, which
 * `moreActivities` reads, stay the same. `stageRows` sorts by time anyway.
 */
export const addEndedStage = (world: World) => void world.seckills[0].stages.push(endedStage())

/** Adds activities so that every zone has a second page. Each copies the first activity of its type. */
export function moreActivities({ activities, goods, seckills }: World): Activity[] {
  // Raised before each use, so the first copy gets 9501. It starts anew on each call, and the ids
  // therefore depend on the order of the lists below.
  let lastId = 9500

  // `part` is the share of the product price that the activity charges. Goods that don't exist
  // make this throw.
  function like<Type extends Activity['promotionType']>(type: Type, goodsId: number, part: number) {
    const model = activities.find(
      (one): one is Extract<Activity, { promotionType: Type }> => one.promotionType === type,
    )!
    const { products } = goods.find((one) => one.goodsId === goodsId)!
    // Builds a record with one value per product id, computed from that product's price.
    const each = <Value>(valueOf: (price: number) => Value) =>
      Object.fromEntries(products.map((one) => [one.productId, valueOf(one.productPrice)]))
    const priced = (share: number) => (price: number) => Number((price * share).toFixed(1))
    // The sales are made up from the id, between 20 and 319, and stay the same on each run: 1013 *
    // 37 = 37481, the remainder by 300 is 281, so 301.
    const own = { promotionId: ++lastId, goodsId, prices: each(priced(part)), saleNum: 20 + ((goodsId * 37) % 300) }
    // The deep clone keeps the copies from sharing nested objects with the model. `own` comes
    // after it to replace the model's id, goods, prices and sales.
    return { each, priced, common: { ...structuredClone(model), ...own, labelId: labelIdOf(type, goodsId % 2) } }
  }

  const seckill =
    ({ stageId, startTime, endTime }: SeckillStage, stock: number) =>
    (goodsId: number) => {
      const { common, each } = like(104, goodsId, 0.7)
      const stageProductId = common.promotionId + 7000
      return { ...common, stageId, startTime, endTime, stageProductId, stocks: each(() => stock) }
    }
  const [running, coming] = seckills[0].stages

  return [
    ...[1013, 1027, 1028, 1029, 1034, 1036, 1008, 1011].map(seckill(running, 90)),
    seckill(running, 0)(1032),
    ...[1037, 1091].map(seckill(coming, 80)),
    ...[1012, 1093].map(seckill(endedStage(), 12)),
    ...[1066, 1067, 1070, 1071, 1081, 1103, 1109, 1088].map((goodsId) => ({
      ...like(102, goodsId, 0.8).common,
      leaderPrices: {},
      requiredNum: 2 + (goodsId % 3),
      teams: [],
    })),
    ...[1007, 1014, 1017, 1043, 1048, 1049, 1122, 1123].map((goodsId) => {
      const { common, each } = like(103, goodsId, 0.85)
      return { ...common, deposits: each(() => ({ firstMoney: 5, firstExpand: 8 })) }
    }),
    ...[1057, 1058, 1059, 1061, 1076, 1079, 1094, 1053, 1054].map((goodsId) => {
      const { common, each, priced } = like(105, goodsId, 1)
      // Three falling prices for each product: a price of 20 gives 18, 16 and 14.
      const ladders = each((price) => [0.9, 0.8, 0.7].map((part) => priced(part)(price)))
      return { ...common, joinedNum: (goodsId * 17) % 120, ladders }
    }),
  ]
}
