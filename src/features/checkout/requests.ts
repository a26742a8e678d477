/*
 * Turns the order into the field sets for pricing, checking and submitting it, and into the page
 * addresses that follow a submission. Nothing here changes the order: the builders read the page
 * query from `preParam`, the buyer's input from `choices` and the newest prices from `allData`.
 * Small helpers return partial field sets that the builders spread into one object, where a later
 * spread overwrites an equal key from an earlier one. Values per shop come from the newest price
 * response, so a request built before the first response carries an empty shop list.
 */
import { topicFields } from '@/features/goods/order'
import type { Address } from '@/platform/page'
import type { CcbInfo } from '@/utils/globalData'
import {
  delivery,
  isBalance,
  isBooking,
  isGift,
  isOfCart,
  isTable,
  kind,
  packetKind,
  promotion,
  sentReserves,
  stageOf,
  type Order,
} from './order'

type Fields = Record<string, unknown>

const GIFT_BASKET = 1
const [CART, GIFT_BASKET_CART, TABLE_CART] = [1, 2, 3]
const ANDROID = 3
const IOS = 4
const BANKING_APP = 2

/** Returns undefined for an empty value, so that the request does not contain the field. */
const undefinedIfEmpty = (value: unknown) => (value === '' || value === null ? undefined : value)
/**
 * Cuts a numeric string to its integer part, so "12.9" gives 12. A missing or empty value gives
 * undefined, but text that does not start with a number gives NaN.
 */
const whole = (value?: string) => (value ? parseInt(value, 10) : undefined)

/** Returns the fields for one product or for a cart. For a gift basket or restaurant table `isCart` is false. */
function goodsFields(order: Order): Fields {
  const { preParam, choices } = order
  // Only this branch has the key `productId`. `checkFields` and `submitFields` test for that key
  // to recognise an order of one product, so adding it to the cart branch would change both
  // requests.
  if (!isOfCart(order)) return { isCart: false, productId: preParam.productId, number: choices.numbers }
  return { isCart: Number(preParam.giftBuy) !== GIFT_BASKET && !isTable(order) }
}

function sharedFields(order: Order): Fields {
  const { preParam, productPeriodList } = order
  return {
    isAloneBuy: preParam.isAloneBuy === 'true',
    ...(isTable(order) && { qrCodeId: whole(preParam.qrCodeId), foodBuy: whole(preParam.foodBuy) }),
    ...(isBooking(order) && { productPeriodList, specValueIds: preParam.specValueIds }),
    ...(isGift(order) && { giftBuy: Number(preParam.giftBuy) }),
  }
}

/** Returns the type of the cart that is ordered. */
export const cartTypeOf = (order: Order) => (isGift(order) ? GIFT_BASKET_CART : isTable(order) ? TABLE_CART : CART)

/**
 * Builds one entry per shop in the newest price response. Choices stored under the id of a shop
 * that is no longer in the response are not sent. A missing remark or coupon code gets a default,
 * but a missing `redPacketIdList` stays undefined, because an empty list would not mean that the
 * backend selects the packets.
 */
const storeInfoList = ({ allData, choices }: Order) =>
  allData.storeGroupList.map(({ storeId }) => ({
    invoiceId: choices.invoice.invoiceId,
    invoiceContent: choices.invoice.invoice_content,
    remark: choices.remark[storeId] ?? '',
    storeCouponCode: choices.storeCouponCode[storeId] ?? '',
    storeId,
    redPacketIdList: choices.redPacketIdList[storeId],
  }))

/**
 * A team id of "0" counts as no team, as does a missing or non-numeric one. A valid id is passed
 * on as it stands in the query, not as a number.
 */
const spellFields = ({ preParam }: Order): Fields => ({
  spellTeamId: Number(preParam.spellTeamId) ? preParam.spellTeamId : undefined,
})

