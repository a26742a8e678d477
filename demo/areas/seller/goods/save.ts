/*
 * Checks what a seller submits for a goods and turns it into the world's records. A whole form
 * goes through `saveGoods`, while price and stock edits from the list go through `editProducts`;
 * both share the helpers for amounts, stock and bookings. The submitted values are written to the
 * goods only after the checks have passed. A booking (`isVirtualGoods` 5) arrives as one row with
 * price ranges and is first spread into one row per room. Products are recognised by their
 * specification values, not by the order of the rows.
 */
import type { GoodsPicture, GoodsRecord, GoodsSpec, PricePeriod, SellerProduct } from '@/api/goods/seller/goodsRecord'
import { cents, refuse, sameId, timeText, type Call } from '../../../core'
import type { World } from '../../../world'
import { brands } from '../../brands/brands'
import type { Goods, Product, Spec } from '../../goods/records'
import { shopRows } from '../../shop/own'
import { branchTo, LABELS, sellerCategories, withLibraryIds } from './choices'
import { sendToAudit, STATE } from './states'
import { dayAfter, pictureRows } from './views'

const MAX_PRICE = 9_999_999
const MAX_STOCK = 1e9
/**
 * Today counts as the first day, so the last one is 365 days ahead.
 */
const BOOKABLE_DAYS = 366

export function amount(value: unknown, name: string) {
  // The pattern turns away signs, exponents and empty text. `Number` alone would accept them and
  // make 0 of an empty field.
  const number = /^\d+(\.\d+)?$/.test(String(value)) ? Number(value) : refuse(255, `${name}必须是不小于0的数字`)
  return number > MAX_PRICE ? refuse(255, `${name}不能超过${MAX_PRICE}`) : cents(number) / 100
}

/**
 * Takes digits only, so 12.5 and -1 are refused. A missing value is refused too, as its text form
 * has no digits.
 */
export const stockOf = (value: unknown) =>
  /^\d+$/.test(String(value)) && Number(value) <= MAX_STOCK ? Number(value) : refuse(255, '库存必须是不超过10亿的整数')

/**
 * Prefers `image` to `path`. A row with neither adds nothing, because `flatMap` drops the empty
 * list.
 */
const addresses = (pictures?: GoodsPicture[] | null) =>
  (pictures ?? []).flatMap(({ image, path }) => image ?? path ?? [])

export const platformProductOf = ({ platformGoods }: World, id: unknown) =>
  platformGoods.flatMap(({ products }) => products).find(({ productId }) => sameId(productId, id))

function priceOf(world: World, { productPrice, platformProductId }: SellerProduct) {
  const price = amount(productPrice, '价格')
  // The library product's price is the floor: at 42, a price of 41.99 is refused and 42 passes.
  // Without a link, or with one that leads to no library product, the floor is 0.
  const retail = platformProductId ? (platformProductOf(world, platformProductId)?.productPrice ?? 0) : 0
  return price < retail ? refuse(255, `该商品的价格不能低于零售价${retail}`) : price
}

/** Returns the bookable days of price ranges. Where ranges overlap, the one that starts later sets the price. */
function daysOf(ranges: PricePeriod[]) {
  const today = timeText().slice(0, 10)
  // The latest start comes first, so that `find` meets the overriding range before the one beneath
  // it. With 1–10 May at 100 and 3–4 May at 150, 3 May costs 150 and 5 May costs 100 again. A day
  // outside the ranges gets no entry.
  const latestFirst = [...ranges].sort((a, b) => b.startDate.localeCompare(a.startDate))
  return Array.from({ length: BOOKABLE_DAYS }, (_, at) => dayAfter(today, at)).flatMap((date) => {
    const range = latestFirst.find(
      ({ startDate, endDate }) => startDate.slice(0, 10) <= date && date <= endDate.slice(0, 10),
    )
    return range ? [{ date, price: Number(range.periodPrice), stock: 1 }] : []
  })
}

