/*
 * Turns goods records into the shapes that the seller's pages show and that the form sends back.
 * `goodsRecord` starts from the form that `entryOf` returns, lays the current values over it and
 * adds the rows of `productRows`. Bookings (`isVirtualGoods` 5) are folded into one row with price
 * ranges. `bookingRows` and `daysOf` unfold that row when it is saved, so the two directions have
 * to change together. `listRow` makes the shorter entry for the goods list.
 */
import type { SellerGoodsListItem } from '@/api/goods/seller/goods'
import type { GoodsRecord, PricePeriod, SellerProduct } from '@/api/goods/seller/goodsRecord'
import { DAY, timeText } from '../../../core'
import type { World } from '../../../world'
import { placesIn } from '../../address/regions'
import { brands } from '../../brands/brands'
import { storeOf } from '../../goods/find'
import { defaultProduct, reserveInfoOf } from '../../goods/goods'
import type { Goods, Product } from '../../goods/records'
import type { Store } from '../../shop/records'
import { branchTo, LABELS, sellerCategories, withLibraryIds } from './choices'
import { GROUPS, isLocked } from './states'

/**
 * Counts from noon, so that a clock change of an hour can't push the result into a neighbouring
 * day. One day after 2025-01-31 is 2025-02-01.
 */
export const dayAfter = (day: string, days = 1) => timeText(Date.parse(`${day}T12:00:00`) + days * DAY).slice(0, 10)

/**
 * `goodsStock` adds up the stock of the products. `stateValue` is the name of the group that holds
 * the state: 21 gives 待审核, while a state in no group, such as 7, gives 已下架.
 */
export const listRow = (world: World, goods: Goods): SellerGoodsListItem => ({
  goodsId: goods.goodsId,
  productId: goods.defaultProductId,
  defaultProductId: goods.defaultProductId,
  goodsName: goods.goodsName,
  goodsBrief: goods.goodsBrief,
  goodsPrice: defaultProduct(goods).productPrice,
  actualSales: goods.sales,
  goodsStock: goods.products.reduce((sum, { productStock }) => sum + productStock, 0),
  mainImage: goods.mainImage,
  shareImage: goods.mainImage,
  goodsType: goods.goodsType ?? 1,
  isVirtualGoods: goods.isVirtualGoods,
  state: goods.state,
  stateValue: Object.values(GROUPS).find(({ states }) => states.includes(goods.state))?.name ?? '已下架',
  storeName: storeOf(world, goods.storeId)!.storeName,
  isLock: isLocked(world, goods),
  auditReason: goods.auditReason,
  auditComment: goods.auditComment,
  offlineReason: goods.offlineReason,
  productList: goods.products.map(({ productId, specValues, productPrice, productStock }) => ({
    productId,
    specValues: specValues || '默认',
    productPrice,
    productStock,
  })),
})

/**
 * Returns six codes, from province to village, with an empty one for each level that the area
 * lacks. `entryOf` takes the list apart by position and relies on that length.
 */
const codesOf = ({ areaInfo }: Store) => Array.from({ length: 6 }, (_, at) => placesIn(areaInfo)[at]?.regionCode ?? '')

/**
 * Builds the field names from the prefix: `origin` gives `originProvinceCode` down to
 * `originVillageCode`, then `originAreaInfo` and `originAddress`. A smaller `levels` leaves out
 * the finest levels.
 */
function placeFields(prefix: string, store: Store, levels = 6) {
  const names = ['Province', 'City', 'Area', 'Town', 'Community', 'Village'].slice(0, levels)
  const codes = codesOf(store)
  return {
    ...Object.fromEntries(names.map((name, at) => [`${prefix}${name}Code`, codes[at]])),
    [`${prefix}AreaInfo`]: store.areaInfo,
    [`${prefix}Address`]: store.address,
  }
}

/**
 * Stops at five levels, so there is no `deliveryVillageCode`.
 */
export const pickupFields = (store: Store) => ({
  ...placeFields('delivery', store, 5),
  deliveryPhone: store.servicePhone,
})

/**
 * `isMain` numbers the pictures from 1 in their order. The order matters, as `saveGoods` makes the
 * first picture the main image.
 */
export const pictureRows = (pictures: string[]) =>
  pictures.map((image, at) => ({ image, imageUrl: image, isMain: at + 1 }))

