/*
 * Turns a goods form into the body of a publish or edit request. `publishBody` copies `goodsInfo`
 * and overrides the fields that the backend expects in another shape. `editBody` first updates the
 * products to the stock stored now, runs `publishBody` on the result, and then replaces what an
 * edit sends differently. Neither writes to the form it is given.
 */
import type { GoodsRecord, GoodsRefundRule, SellerProduct } from '@/api/goods/seller/goodsRecord'
import type { Option } from '@/components/controls/types'
import { copyOf } from '@/utils/copy'
import { FREIGHT, KIND, labelOf, PICKUP, reserveLabelList } from '../kinds'
import { fitting, type ShownPicture, type SpecsAndProducts } from '../spec/handOver'
import { withPresentStock } from '../spec/stock'
import { isSet, pick } from '../values'
import { CATEGORY_KEYS, isPickedUp, PICKUP_KEYS, settledBy, SUPPLY_KEYS, type Duration, type GoodsForm } from './record'

/**
 * Whatever `isMain` was before, it becomes 1 here.
 */
const uploadedRow = ({ path, width, url, height }: ShownPicture) => ({
  path,
  width,
  url,
  height,
  image: path,
  isMain: 1,
  imageUrl: url,
})

/**
 * Fills the gaps of a refund rule and derives its other fields: '08:30' gives `startHour` '08' and
 * `startMin` '30', and a penalty of '15' gives `penaltyPercent` 0.15. A time in another format
 * keeps the hour and minute the rule already had.
 */
function sentRule(rule: GoodsRefundRule): GoodsRefundRule {
  const startTime = rule.startTime || '00:00'
  const penaltyPercentStr = rule.penaltyPercentStr || '0'
  const [, startHour = rule.startHour, startMin = rule.startMin] = /^(\d\d):(\d\d)$/.exec(startTime) ?? []
  return {
    ...rule,
    beforeHour: rule.beforeHour || 0,
    startTime,
    penaltyPercentStr,
    penaltyPercent: Number(penaltyPercentStr) / 100,
    startHour,
    startMin,
  }
}

/**
 * A duration of 0 is still sent, since just null, undefined and '' count as not entered.
 * `durationOf` reads this JSON text back.
 */
const durationText = (given: Duration) => ((given.duration ?? '') === '' ? undefined : JSON.stringify(given))

/** Without cash-back (排队免单) the ratio must be 0: any other ratio would make the goods take part. */
const withoutCashback = (products: SellerProduct[]) => products.map((product) => ({ ...product, cashRatio: 0 }))

function productsOf({ specGroupList, goodsInfo }: GoodsForm): SpecsAndProducts | undefined {
  const handOver = fitting(specGroupList, goodsInfo.isVirtualGoods)
  if (!handOver || isSet(goodsInfo.isCashback)) return handOver
  return { ...handOver, productList: withoutCashback(handOver.productList) }
}

/** Returns the fields that depend on the products. The form decides the kind of goods, not the products. */
function productFields({ goodsInfo }: GoodsForm, { specInfoList, productList }: SpecsAndProducts): GoodsRecord {
  // Goods other than bookings repeat the price, stock and ratio of their first product at the top
  // level. A booking sends its refund rules instead, if refunds are on.
  if (goodsInfo.isVirtualGoods !== KIND.booking)
    return {
      specInfoList,
      productList,
      ...pick(productList[0], ['productPrice', 'productStock', 'productStockWarning', 'scaling', 'cashRatio']),
    }
  return {
    specInfoList,
    productList,
    ...(isSet(goodsInfo.afterSaleService) && {
      goodsRefundRuleDTOList: goodsInfo.goodsRefundRuleDTOList.map(sentRule),
    }),
  }
}