/** Returns the fields of a price request. `source` 1: the first request, 2: after a choice. */
export function confirmFields(order: Order, source: 1 | 2): Fields {
  const { preParam, choices } = order
  const { promotionId, promotionType } = preParam
  // The delivery type falls back in two steps: "1" is sent as 1, while an empty choice gives 2 for
  // a red packet order and otherwise undefined. The promotion is added only for a single product,
  // not for a cart.
  return {
    redPacketType: undefinedIfEmpty(preParam.redPacketType),
    isAutoCheckCoupon: choices.isAutoCheckCoupon,
    addressId: packetKind(order) ? undefined : choices.orderAddress?.addressId || undefined,
    platformCouponCode: choices.platformCouponCode,
    userDeliveryType: Number(choices.userDeliveryType) || (packetKind(order) ? Number(delivery.PICKUP) : undefined),
    orderSn: preParam.orderSn ?? '',
    unionStoreId: undefinedIfEmpty(preParam.unionStoreId),
    isLiving: undefinedIfEmpty(preParam.isLiving),
    liveId: undefinedIfEmpty(preParam.liveId),
    ...sharedFields(order),
    ...spellFields(order),
    integral: choices.integral || undefined,
    storeInfoList: storeInfoList(order),
    source,
    ...goodsFields(order),
    ...(!isOfCart(order) && { promotionId, promotionType }),
  }
}

/** Returns the price of one piece that the buyer has seen. */
function productPrice({ allData }: Order) {
  const { presellInfo, ladderGroupInfo, storeGroupList } = allData
  const row = storeGroupList[0]?.productList[0]
  // The first product's own promotion type selects the source of the price. A presale counts only
  // with `type` 1; with another type the lookup gives undefined and the ordinary row price is
  // used.
  const ofStages = {
    [promotion.PRESALE]: presellInfo?.type === 1 ? presellInfo : undefined,
    [promotion.LADDER]: ladderGroupInfo,
  }[Number(row?.promotionType)]
  if (!ofStages) return row?.price
  // The stage comes from the whole order, not from the row. For a presale with `type` 1, state 101
  // gives `firstPrice` and state 102 gives `secondPrice`; an unknown state also ends at
  // `secondPrice`.
  return stageOf(allData) === 'deposit' ? ofStages.firstPrice : ofStages.secondPrice
}

const reserveInfoList = (order: Order) =>
  sentReserves(order).map(({ reserveName, reserveValue, reserveNameId }) => ({
    reserveName,
    reserveValue,
    reserveNameId,
  }))

export function checkFields(order: Order): Fields {
  const { preParam, isVG } = order
  const goods = goodsFields(order)
  // The buyer's fields are included here only for virtual goods, whereas `submitFields` includes
  // the list for every order.
  return {
    ...(isBalance(order)
      ? { source: 2, orderSn: preParam.orderSn }
      : { redPacketType: undefinedIfEmpty(preParam.redPacketType) }),
    ...goods,
    ...('productId' in goods && { productPrice: productPrice(order) }),
    ...(isVG === kind.VIRTUAL && { reserveInfoList: reserveInfoList(order) }),
    ...sharedFields(order),
    promotionId: preParam.promotionId ?? '',
    promotionType: preParam.promotionType ?? '',
  }
}

/** Replaces line breaks and spaces with HTML, as the backend stores them. */
const whitespaceToHtml = (text = '') => text.replace(/\r\n?|\n/g, '<br/>').replace(/\s/g, '&nbsp;')
/**
 * Accepts break tags with or without a slash or inner space, in upper or lower case. The round
 * trip is not exact: a tab is stored like a space and comes back as one.
 */
export const whitespaceFromHtml = (text = '') => text.replace(/<br\s*\/?>/gi, '\n').replace(/&nbsp;/gi, ' ')

/** Where the order comes from: the phone's system, the bank's app, and the topic page that a short link has opened. */
export interface Origin {
  platform: string
  ccbInfo: CcbInfo
  /**
   * Left out when empty or null, but a 0 is sent.
   */
  activityRelatedId?: number | string
}

/**
 * Gives 3 for "android" and 4 for "ios"; other platforms give undefined.
 */
export const orderFrom = (platform: string) => ({ android: ANDROID, ios: IOS })[platform]

function promotionFields(order: Order): Fields {
  const { preParam, allData } = order
  // If the cashback queue pays nothing any more, this is an ordinary order.
  const isOver = Number(preParam.promotionType) === promotion.CASH_BACK && !Number(allData.cashbackAmount)
  // In the ended cashback case the query is replaced as a whole, so its `promotionId` is dropped
  // together with the type. With type "602" and a cashback amount of "0", neither value from the
  // query reaches the request.
  const { promotionId = '', promotionType } = isOver ? { promotionType: '' } : preParam
  return { ...(!isBalance(order) && { promotionId }), ...(!isGift(order) && { promotionType }) }
}