/** Returns the goods form that the seller last submitted. Makes one up for a seeded goods. */
function entryOf(world: World, goods: Goods): GoodsRecord {
  // The stored form comes back as it is, even if the goods has changed since; `goodsRecord` puts
  // the current values on top.
  if (goods.entered) return goods.entered
  const store = storeOf(world, goods.storeId)!
  // The branch becomes `categoryId1`, `categoryId2` and so on, the same path that `categoryOf`
  // compares when the form is saved.
  const branch = branchTo(sellerCategories(world), goods.categoryId)
  const [supplyProvinceCode, supplyCityCode, areaCode, townCode, communityCode, villageCode] = codesOf(store)
  // Filters `LABELS` itself, so the result holds the very same objects and
  // `labels.includes(LABELS[0])` below can compare by identity.
  const labels = LABELS.filter(({ labelName }) => goods.serviceLabels.some((own) => own.labelName === labelName))
  // Decides the delivery fields: kind 1 gets both delivery types, a booking gets none and no
  // pickup fields, and the other kinds get type 2.
  const kind = goods.isVirtualGoods
  return {
    goodsName: goods.goodsName,
    goodsBrief: goods.goodsBrief,
    goodsDetails: goods.goodsDetails,
    standardType: 1,
    goodsShelfLifeNew: goods.goodsParameterList.find((row) => row.parameterName === '期限')?.parameterValue,
    ...Object.fromEntries(branch.map(({ categoryId }, at) => [`categoryId${at + 1}`, categoryId])),
    categoryPath: branch.map(({ categoryName }) => categoryName).join('->'),
    brandId: brands.find(({ brandName }) => brandName === goods.brandName)?.brandId,
    goodsLabelList: labels.map(({ labelId, labelName }) => ({ goodsLabelId: labelId, goodsLabelName: labelName })),
    imageList: pictureRows(goods.goodsPics),
    detailsImgs: JSON.stringify(goods.goodsPics.map((img, at) => ({ img, sort: at + 1 }))),
    displaySlogan: '此商品仅作展示，欢迎到店看样。',
    isCashback: 0,
    isVatInvoice: store.isOwnStore === 1 ? 1 : 0,
    isSupportSevenDayReturn: labels.includes(LABELS[0]) ? 1 : 0,
    afterSaleService: kind === 5 ? 1 : 0,
    refundRule: kind === 5 ? JSON.stringify([{ startHour: 18, startMin: 0, beforeHour: 24, penaltyPercent: 0.3 }]) : '',
    reserveInfoList: reserveInfoOf(goods),
    ...{ supplyProvinceCode, supplyCityCode, areaCode, townCode, communityCode, villageCode },
    areaInfo: store.areaInfo,
    address: store.address,
    ...placeFields('origin', store),
    ...placeFields('dispatch', store),
    ...(kind !== 5 && pickupFields(store)),
    deliveryType: { 1: '1,2', 5: '' }[kind] ?? '2',
    deliveryDuration: 48,
    dispatchDuration: JSON.stringify({ duration: '48', unit: 'hour' }),
    pickupDuration: JSON.stringify({ duration: '1', unit: 'day' }),
    internationalDeliveryTime: 15,
    domesticDeliveryTime: 4,
    withinProvinceDeliveryTime: 2,
    withinCityDeliveryTime: 1,
    withinCountyDeliveryTime: 1,
    withinTownDeliveryTime: 6,
    withinCommunityDeliveryTime: 2,
    withinVillageDeliveryTime: 1,
  }
}

/** Returns a booking's price ranges. Seeded ones include the next one's first day: the form refuses a single day. */
function rangesOf({ pricePeriods, periods, products: [first] }: Goods): PricePeriod[] {
  // Ranges that the seller has saved are returned unchanged; the rest of the method derives them
  // from the single days of a seeded goods.
  if (pricePeriods) return pricePeriods
  const today = timeText().slice(0, 10)
  // Keeps the days whose price differs from that of the entry before; the first has none before it
  // and so counts. With 1–3 May at 128 and 4–5 May at 158, ranges start on 1 and 4 May. Without
  // days, a single range starts today at the first product's price.
  const starts = periods.length
    ? periods.filter((day, at) => day.price !== periods[at - 1]?.price)
    : [{ date: today, price: first.productPrice }]
  // In that example the first range ends on 4 May and the last on 6 May, a day after the last
  // period. Without periods the end is 90 days from today. The shared 4 May is no conflict on
  // saving, since `daysOf` prefers the range that starts later. The market price is a quarter
  // higher, rounded up: 128 gives 160.
  return starts.map(({ date, price }, at) => ({
    startDate: `${date} 00:00:00`,
    endDate: `${starts[at + 1]?.date ?? dayAfter(periods.at(-1)?.date ?? today, periods.length ? 1 : 90)} 23:59:59`,
    periodPrice: price,
    marketPeriodPrice: Math.ceil(price * 1.25),
  }))
}

