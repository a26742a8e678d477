/*
 * Lets a seller manage the goods that promoters can promote, and follow the orders that earned
 * commission. A promoted row ties goods to one activity, or to none with `promotionId` 0, so the
 * same goods can have several rows. `offers` works out which pairs of goods and activity have no
 * row yet; the list of goods to add and the adding itself both use it, so they agree. Requests
 * that change rows check what was sent before they write, so a refusal leaves the rows as they
 * were.
 */
import type * as calls from '@/api/spreader/seller/spreaderGoods'
import { memberOf } from '../../../areas/account/find'
import { goodsOf } from '../../../areas/goods/find'
import { activityOf, takesPart } from '../../../areas/goods/goods'
import type { Goods, Product } from '../../../areas/goods/records'
import { stateText } from '../../../areas/order/views'
import type { SpreaderGoods } from '../../../areas/promoter/records'
import { ladderLevels } from '../../../areas/promotion/promotions'
import type { Activity } from '../../../areas/promotion/records'
import { activityOfOrder, depositOf } from '../../../areas/promotion/stages'
import { goodsRow, promotable } from '../../../areas/seller/promotions/goods'
import { amountOf, must } from '../../../areas/seller/promotions/plans'
import { shopRow, shopRows } from '../../../areas/shop/own'
import {
  cents,
  ids,
  paged,
  refuse,
  sameId,
  say,
  timeText,
  whole,
  type Answers,
  type Call,
  type Fields,
} from '../../../core'
import type { World } from '../../../world'

/**
 * A type without a label here, such as 0 for goods without an activity, shows as "无" in
 * `activityFields`.
 */
const TYPES: Record<number, string> = {
  102: '拼团活动',
  103: '预售活动',
  104: '秒杀活动',
  105: '阶梯团活动',
  106: '普通活动',
  602: '排队奖励',
}
const COMMISSION_STATES = { 1: '冻结', 2: '失效', 3: '已结算' }

/** Describes an activity to its seller. For a seckill, the ids are those of the seckill and its stage (场次). */
const activityFields = (activity?: Activity) => ({
  promotionType: activity?.promotionType ?? 0,
  promotionTypeValue: TYPES[activity?.promotionType ?? 0] ?? '无',
  promotionName: activity?.promotionName ?? '无',
  promotionId: activity?.promotionType === 104 ? activity.seckillId : (activity?.promotionId ?? 0),
  promotionSubId: activity?.promotionType === 104 ? activity.stageId : 0,
  presellType: activity?.promotionType === 103 ? activity.type : 0,
})

/**
 * Without an activity, all products of the goods count. With one, only the products that take part
 * in it do.
 */
const productsIn = (goods: Goods, activity?: Activity) =>
  goods.products.filter((product) => !activity || takesPart(activity, product))

/** Returns the price of a product, or its price at each level of a ladder group (阶梯团). */
const pricesOf = (product: Product, activity?: Activity) =>
  activity?.promotionType === 105
    ? ladderLevels(activity, product).ruleList.map(({ ladderPrice }) => ladderPrice)
    : [activity?.prices[product.productId] ?? product.productPrice]

/**
 * A product without specifications shows as "默认". The deposit is 0 unless the activity is a
 * presale (103).
 */
const skuFields = (product: Product, activity?: Activity) => ({
  productId: product.productId,
  specValues: product.specValues || '默认',
  firstMoney: activity?.promotionType === 103 ? depositOf(activity, product).firstMoney : 0,
})

/**
 * Joins a promoted row with its goods, activity and label for the seller's list. Prices and stock
 * are read from the current records at each request, while the commission comes from the row
 * itself.
 */
function promotedRow(world: World, promoted: SpreaderGoods) {
  const { spreaderGoodsId, goodsId, labelId, createTime } = promoted
  // The goods must still exist: their name, image and products are read below without a check.
  const goods = goodsOf(world, goodsId)!
  const activity = activityOfOrder(world, promoted)
  const fields = activityFields(activity)
  return {
    ...{ spreaderGoodsId, goodsId, labelId, createTime },
    ...fields,
    stageId: fields.promotionSubId,
    goodsName: goods.goodsName,
    goodsImage: goods.mainImage,
    labelName: world.spreaderLabels.find((label) => label.labelId === labelId)?.labelName,
    productList: productsIn(goods, activity).map((product) => {
      // A product with no stored commission gets undefined values here. Without the empty object,
      // taking the fields apart would throw.
      const { commission, firstRatio, secondRatio } =
        promoted.products.find(({ productId }) => productId === product.productId) ?? {}
      // Commission is stored per product, not per price, so a ladder with three levels gives three
      // entries with the same commission and ratios.
      const priceCommissionList = pricesOf(product, activity).map((price) => ({
        price,
        commission,
        firstRatio,
        secondRatio,
      }))
      return { ...skuFields(product, activity), stock: product.productStock, priceCommissionList }
    }),
  }
}