function bookingOf({ productPeriodList }: SellerProduct) {
  if (!productPeriodList?.length) refuse(255, '请设置价格和使用时间段')
  for (const { periodPrice, marketPeriodPrice } of productPeriodList) {
    // The results are dropped: these calls only check, since `daysOf` converts the prices with a
    // plain `Number`.
    amount(periodPrice, '价格')
    amount(marketPeriodPrice, '市场价')
  }
  // Keeps the ranges as they were sent, for `rangesOf` to show again, beside the single days made
  // from them.
  return { pricePeriods: productPeriodList, periods: daysOf(productPeriodList) }
}

const valueIdsOf = ({ specInfoList }: SellerProduct) =>
  (specInfoList ?? []).map(({ specValueId }) => Number(specValueId))
/**
 * Sorts a copy, so the same ids give the same key in whatever order they come. A product without
 * specifications has an empty key.
 */
const keyOf = (ids: number[]) => [...ids].sort().join()

/** Makes one row per room of a booking. Rooms keep their price differences, and their stock if it was not changed. */
function bookingRows({ products }: Goods, row: SellerProduct) {
  const price = amount(row.productPrice, '价格')
  if (!row.specInfoList?.length) return [row]
  return row.specInfoList.map((value) => {
    const former = products.find(({ specValueIds }) => sameId(specValueIds[0], value.specValueId))
    // A room without an earlier product takes the submitted price and stock as they are. A new
    // goods has no products, so its rooms leave here before `products[0]` is read.
    if (!former) return { ...row, specInfoList: [value] }
    // The submitted price is that of the first product, and the other rooms move with it: from 128
    // and 158, a new price of 138 leads to 138.00 and 168.00.
    const more = former.productPrice - products[0].productPrice
    // `productRows` showed the first product's stock, so an equal number counts as unchanged.
    const isSameStock = Number(row.productStock) === products[0].productStock
    return {
      ...row,
      specInfoList: [value],
      productPrice: (price + more).toFixed(2),
      productStock: isSameStock ? former.productStock : row.productStock,
    }
  })
}

function specsOf(sent: GoodsSpec[]): Spec[] {
  return sent.map(({ specId, specName, isMainSpec, specValueList }) => ({
    specId: Number(specId),
    specName,
    specValueList: specValueList.map(({ specValueId, specValue, imageList }) => {
      // Only the main specification carries pictures, and there each value needs at least one. For
      // the others `undefined` skips the check below.
      const pictures = Number(isMainSpec) === 1 ? addresses(imageList) : undefined
      if (pictures?.length === 0) refuse(255, `请上传规格值“${specValue}”的图片`)
      return { specValueId: Number(specValueId), specValue, pictures, image: pictures?.[0] }
    }),
  }))
}

/** Makes products from submitted rows. A row with the specification values of a former product keeps its id. */
function productsOf(world: World, goods: Goods, specs: Spec[], rows: SellerProduct[], mainImage: string) {
  // Includes products that earlier saves removed, so a combination that comes back gets its old
  // id.
  const before = [...goods.products, ...(goods.formerProducts ?? [])]
  const byKey = new Map(before.map((product) => [keyOf(product.specValueIds), product]))
  const products = rows.map((row): Product => {
    const ids = valueIdsOf(row)
    // Each specification must find one of its values in the row. Without specifications the list
    // is empty and the product has no value ids.
    const values = specs.map(
      ({ specValueList }) =>
        specValueList.find(({ specValueId }) => ids.includes(specValueId)) ??
        refuse(255, '货品与规格不一致，请重新设置规格'),
    )
    const former = byKey.get(keyOf(ids))
    // The row wins over what was entered before, and fields that it leaves out keep their former
    // value.
    const { productStockWarning, scaling, cashRatio, weight, length, width, height, platformProductId } = {
      ...former?.entered,
      ...row,
    }
    const figures = { productStockWarning, scaling, cashRatio, weight, length, width, height }
    // Empty figures and 0 are skipped. Text that is no number becomes NaN, fails the comparison
    // and is refused.
    if (Object.values(figures).some((figure) => figure && !(Number(figure) >= 0)))
      refuse(255, '比例、重量和尺寸必须是不小于0的数字')
    // The former link to a library product wins over the submitted one, so the price floor in
    // `priceOf` keeps applying.
    const entered = { ...figures, platformProductId: former?.entered?.platformProductId || platformProductId }
    return {
      productId: former?.productId ?? world.newId(),
      goodsId: goods.goodsId,
      specValueIds: values.map(({ specValueId }) => specValueId),
      specValues: values.map(({ specValue }) => specValue).join(' '),
      productPrice: priceOf(world, { ...row, ...entered }),
      marketPrice: amount(row.marketPrice || 0, '市场价'),
      productStock: stockOf(row.productStock),
      productImage: values.find(({ image }) => image)?.image ?? mainImage,
      entered,
      ...Object.fromEntries(
        Object.entries({ weight, length, width, height }).flatMap(([name, size]) =>
          size ? [[name, Number(size)]] : [],
        ),
      ),
    }
  })
  // Products without a row move to `formerProducts` with stock 0 instead of vanishing. If no row
  // is marked as default, `findIndex` returns -1, the lookup finds nothing and the first product
  // is taken.
  const kept = new Set(products.map(({ productId }) => productId))
  return {
    products,
    formerProducts: before
      .filter(({ productId }) => !kept.has(productId))
      .map((product) => ({ ...product, productStock: 0 })),
    defaultProductId: (products[rows.findIndex(({ isDefault }) => Number(isDefault) === 1)] ?? products[0]).productId,
  }
}