/**
 * `valueIds` defaults to the product's own values. A booking passes those of all its products, so
 * that one row lists every room.
 */
function productRow(goods: Goods, product: Product, valueIds = product.specValueIds): SellerProduct {
  // Walks through the specifications rather than `valueIds`, so the values come out in the order
  // of the specifications.
  const values = goods.specs.flatMap(({ specId, specName, specValueList }) =>
    specValueList
      .filter(({ specValueId }) => valueIds.includes(specValueId))
      .map(({ specValueId, specValue }) => ({ specId, specName, specValueId, specValue })),
  )
  const { productId, goodsId, productPrice, marketPrice, productStock } = product
  // Later fields win: first the defaults, then what the seller entered, then the product's current
  // ids, price and stock, which may have changed since.
  return {
    productStockWarning: Math.min(5, productStock),
    scaling: 0,
    cashRatio: 0,
    weight: product.weight ?? 1,
    length: product.length ?? 10,
    width: product.width ?? 10,
    height: product.height ?? 10,
    productCode: `QY${productId}`,
    ...product.entered,
    ...{ productId, goodsId, productPrice, productStock },
    marketPrice: marketPrice || '',
    isDefault: productId === goods.defaultProductId ? 1 : 0,
    state: 1,
    specInfoList: product.entered?.specInfoList?.length === 0 ? [] : values,
    specs: goods.specs.map(({ specName }) => specName).join(),
    specIds: goods.specs.map(({ specId }) => specId).join(),
    specValues: values.map(({ specValue }) => specValue).join(),
    specValueIds: values.map(({ specValueId }) => specValueId).join(),
  }
}

/** Returns the products as their seller sees them: a booking is a single product with all its values. */
export function productRows(world: World, goods: Goods): SellerProduct[] {
  const { products } = withLibraryIds(world, goods)
  if (goods.isVirtualGoods !== 5) return products.map((product) => productRow(goods, product))
  // The single row takes its price and stock from the first product. `bookingRows` measures the
  // other rooms against `products[0]` too, so both have to use the same product.
  const all = products.flatMap(({ specValueIds }) => specValueIds)
  return [{ ...productRow(goods, products[0], all), productPeriodList: rangesOf(goods) }]
}

export function goodsRecord(world: World, goods: Goods): GoodsRecord {
  // Bulk goods get an empty list, and `productRows` is not called for them.
  const productList = goods.isBulk ? [] : productRows(world, goods)
  const store = storeOf(world, goods.storeId)!
  // `entryOf` has to come first, so that older choices in the stored form give way to the current
  // ones. Either `freightId` or `freightFee` is left empty, which is how `freightOf` tells them
  // apart; a goods with neither template nor fee shows the shop's `expressFee`. `sellNow` is false
  // for the states 11, 12 and 15. A specification counts as the main one as soon as one of its
  // values has pictures.
  return {
    ...entryOf(world, goods),
    goodsId: goods.goodsId,
    isVirtualGoods: goods.isVirtualGoods,
    storeName: store.storeName,
    helpUnit: `${placesIn(store.areaInfo)[2]?.regionName ?? ''}供销合作社`,
    freightId: goods.freightTemplateId ?? '',
    freightFee: goods.freightTemplateId ? '' : (goods.freightFee ?? store.expressFee),
    sellNow: !GROUPS[4].states.includes(goods.state),
    storeIsRecommend: goods.isRecommended ? 1 : 0,
    storeInnerLabelList: world.storeCategories
      .filter(({ goodsIds }) => goodsIds.includes(goods.goodsId))
      .map(({ innerLabelId, innerLabelName }) => ({ innerLabelId, innerLabelName })),
    productList,
    specInfoList: goods.specs.map(({ specId, specName, specValueList }) => ({
      specId,
      specName,
      isMainSpec: specValueList.some(({ pictures }) => pictures) ? 1 : 0,
      specValueList: specValueList.map(({ specValueId, specValue, pictures = [] }) => ({
        specValueId,
        specValue,
        imageList: pictureRows(pictures),
      })),
    })),
  }
}
