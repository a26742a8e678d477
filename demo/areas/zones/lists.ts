/*
 * Builds the product lists of the pin, presale and ladder zones, which have the types 102, 103 and
 * 105. `zoneList` checks the zone's setting, picks the activities by time and label, and turns
 * them into goods through `offersOf`. `terms` then adds the fields that differ by type, and
 * `paged` cuts out the page last. Refusals are thrown, so a closed zone builds no rows.
 */
import { cents, paged, refuse, sameId, yuan, type Call } from '../../core'
import type { World } from '../../world'
import { isOver, isRunning, priceNow } from '../goods/goods'
import { goodsIn, ladderLevels } from '../promotion/promotions'
import type { Activity, LadderGroup, Pin, Presale } from '../promotion/records'

type Listed = Pin | Presale | LadderGroup
type Offer = ReturnType<typeof goodsIn>[number]

/**
 * Keyed by promotion type. `id` and `name` are the field names under which that zone's labels are
 * sent, so they differ although the labels come from one list.
 */
const ZONES = {
  102: { setting: 'spell_is_enable', id: 'spellLabelId', name: 'spellLabelName' },
  103: { setting: 'presale_is_enable', id: 'presellLabelId', name: 'presellLabelName' },
  105: { setting: 'ladder_group_is_enable', id: 'labelId', name: 'labelName' },
}

/** Returns the activities' goods that are for sale, only those of `storeId` if sent. Requested products come first. */
export const offersOf = <Kind extends Activity>({ world, data }: Call, activities: Kind[]) =>
  activities
    .flatMap((activity) => goodsIn(world, activity).map((offer) => ({ activity, ...offer })))
    .filter(({ goods }) => goods.state === 3 && (!data.storeId || sameId(goods.storeId, data.storeId)))
    .sort(
      (a, b) =>
        Number(sameId(b.product.productId, data.productId)) - Number(sameId(a.product.productId, data.productId)),
    )

export const labelsOf = (world: World, type: number) =>
  world.activityLabels.filter((one) => one.promotionType === type && one.isShow)

/**
 * The prices are keyed by product id, so products of the same goods can have different terms.
 */
function terms(world: World, activity: Listed, { product }: Offer) {
  const { promotionId, saleNum } = activity
  const price = activity.prices[product.productId]
  const asText = (amount: number) => amount.toFixed(2)
  if (activity.promotionType === 103) return { promotionId, saleNum, presellPrice: asText(price) }
  // Ladder groups report `joinedNum` as their sales, and their price comes from the level reached
  // instead of from `prices`.
  if (activity.promotionType === 105)
    return {
      groupId: promotionId,
      saleNum: activity.joinedNum,
      spellPrice: ladderLevels(activity, product).currentPrice,
    }
  const productPrice = priceNow(world, product)
  // Subtracts in whole cents to avoid floating-point remainders: 12.3 and 10 give 1230 - 1000 =
  // 230, then "2.30", then 2.3.
  const below = (more: number, less: number) => Number(yuan(cents(more) - cents(less)))
  return {
    promotionId,
    productPrice: asText(productPrice),
    spellPrice: asText(price),
    requiredNum: activity.requiredNum,
    spellDiscount: below(productPrice, price),
    leaderDiscount: below(price, activity.leaderPrices[product.productId] || price),
  }
}

/**
 * A missing `labelId` or 0 keeps the activities of all labels.
 */
export function zoneList(call: Call, type: Listed['promotionType']) {
  const { world, data } = call
  const { setting, id, name } = ZONES[type]
  if (world.settings[setting] !== '1') refuse(258, '活动未开启')
  // Presales are listed before they start.
  const activities = world.activities
    .filter((one): one is Listed => one.promotionType === type && (type === 103 ? !isOver(one) : isRunning(one)))
    .filter((one) => !Number(data.labelId) || sameId(one.labelId, data.labelId))
  // `terms` is spread last on purpose: for pins its `productPrice`, taken from `priceNow`,
  // replaces the product's own price set above it.
  const rows = offersOf(call, activities).map(({ activity, goods, product }) => ({
    productId: product.productId,
    promotionType: type,
    goodsImage: goods.mainImage,
    goodsName: goods.goodsName,
    productPrice: product.productPrice.toFixed(2),
    ...terms(world, activity, { goods, product }),
  }))
  // Paging follows the sorting in `offersOf`, so a requested product lands on the first page.
  const { list, pagination } = paged(call, rows)
  const labelList = labelsOf(world, type).map((one) => ({ [id]: one.labelId, [name]: one.labelName }))
  return { labelList, goodsList: list, pagination }
}