/** Returns the goods that promoters do not have yet. Goods in an activity can appear twice: with and without it. */
const offers = (call: Call) =>
  promotable(call).flatMap((goods) => {
    const promoted = call.world.spreaderGoods.filter(({ goodsId }) => goodsId === goods.goodsId)
    // Without an activity both entries are undefined, and the Set leaves one. The filter then
    // drops the pairs that have a row: goods in activity 7 with a row for `promotionId` 0 are
    // offered just with activity 7. The label of the first existing row is passed on as a
    // suggestion.
    return [...new Set([activityOf(call.world, goods.goodsId), undefined])]
      .filter((activity) => !promoted.some(({ promotionId }) => promotionId === (activity?.promotionId ?? 0)))
      .map((activity) => ({ goods, activity, labelId: promoted[0]?.labelId }))
  })

/**
 * Reads the commission of one product for both adding goods and changing their commission, so both
 * keep the same rules.
 */
function readCommission(product: Product, activity: Activity | undefined, sent: Fields = {}) {
  const [firstRatio, secondRatio] = [Number(sent.firstRatio), Number(sent.secondRatio)]
  // The ratios are percentages, compared in cents to avoid rounding errors: 70 and 30 give 10,000.
  // A missing ratio becomes NaN, which is not above 0 and so fails.
  must(firstRatio > 0 && secondRatio > 0 && cents(firstRatio + secondRatio) === 10_000, '一二级推手比例合计必须100%')
  const commission = amountOf(sent.commission, '商品佣金')
  // The lowest price sets the limit, as the commission is the same at each level of a ladder. With
  // prices 30, 25 and 20 it can be at most 20.
  must(commission <= Math.min(...pricesOf(product, activity)), '商品佣金不能大于商品价格')
  return { productId: product.productId, commission, firstRatio, secondRatio }
}

/**
 * Searches only the given goods, so the id of a product from other goods is refused.
 */
const productIn = (goods: Goods, { productId }: Fields) =>
  goods.products.find((one) => sameId(one.productId, productId)) ?? refuse(255, '商品规格不存在')

/**
 * Accepts only labels that are shown, and returns the id stored on the label rather than the value
 * sent.
 */
const offeredLabel = ({ spreaderLabels }: World, id: unknown) =>
  spreaderLabels.find(({ labelId, isShow }) => isShow && sameId(labelId, id))?.labelId ?? refuse(255, '请选择商品标签')

/**
 * Looks up the whole list of ids before it returns, so callers change no row until each id has
 * been found.
 */
const marked = (call: Call) =>
  ids(call.data.spreaderGoodsIds).map((id) => shopRow(call, call.world.spreaderGoods, 'spreaderGoodsId', id))

/**
 * Holds the filters that the goods list and the order list share. The period applies only if a
 * start time is sent, and then the end time is needed too, since a comparison with undefined is
 * false.
 */
const isWanted = ({ data }: Call, row: { promotionType: number; promotionName: string; createTime: string }) =>
  (!data.promotionType || sameId(row.promotionType, data.promotionType)) &&
  row.promotionName.includes(data.promotionName ?? '') &&
  (!data.startTime || (data.startTime <= row.createTime && row.createTime <= data.endTime))

/**
 * Sorts the given array in place, so pass it a fresh one, such as the result of a filter, and not
 * an array of the world.
 */
const newestFirst = <Row extends { createTime: string }>(rows: Row[]) =>
  rows.sort((a, b) => b.createTime.localeCompare(a.createTime))