/** Returns the request body for a checked form. `labels` are the available service labels, if they have loaded. */
export function publishBody(form: GoodsForm, labels?: Option[]): GoodsRecord {
  const { goodsInfo: info, categoryList, model1, freigType, deliveryType, checkTagValue } = form
  const handOver = productsOf(form)
  // Later entries win, so their order matters. `settledBy` must follow the freight choice: goods
  // bought at the shop end with `freightFee` '0' even if a template has just emptied it. The
  // products of `handOver` replace those of `info`.
  const body: GoodsRecord = {
    ...info,
    ...(freigType === FREIGHT.template ? { freightFee: '' } : { freightId: '' }),
    ...settledBy(info.isVirtualGoods),
    ...(!isSet(info.isCashback) && {
      cashRatio: 0,
      // Goods without specifications have their product here, not in `specGroupList`.
      ...(info.productList && { productList: withoutCashback(info.productList) }),
    }),
    ...(handOver && productFields(form, handOver)),
    invoiceTaxType: isSet(info.isVatInvoice) ? info.invoiceTaxType : '',
    afterSaleService: isSet(info.afterSaleService) ? '1' : '0',
    deliveryType: deliveryType
      .filter((way) => way !== PICKUP || isPickedUp(form))
      .sort()
      .join(','),
    address: model1.companyAddress,
    imageList: info.imageList.map(uploadedRow),
    // Buyers see this name in front of the field, so it must not be empty.
    reserveInfoList: info.reserveInfoList.map((row) => ({
      ...row,
      reserveName: row.reserveName || labelOf(reserveLabelList, row.reserveType),
    })),
    detailsImgs: JSON.stringify(info.detailsImgs),
    dispatchDuration: durationText(info.dispatchDuration),
    pickupDuration: durationText(info.pickupDuration),
  }
  // Three chosen levels fill `categoryId1` to `categoryId3` and empty the other four, so no id of
  // an earlier, deeper choice remains. With no levels, the ids and path from `goodsInfo` stay.
  if (categoryList.length) {
    CATEGORY_KEYS.forEach((key, at) => (body[key] = categoryList[at]?.id ?? ''))
    body.categoryPath = categoryList.map(({ name }) => name).join('->')
  }
  // Until the labels have loaded, the `goodsLabelList` of `goodsInfo` is sent unchanged. After
  // that, an id that matches no label is dropped; 3 and '3' match.
  if (labels) {
    const chosen = checkTagValue.flatMap((id) => labels.find(({ value }) => String(value) === String(id)) ?? [])
    body.goodsLabelList = chosen.map(({ value, label }) => ({ goodsLabelId: value, goodsLabelName: label }))
  }
  if (model1.companyProvinceCode) {
    for (const [held, sent] of Object.entries(SUPPLY_KEYS)) body[sent] = model1[held as keyof typeof SUPPLY_KEYS] ?? ''
  }
  if (!isPickedUp(form)) for (const key of PICKUP_KEYS) delete body[key]
  return copyOf(body)
}

/** Returns the products of a booking (线下核销商品) merged into one, as the edit request expects. */
function bookingFields({ specInfoList, productList }: SpecsAndProducts): GoodsRecord {
  const [first] = productList
  // At least one period must exist, because the merged product takes its price from the first; the
  // `products` check demands one for bookings.
  const productPeriodList = productList
    .flatMap((product) => product.productPeriodList ?? [])
    .map((period) => pick(period, ['startDate', 'endDate', 'marketPeriodPrice', 'periodPrice']))
  const product = {
    ...pick(first, ['marketPrice', 'productStock', 'scaling', 'cashRatio']),
    productPrice: productPeriodList[0].periodPrice,
    productPeriodList,
    specInfoList: specInfoList.flatMap(({ specId, specName, specValueList }) =>
      specValueList.map(({ specValue, specValueId }) => ({ specId, specName, specValue, specValueId })),
    ),
    state: 1,
  }
  return { productList: [product], productPrice: first.productPrice }
}

/** `loaded` is the record that filled the form, `now` the record as it is stored now. */
export function editBody(
  edited: GoodsForm,
  labels: Option[] | undefined,
  loaded: GoodsRecord,
  now = loaded,
): GoodsRecord {
  const { specGroupList } = edited
  // The stock must not return to what the seller saw: if 50 pieces were loaded and two have been
  // sold since, an untouched stock is sent as 48. The comparison needs the products in `edited`,
  // since the new `goodsInfo` already holds those of `now`.
  const form = {
    ...edited,
    // Without a `specGroupList`, the products are sent back as they are stored now.
    goodsInfo: { ...edited.goodsInfo, ...pick(now, ['productList', 'productStock']) },
    specGroupList: specGroupList && {
      ...specGroupList,
      productList: withPresentStock(specGroupList.productList, edited.goodsInfo.productList, now.productList),
    },
  }
  const { isVirtualGoods, afterSaleService, imageList } = form.goodsInfo
  const booking = isVirtualGoods === KIND.booking && productsOf(form)
  // The refund rules of `loaded` replace the form's unless this is a refundable booking, because
  // `formOf` leaves the form's list empty for other kinds. Pictures already marked as main go out
  // unchanged.
  const body = {
    ...publishBody(form, labels),
    ...(booking && bookingFields(booking)),
    ...(!(booking && isSet(afterSaleService)) && { goodsRefundRuleDTOList: loaded.goodsRefundRuleDTOList }),
    imageList: imageList.map((picture) => (Number(picture.isMain) ? picture : uploadedRow(picture))),
  }
  return copyOf({ ...body, ...(body.productList?.length === 1 && { marketPrice: body.productList[0].marketPrice }) })
}