export function submitFields(order: Order, { platform, ccbInfo, activityRelatedId }: Origin): Fields {
  const { preParam, choices, giftLog, isVG } = order
  const goods = goodsFields(order)
  // An address chosen earlier may still be in `choices`, so this condition keeps it out of orders
  // for which it does not apply.
  const toAddress = isVG === kind.PHYSICAL && !isGift(order) && !packetKind(order)
  // The numeric `productId` must come after `goods`, which holds the same key as the query's
  // string. Bookings are sent as pick-up whatever was chosen, and an empty choice becomes 1.
  return {
    platformCouponCode: choices.platformCouponCode,
    storeInfoList: storeInfoList(order),
    addressId: (toAddress && choices.orderAddress?.addressId) || undefined,
    userDeliveryType: isBooking(order) ? Number(delivery.PICKUP) : Number(choices.userDeliveryType) || 1,
    orderFrom: orderFrom(platform),
    reserveInfoList: reserveInfoList(order),
    shareMemberId: undefinedIfEmpty(preParam.shareMemberId),
    bargainGoodsId: Number(preParam.bargainGoodsId) || undefined,
    ...topicFields(preParam),
    activityRelatedId: undefinedIfEmpty(activityRelatedId),
    unionStoreId: undefinedIfEmpty(preParam.unionStoreId),
    ...(isBalance(order)
      ? { source: 2, orderSn: preParam.orderSn }
      : {
          source: 3,
          isLiving: undefinedIfEmpty(preParam.isLiving),
          liveId: undefinedIfEmpty(preParam.liveId),
          redPacketType: undefinedIfEmpty(preParam.redPacketType),
          ...(isGift(order) && {
            coverPath: giftLog.coverPath ?? '',
            blessingNotes: whitespaceToHtml(giftLog.blessingNotes),
          }),
        }),
    ...promotionFields(order),
    ...goods,
    ...('productId' in goods && { productId: Number(preParam.productId), ...spellFields(order) }),
    integral: choices.integral || undefined,
    ...sharedFields(order),
    ...(ccbInfo.ccbParamSJ && {
      thirdPlatform: ccbInfo.isLife === BANKING_APP ? 'mbs' : 'ccblife',
      thirdUserId: ccbInfo.constructBankUid,
    }),
  }
}

/**
 * Replaces only null and undefined, so 0 and false survive.
 */
const orEmpty = (fields: Fields) => Object.fromEntries(Object.entries(fields).map(([key, value]) => [key, value ?? '']))

/**
 * `liveId` is passed on only together with `isLiving`.
 */
function liveFields({ isLiving, liveId }: Order['preParam']): Fields {
  return isLiving ? { isLiving, ...(liveId && { liveId }) } : {}
}

/** Returns the address of the success page, for an order without an amount due. */
export function successPlace(order: Order, paySn: string): Address {
  const { giftBuy, productId, goodsId, promotionType } = order.preParam
  const query = {
    orderSn: paySn,
    sourceType: 'tradeSuccess',
    ...(isGift(order) && { giftBuy, goodsId, productId }),
    promotionType,
  }
  return { path: '/expackage/order/tradeSuccess', query: { ...orEmpty(query), ...liveFields(order.preParam) } }
}

/** Returns the address of the cashier for this order. */
export function payPlace(order: Order, paySn: string, inBank = false): Address {
  const { preParam, allData } = order
  const { giftBuy, productId, goodsId, promotionType, recommendType, redPacketType } = preParam
  const query = {
    paySn,
    payMethodType: 'create',
    ...(isGift(order) && { giftBuy, productId, goodsId }),
    ...(isBalance(order) && { isBalance: 1 }),
    ...(!inBank && { promotionType }),
    recommendType,
    cartRecommendGoods: allData.cartRecommendGoods,
  }
  // The live fields and `redPacketType` are added after `orEmpty`, so that they are absent when
  // unset instead of present but blank. A `redPacketType` of "0" is a non-empty string and
  // therefore stays in the address.
  return {
    path: '/expackage/order/pay',
    query: { ...orEmpty(query), ...(!inBank && liveFields(preParam)), ...(redPacketType && { redPacketType }) },
  }
}
