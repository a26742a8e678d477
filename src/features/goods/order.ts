/*
 * Turns the page state into the fields for the cart, the check before an order and the order page.
 * The check and the order page share the helpers for the stay, the cash-back queue and the link's
 * activity. Where several sources give a promotion, the later spread overwrites the earlier, so
 * the order of the spreads decides which one is sent. Nothing here changes the state.
 */
import type { Query } from '@/platform/page'
import { changePrice, isActivityPriceOn, leaderPrice, promotion } from './activity'
import { pinModeOf } from './popup'
import { same } from './product'
import type { GoodsState } from './state'

type Fields = Record<string, unknown>

/**
 * This and the next constant are values of `cartType`. A table comes before a gift in
 * `cartFields()`, and 1 is sent otherwise.
 */
const TABLE_CART = 3
const GIFT_BASKET = 2
const FROM_LIVE = 2
const SERVED_AT_TABLE = 2

/** `false` also counts as empty, but 0 does not. */
export const withoutEmptyFields = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).filter(([, value]) => ![undefined, null, '', false].includes(value as string)),
  )

/**
 * A missing id becomes NaN and an empty one 0, so neither counts as a table.
 */
export const isTable = ({ qrCodeId }: Query) => Number(qrCodeId) > 0

/** Returns the topic (专题) that led to the page. It is sent when the goods are added to the cart or collected. */
export function topicFields({ isJinGang, zhuangTiIds = '', navigationId }: Query): Fields {
  // Link parameters are text, so '0' would pass as true without the conversion.
  if (!Number(isJinGang)) return {}
  const topics = zhuangTiIds.split(',')
  // Takes the fourth topic, else the last: '7,8,9,10,11' gives '10' and '7,8' gives '8'. Without
  // topics `decoId` is '', which `cartFields()` filters out.
  return { decoId: topics[3] ?? topics.at(-1), navigationId }
}

export function cartFields({ productId, currentSpecNum, isGift, preParam }: GoodsState): Fields {
  const atTable = isTable(preParam)
  // A condition that does not hold leaves false, undefined or '' as the value, and the filter then
  // removes the field.
  return withoutEmptyFields({
    productId,
    number: currentSpecNum,
    cartType: atTable ? TABLE_CART : isGift ? GIFT_BASKET : 1,
    unionStoreId: preParam.unionStoreId,
    businessType: preParam.isLiving && FROM_LIVE,
    businessKey: preParam.liveId,
    storeId: atTable && preParam.storeId,
    recommendType: preParam.recommendType,
    ...topicFields(preParam),
  })
}

const stayOf = ({ calendarData }: GoodsState) =>
  calendarData.map(({ useDate, periodPrice }) => ({ useDate, periodPrice }))
/**
 * Has to be spread after `entryActivity()`, so that the queue replaces the link's promotion.
 */
const queueOf = ({ freeQueueId }: Query): Fields =>
  freeQueueId ? { promotionId: freeQueueId, promotionType: promotion.CASH_BACK } : {}

/**
 * A link to one of these counts only while its price applies. Other types, such as 106, are passed
 * on as they are.
 */
const PRICED = [promotion.PIN, promotion.PRESALE, promotion.SECKILL, promotion.LADDER]

/** Returns the activity in the page's link, or nothing if it is one of `PRICED` and its price does not apply now. */
export function entryActivity(state: GoodsState): Fields {
  const { promotionId, promotionType } = state.preParam
  // The mode is null outside a running pin group, so only buying alone (0) fails the second
  // condition.
  const isOn = same(promotionId, state.promotionId) && pinModeOf(state) !== 0 && isActivityPriceOn(state)
  return PRICED.includes(Number(promotionType)) && !isOn ? {} : withoutEmptyFields({ promotionId, promotionType })
}

/** Returns the fields for the backend's check before an order. */
export function checkFields(state: GoodsState): Fields {
  const { preParam, product, productId, promotionId, promotionType, calendarData } = state
  const pin = pinModeOf(state)
  // Buying alone costs the product's own price and opening a group the leader's. Joining, and any
  // sale other than a pin group, takes `changePrice()`.
  const price = pin === 0 ? product?.productPrice : pin === 1 ? leaderPrice(state) : changePrice(state)
  const own =
    pin !== 0 && promotionId && promotionType && isActivityPriceOn(state) ? { promotionId, promotionType } : {}
  // The first five fields are sent even if they are empty, the others only if they have a value.
  // The link's activity overwrites `own`, and the queue overwrites both. If no days are chosen,
  // `calendarData.length` is 0, and spreading 0 adds nothing.
  return {
    isCart: false,
    productId,
    number: state.currentSpecNum,
    source: 1,
    productPrice: price,
    ...withoutEmptyFields({
      ...own,
      spellTeamId: pin === 3 && state.spellTeamId,
      ...entryActivity(state),
      qrCodeId: preParam.qrCodeId,
      ...(calendarData.length && { productPeriodList: stayOf(state), specValueIds: product?.getSpecValueIds ?? '' }),
      shareMemberId: preParam.shareMemberId,
      ...queueOf(preParam),
      isAloneBuy: pin === 0,
    }),
  }
}

/** Returns the query for the order confirmation and the gift page. */
export function orderQuery(state: GoodsState): Fields {
  const { preParam, product, calendarData, goodsData } = state
  const pin = pinModeOf(state)
  const {
    isJinGang,
    zhuangTiIds = '',
    navigationId = '',
    redPacketType,
    promotionPacketId,
    promotionPacketType,
  } = preParam
  // Unlike in the check, both promotion fields are present here, as '' by default. The red packet
  // is spread last, so its promotion wins over those of the link and the queue. `isAloneBuy` stays
  // outside the filter, which would drop the false needed for opening or joining a group.
  return {
    orderType: 1,
    goodsId: state.goodsId,
    productId: state.productId,
    numbers: state.currentSpecNum,
    ifcart: 2,
    ...{ promotionId: '', promotionType: '', ...entryActivity(state) },
    ...withoutEmptyFields({ recommendType: preParam.recommendType }),
    ...(calendarData.length && {
      productPeriodList: JSON.stringify(stayOf(state)),
      specValueIds: product?.getSpecValueIds ?? '',
    }),
    ...(pin !== null && pin !== 2 && { isAloneBuy: pin === 0 }),
    ...(pin === 3 && { spellTeamId: state.spellTeamId }),
    ...withoutEmptyFields({
      isVirtualGoods: goodsData?.isVirtualGoods,
      unionStoreId: preParam.unionStoreId,
      isLiving: preParam.isLiving,
      liveId: preParam.liveId,
      qrCodeId: preParam.qrCodeId,
      foodBuy: preParam.qrCodeId && SERVED_AT_TABLE,
    }),
    ...queueOf(preParam),
    ...withoutEmptyFields({ shareMemberId: preParam.shareMemberId }),
    ...(Number(isJinGang) && { isJinGang: 1, zhuangTiIds, navigationId }),
    ...withoutEmptyFields({ bargainGoodsId: preParam.bargainGoodsId }),
    ...(redPacketType && { redPacketType, promotionId: promotionPacketId, promotionType: promotionPacketType }),
  }
}