/** Saves the prices, stock and periods that the seller edited in the goods list. Missing values stay as they are. */
export function editProducts(world: World, goods: Goods, sent: SellerProduct[]) {
  if (!sent?.length) refuse(255, '请设置商品规格')
  withLibraryIds(world, goods)
  const isBooking = goods.isVirtualGoods === 5
  const booking = isBooking && bookingOf(sent[0])
  // Computes the changes of all rows before the loop below writes any, so one bad row leaves every
  // product as it was.
  const changes = (isBooking ? bookingRows(goods, sent[0]) : sent).map((row) => {
    const product =
      goods.products.find(({ specValueIds }) => keyOf(specValueIds) === keyOf(valueIdsOf(row))) ??
      refuse(255, '货品不存在')
    const { productPrice, productStock, marketPrice } = { ...product, ...row }
    // `product.entered` brings the library link along, so the price floor holds here although the
    // link is not read from the row.
    const change = {
      productPrice: priceOf(world, { ...product.entered, productPrice }),
      productStock: stockOf(productStock),
      marketPrice: amount(marketPrice || 0, '市场价'),
    }
    return [product, change] as const
  })
  for (const [product, change] of changes) Object.assign(product, change)
  // For other goods `booking` is false, which `Object.assign` ignores.
  Object.assign(goods, booking)
}

type Seller = Pick<Call, 'world' | 'seller'>

export function freightOf(call: Seller, { freightId, freightFee }: GoodsRecord) {
  // Returns both fields, one of them undefined, so that changing from a fee to a template, or
  // back, clears the old choice. A fee of 0 is a valid choice, while an empty one leads on to the
  // template, which is looked up among the shop's own.
  if (freightFee || freightFee === 0) return { freightFee: amount(freightFee, '运费'), freightTemplateId: undefined }
  const { freightTemplateId } =
    shopRows(call, call.world.freightTemplates).find((row) => sameId(row.freightTemplateId, freightId)) ??
    refuse(255, '请选择运费模板')
  return { freightFee: undefined, freightTemplateId }
}

function categoryOf(world: World, sent: GoodsRecord) {
  // Drops empty levels, so the last id is the deepest category chosen. Its branch must have at
  // least three levels and match the submitted ids one by one.
  const ids = ([1, 2, 3, 4, 5, 6, 7] as const).map((level) => sent[`categoryId${level}`]).filter(Boolean)
  const branch = branchTo(sellerCategories(world), ids.at(-1))
  if (branch.length < 3) refuse(255, '请选择商品分类')
  if (branch.map(({ categoryId }) => categoryId).join() !== ids.join()) refuse(255, '商品分类有误，请重新选择')
  // Files the goods under the third level even when a deeper one was chosen.
  return branch[2]
}

/**
 * Makes a goods for `saveGoods` to fill. That reads `sales` and `products` before it replaces
 * them, so they have to exist, as 0 and an empty list.
 */