export default {
  'GET v3/spreader/seller/spreaderGoods/list': (call) => {
    const rows = shopRows(call, call.world.spreaderGoods)
      .map((promoted) => promotedRow(call.world, promoted))
      .filter((row) => isWanted(call, row) && row.goodsName.includes(call.data.goodsName ?? ''))
    return paged(call, newestFirst(rows))
  },
  'GET v3/spreader/seller/mobile/spreaderOrder/list': (call) => {
    const { world, data } = call
    const rows = shopRows(call, world.orders).flatMap((order) => {
      // Orders without a commission record leave the list. Both states are checked here because
      // the rows built below carry only their texts, which `isWanted` could not compare with the
      // numbers sent.
      const earned = world.spreaderOrders.find(({ orderSn }) => orderSn === order.orderSn)
      if (!earned || (data.orderState && !sameId(order.orderState, data.orderState))) return []
      const { firstCommission, secondCommission, commissionState } = earned
      if (data.commissionState && !sameId(commissionState, data.commissionState)) return []
      // The two commissions are added in cents: 0.1 and 0.2 become 10 and 20, which gives exactly
      // 0.3.
      return {
        ...activityFields(activityOfOrder(world, order)),
        orderSn: order.orderSn,
        memberName: memberOf(world, order.memberId).memberName,
        commission: (cents(firstCommission) + cents(secondCommission)) / 100,
        firstCommission,
        secondCommission,
        createTime: order.createTime,
        orderAmount: order.actualPayment,
        orderStateValue: stateText(world, order),
        commissionStateValue: COMMISSION_STATES[commissionState],
      }
    })
    // The keyword can match either the order number or the member name.
    const found = rows.filter(
      (row) => isWanted(call, row) && `${row.orderSn} ${row.memberName}`.includes(data.keyword ?? ''),
    )
    return paged(call, newestFirst(found))
  },
  'GET v3/spreader/seller/mobile/spreaderGoodsLabel/list': (call) => whole(call, call.world.spreaderLabels),
  'POST v3/spreader/seller/mobile/spreaderGoods/bindLabel': (call) => {
    // The label is checked first, so an invalid one is refused before a row changes.
    const labelId = offeredLabel(call.world, call.data.labelId)
    for (const promoted of marked(call)) promoted.labelId = labelId
    return say('设置成功')
  },
  'POST v3/spreader/seller/mobile/spreaderGoods/removeSpreaderGoods': (call) => {
    const gone = marked(call)
    // Compares by identity, so `marked` has to return the stored rows and not copies.
    call.world.spreaderGoods = call.world.spreaderGoods.filter((one) => !gone.includes(one))
    return say('已取消参与推手')
  },
  'POST v3/spreader/seller/mobile/spreaderGoods/setCommission': (call) => {
    const { promotionType, productList } = call.data
    // The first product sent decides which goods are meant. `productIn` later refuses products
    // that belong to other goods.
    const goods = shopRows(call, call.world.goods).find(({ products }) =>
      products.some((one) => sameId(one.productId, productList[0]?.productId)),
    )
    // The new commission goes to each row of these goods with the same activity type. If no goods
    // were found, the check below refuses the request.
    const own = call.world.spreaderGoods.filter(
      (one) => one.goodsId === goods?.goodsId && sameId(one.promotionType, promotionType ?? 0),
    )
    if (!goods || !own.length) refuse(255, '推手商品不存在')
    const activity = activityOfOrder(call.world, own[0])
    // Reads one entry per product, as the commission does not differ by price. This finishes
    // before the loop below writes, so one invalid product stops the whole change.
    const products = productList.map((sku) =>
      readCommission(productIn(goods, sku), activity, sku.priceCommissionList?.[0]),
    )
    // The sent list replaces the old one, and the rows then share one array: replace it later
    // instead of changing it in place.
    for (const promoted of own) promoted.products = products
    return say('设置成功')
  },
  'GET v3/spreader/seller/mobile/spreaderGoods/listPromotionGoods': (call) => {
    const rows = offers(call)
      .filter(({ goods }) => goods.goodsName.includes(call.data.goodsName ?? ''))
      .map(({ goods, activity, labelId }) => {
        const fields = activityFields(activity)
        const productVOList = productsIn(goods, activity).map((product) => {
          // Ladder prices of 30, 25 and 20 give `price` 30 and `goodsPrice` 20. In other cases
          // there is one price, and both fields hold it.
          const prices = pricesOf(product, activity)
          return {
            ...skuFields(product, activity),
            ...(activity?.promotionType === 105 && {
              ladder1Price: prices[0],
              ladder2Price: prices[1],
              ladder3Price: prices[2],
            }),
            promotionType: fields.promotionType,
            productStock: product.productStock,
            price: prices[0],
            goodsPrice: prices.at(-1)!,
          }
        })
        return {
          ...goodsRow(goods),
          ...fields,
          labelId,
          mainImage: goods.mainImage,
          promotionTypeName: fields.promotionTypeValue,
          productVOList,
        }
      })
    return paged(call, rows)
  },
  'POST /v3/spreader/seller/mobile/spreaderGoods/add': (call: Call) => {
    const { world } = call
    // Uses the same offers as the list above, so goods that already have a row for the activity
    // are refused.
    const open = offers(call)
    const added = call.data.list.map((sent: Fields): SpreaderGoods => {
      // Matches the id that the list showed, which for a seckill is the id of the seckill and not
      // the activity's own `promotionId`.
      const { goods, activity } =
        open.find(
          (one) =>
            sameId(one.goods.goodsId, sent.goodsId) &&
            sameId(activityFields(one.activity).promotionId, sent.promotionId),
        ) ?? refuse(255, `“${sent.goodsName}”已是推手商品或已下架`)
      // Stores the activity's own `promotionId`, because `offers` compares that one to find
      // existing rows.
      return {
        spreaderGoodsId: world.newId(),
        storeId: goods.storeId,
        goodsId: goods.goodsId,
        labelId: offeredLabel(world, sent.labelId),
        promotionType: activity?.promotionType ?? 0,
        promotionId: activity?.promotionId ?? 0,
        products: sent.productDTOList.map((sku: Fields) => readCommission(productIn(goods, sku), activity, sku)),
        createTime: timeText(),
      }
    })
    // Runs after the whole list has been read, so one refused item means that nothing is added.
    world.spreaderGoods.unshift(...added)
    return say('导入成功')
  },
} satisfies Answers<typeof calls>