export const blankGoods = (world: World, storeId: number, isVirtualGoods: number): Goods => ({
  ...{ goodsId: world.newId(), storeId, isVirtualGoods, createTime: timeText(), state: STATE.stored },
  ...{ goodsName: '', goodsBrief: '', mainImage: '', brandName: '', goodsDetails: '' },
  ...{ categoryId: 0, sales: 0, defaultProductId: 0 },
  ...{ goodsPics: [], goodsParameterList: [], specs: [], products: [], periods: [] },
  ...{ serviceLabels: [], forbidProvinceInfoList: [] },
})

/** Saves a whole goods form. If it refuses the form, the goods stays as it was. */
export function saveGoods(call: Seller, goods: Goods, { specInfoList, productList, ...sent }: GoodsRecord) {
  const { world } = call
  const goodsName = sent.goodsName?.trim() || refuse(255, '请输入商品名称')
  const category = categoryOf(world, sent)
  if (!productList?.length) refuse(255, '请设置商品规格')
  const goodsPics = addresses(sent.imageList)
  if (!goodsPics.length) refuse(255, '请上传商品图片')
  // Is false for other kinds, which leaves their freight fields alone in the assignment below.
  const freight = goods.isVirtualGoods === 1 && freightOf(call, sent)
  withLibraryIds(world, goods)
  const specs = specsOf(specInfoList ?? [])
  const booking = goods.isVirtualGoods === 5 && bookingOf(productList[0])
  const products = productsOf(
    world,
    goods,
    specs,
    booking ? bookingRows(goods, productList[0]) : productList,
    goodsPics[0],
  )
  const parameters = { 产地: sent.originAreaInfo, 品类: category.categoryName, 期限: sent.goodsShelfLifeNew }
  // A submitted list of rules becomes JSON text and replaces `refundRule`; the list itself is then
  // cleared from `entered`, so the rules are stored once.
  const refundRule = sent.goodsRefundRuleDTOList?.length ? JSON.stringify(sent.goodsRefundRuleDTOList) : sent.refundRule

  // This is the first write of submitted values, so checks that can refuse the form belong above
  // it. `sales` exchanges its virtual part: 120 sales of which 20 are virtual become 150 when the
  // seller enters 50.
  Object.assign(goods, products, booking, freight, {
    entered: { ...sent, refundRule, goodsRefundRuleDTOList: undefined, imageList: pictureRows(goodsPics) },
    goodsName,
    goodsBrief: sent.goodsBrief ?? '',
    categoryId: category.categoryId,
    mainImage: goodsPics[0],
    goodsPics,
    specs,
    brandName: brands.find(({ brandId }) => sameId(brandId, sent.brandId))?.brandName ?? '',
    sales: goods.sales - Number(goods.entered?.virtualSales || 0) + Number(sent.virtualSales || 0),
    isRecommended: Number(sent.storeIsRecommend) === 1,
    serviceLabels: LABELS.filter(({ labelId }) =>
      sent.goodsLabelList?.some(({ goodsLabelId }) => sameId(goodsLabelId, labelId)),
    ),
    goodsParameterList: Object.entries(parameters).flatMap(([parameterName, parameterValue]) =>
      parameterValue ? [{ parameterName, parameterValue }] : [],
    ),
  } satisfies Partial<Goods>)

  for (const row of shopRows(call, world.storeCategories)) {
    // Takes the goods out of each of the shop's categories before adding it to the chosen ones.
    // This clears choices that were dropped and prevents double entries.
    row.goodsIds = row.goodsIds.filter((id) => id !== goods.goodsId)
    if (sent.storeInnerLabelList?.some(({ innerLabelId }) => sameId(innerLabelId, row.innerLabelId)))
      row.goodsIds.push(goods.goodsId)
  }
  // Without `sellNow` the goods is stored, whatever its state was. One that is already on sale
  // stays there without a new audit; the others have to pass `sendToAudit`.
  if (!sent.sellNow) goods.state = STATE.stored
  else if (goods.state !== STATE.onSale) sendToAudit(world, goods)
}
