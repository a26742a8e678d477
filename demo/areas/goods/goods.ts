import type { GoodsRefundRule } from '@/api/goods/seller/goodsRecord'
import { cents, escaped, sameId, timeOf, timeText } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import type { Category } from '../catalogue/records'
import { bestCoupon } from '../coupon/coupons'
import type { Activity, Plan } from '../promotion/records'
import { forbiddenPlaces, freightCents } from '../seller/logistics/freight'
import { storeOf } from './find'
import type { Goods, Product } from './records'

/** Activity types that apply to goods by themselves. The types 106 and 602 need a link with their `promotionId`. */
const SHOWN = [102, 103, 104, 105]

type Timed = Pick<Plan, 'startTime' | 'endTime' | 'mark'>

/** Whether an activity is over for buyers. Those with a `mark`, such as drafts, count as over. */
export const isOver = ({ endTime, mark }: Omit<Timed, 'startTime'>) => !!mark || endTime <= timeText()
export const isRunning = (plan: Timed) => !isOver(plan) && plan.startTime <= timeText()

export const goodsIdsOf = (activity: Activity) => [...new Set([activity.goodsId, ...(activity.moreGoodsIds ?? [])])]

/** Whether an activity includes a product. A cashback queue (602) has whole goods, others have prices by product. */
export const takesPart = (activity: Activity, { goodsId, productId }: Product) =>
  activity.promotionType === 602 ? goodsIdsOf(activity).includes(goodsId) : productId in activity.prices

/** Returns the current or next activity of the goods, or of one of their products. */
export const activityOf = (world: World, goodsId: number, product?: Product): Activity | undefined =>
  world.activities
    .filter((one) => (product ? takesPart(one, product) : goodsIdsOf(one).includes(goodsId)))
    .filter((one) => SHOWN.includes(one.promotionType) && !isOver(one))
    .sort((a, b) => a.startTime.localeCompare(b.startTime))[0]

/** Returns the seconds until a time, at least 0. */
export const secondsUntil = (time: string) => Math.max(0, Math.round((timeOf(time) - Date.now()) / 1000))

export const defaultProduct = (goods: Goods) => goods.products.find((one) => one.productId === goods.defaultProductId)!

/** Returns the current price of a product. A running seckill (104) or special price (106) lowers it. */
export function priceNow(world: World, product: Product, promotionId?: number) {
  const activity = promotionId
    ? world.activities.find((one) => one.promotionId === promotionId)
    : activityOf(world, product.goodsId, product)
  const lowers = activity && [104, 106].includes(activity.promotionType) && isRunning(activity)
  return (lowers && activity.prices[product.productId]) || product.productPrice
}

/** Returns goods as a card for lists. `finalPrice` is the price after the best coupon that the viewer can use. */
export function goodsCard(world: World, goods: Goods, member?: Member) {
  const product = defaultProduct(goods)
  const store = storeOf(world, goods.storeId)!
  const activity = activityOf(world, goods.goodsId, product)
  const rank = ranksOf(world, goods.goodsId)[0]
  const final = bestCoupon(world, goods, priceNow(world, product), member)
  return {
    goodsId: goods.goodsId,
    productId: product.productId,
    defaultProductId: product.productId,
    goodsName: goods.goodsName,
    goodsBrief: goods.goodsBrief,
    mainImage: goods.mainImage,
    goodsImage: goods.mainImage,
    goodsPrice: priceNow(world, product),
    marketPrice: product.marketPrice,
    actualSales: goods.sales,
    saleNum: goods.sales,
    storeId: store.storeId,
    storeName: store.storeName,
    isOwnShop: store.isOwnStore,
    isVirtualGoods: goods.isVirtualGoods,
    state: goods.state,
    promotionId: activity?.promotionId ?? '',
    promotionType: activity?.promotionType ?? 0,
    activityList:
      activity && isRunning(activity)
        ? [
            {
              promotionType: activity.promotionType,
              promotionName: activity.promotionName,
              name: activity.promotionName,
              color: ['#e8590c', '#da1212'],
            },
          ]
        : [],
    goodsCouponVO: { finalPrice: final },
    goodsRank: rank ? `${rank.rankName}第${rank.goodsRank}名` : '',
    rankId: rank?.rankId ?? 0,
  }
}

/** Returns the goods that lists can show. */
export const onSale = (world: World) => world.goods.filter((goods) => goods.state === 3)

/** Returns the ids of a category and of all categories below it. */
export function categoryIdsBelow(categories: Category[], id: number): number[] {
  return [
    id,
    ...categories.filter((row) => row.parentId === id).flatMap((row) => categoryIdsBelow(categories, row.categoryId)),
  ]
}

const KINDS = ['热销榜', '好评榜', '回购榜']

/** Returns three top tens for each first-level category: by sales, by reviews, and by both. */
export function rankings(world: World) {
  const firsts = world.categories.filter((row) => row.grade === 1)
  const score = new Map<number, number>()
  for (const { goodsId, score: stars } of world.reviews) score.set(goodsId, (score.get(goodsId) ?? 0) + stars - 3)
  const stars = (one: Goods) => score.get(one.goodsId) ?? 0
  return firsts
    .flatMap((first) => {
      const within = categoryIdsBelow(world.categories, first.categoryId)
      const goods = onSale(world).filter((one) => within.includes(one.categoryId) && one.isVirtualGoods === 1)
      const merits = [(one: Goods) => one.sales, stars, (one: Goods) => one.sales * stars(one)]
      return KINDS.map((typeName, kind) => ({
        rankId: first.categoryId * 10 + kind + 1,
        categoryId: first.categoryId,
        typeId: kind + 1,
        typeName,
        rankName: `${first.categoryName}${typeName}`,
        goods: [...goods].sort((a, b) => merits[kind](b) - merits[kind](a)).slice(0, 10),
      }))
    })
    .filter((rank) => rank.goods.length >= 3)
}

// Caches each world's ranking places, because every card needs them. Later sales do not change them.
const places = new WeakMap<
  World,
  Map<number, { rankId: number; typeName: string; rankName: string; goodsRank: number }[]>
>()

export function ranksOf(world: World, goodsId: number) {
  let all = places.get(world)
  if (!all) {
    places.set(world, (all = new Map()))
    for (const { rankId, typeName, rankName, goods } of rankings(world)) {
      goods.slice(0, 5).forEach((one, at) => {
        all!.set(one.goodsId, [...(all!.get(one.goodsId) ?? []), { rankId, typeName, rankName, goodsRank: at + 1 }])
      })
    }
  }
  return all.get(goodsId) ?? []
}

/** Returns a product for the goods page. `opened` is the `promotionId` in the link of the page. */
export function productRecord(world: World, goods: Goods, product: Product, opened?: unknown) {
  const special = world.activities.find(
    (one) => one.promotionType === 106 && sameId(one.promotionId, opened) && takesPart(one, product) && isRunning(one),
  )
  const activity = special ?? activityOf(world, goods.goodsId, product)
  const ofValue = goods.specs
    .flatMap((spec) => spec.specValueList)
    .find((value) => value.pictures && product.specValueIds.includes(value.specValueId))?.pictures
  const pictures = ofValue ?? [
    product.productImage,
    ...goods.goodsPics.filter((picture) => picture !== product.productImage),
  ]
  return {
    productId: product.productId,
    goodsId: goods.goodsId,
    productPrice: product.productPrice,
    marketPrice: product.marketPrice,
    productStock: product.productStock,
    promotionId: activity?.promotionId ?? '',
    promotionType: activity?.promotionType ?? '',
    goodsPics: pictures,
    getSpecValues: product.specValues,
    getSpecValueIds: product.specValueIds.join(','),
  }
}

/** Returns the specifications with a `checkState` for each value: 1 chosen, 2 available, 3 out of stock. */
export const specsFor = (goods: Goods, chosen: Product) =>
  goods.specs.map(({ specId, specName, specValueList }, at) => ({
    specId,
    specName,
    specValueList: specValueList.map((value) => {
      const ids = chosen.specValueIds.map((id, n) => (n === at ? value.specValueId : id)).join()
      const stock = goods.products.find((one) => one.specValueIds.join() === ids)?.productStock
      const checkState = chosen.specValueIds[at] === value.specValueId ? '1' : stock ? '2' : '3'
      return { ...value, image: value.image ?? '', checkState }
    }),
  }))

/** Returns the days on which a room can be booked, and the requested stay or the first possible one. */
export function periodsOf(goods: Goods, product: Product, { useDateStart, useDateEnd }: Record<string, string> = {}) {
  if (!goods.periods.length) return {}
  const more = product.productPrice - goods.products[0].productPrice
  const days = goods.periods
    .filter((day) => day.stock > 0)
    .map((day) => ({ useDate: day.date, periodPrice: day.price + more }))
  const preset = days.length
    ? { useDateStart: useDateStart ?? days[0].useDate, useDateEnd: useDateEnd ?? (days[1] ?? days[0]).useDate }
    : null
  return { productPeriodList: days, defaultProductPeriod: preset }
}

/** Returns the price of a stay in cents. The day of departure costs nothing. */
export function stayPrice(goods: Goods, product: Product, from: string, to: string) {
  const nights = periodsOf(goods, product).productPeriodList?.filter(
    ({ useDate }) => from <= useDate && (useDate < to || from === to),
  )
  return (nights ?? []).reduce((sum, night) => sum + cents(night.periodPrice), 0)
}

/** Returns the freight for one piece to a city, in yuan. */
export const freightTo = (world: World, goods: Goods, cityCode = '') =>
  freightCents(world, [{ goods, product: defaultProduct(goods), number: 1 }], cityCode) / 100

/** Returns the possible delivery types: "1" sent, "2" picked up. */
export const deliveryWays = ({ entered, isVirtualGoods }: Goods) =>
  isVirtualGoods === 1 ? (entered?.deliveryType || '1,2').split(',') : ['2']

const USUAL_RESERVES: Record<number, [name: string, type: number][]> = {
  2: [['充值手机号', 1]],
  5: [
    ['联系人', 4],
    ['联系电话', 1],
  ],
}

/** Returns the fields that the buyer must fill in with the order, such as a phone number. */
export function reserveInfoOf({ entered, isVirtualGoods }: Goods) {
  const usual = USUAL_RESERVES[isVirtualGoods]
  if (!usual) return []
  return (
    entered?.reserveInfoList ?? usual.map(([reserveName, reserveType]) => ({ reserveName, reserveType, isRequired: 1 }))
  )
}

export function refundRuleText(goods?: Goods) {
  if (!goods?.entered) return '使用日前一天18点前可全额退款，之后不可退。'
  if (Number(goods.entered.afterSaleService) !== 1) return '不支持退款。'
  const two = (part: unknown) => String(part).padStart(2, '0')
  const rules: GoodsRefundRule[] = JSON.parse(goods.entered.refundRule || '[]')
  const texts = rules.map(
    ({ startHour, startMin, beforeHour, penaltyPercent }) =>
      `在预订日期的当天${two(startHour)}:${two(startMin)}的${beforeHour}小时前取消，收取${Math.round(Number(penaltyPercent) * 100)}%房费。`,
  )
  return texts.join('') || '支持退款。'
}

export const pageOf = ({ productId, goodsId }: Product) =>
  `/standard/product/detail?productId=${productId}&goodsId=${goodsId}`

export function goodsDetail(
  world: World,
  goods: Goods,
  product: Product,
  member?: Member,
  { unionStoreId, promotionId }: { unionStoreId?: unknown; promotionId?: unknown } = {},
) {
  const store = storeOf(world, goods.storeId)!
  const union = unionStoreId ? storeOf(world, unionStoreId) : undefined
  return {
    goodsId: goods.goodsId,
    goodsName: goods.goodsName,
    goodsBrief: goods.goodsBrief,
    state: goods.state,
    sales: goods.sales,
    followGoods: member?.followGoodsIds.includes(goods.goodsId) ?? false,
    shareLink: pageOf(product),
    shareImage: goods.mainImage,
    goodsVideo: goods.goodsVideo ?? '',
    brandName: goods.brandName,
    goodsParameterList: goods.goodsParameterList,
    topTemplateContent: '',
    goodsDetails: escaped(goods.goodsDetails),
    bottomTemplateContent: '',
    detailsType: goods.entered?.detailsType ?? 1,
    detailsImgs: goods.entered?.detailsImgs ?? '',
    isVirtualGoods: goods.isVirtualGoods,
    displaySlogan: goods.isVirtualGoods === 3 ? (goods.entered?.displaySlogan ?? '此商品仅作展示，欢迎到店看样。') : '',
    serviceLabels: goods.serviceLabels,
    forbidCityName: forbiddenPlaces(world, goods)
      .map((place) => place.provinceName)
      .join('、'),
    forbidProvinceInfoList: forbiddenPlaces(world, goods),
    areaInfo: goods.entered?.areaInfo ?? store.areaInfo,
    address: goods.entered?.address ?? store.address,
    ...periodsOf(goods, product),
    storeInf: {
      storeId: store.storeId,
      storeName: store.storeName,
      storeLogo: store.storeLogo,
      isOwnStore: store.isOwnStore,
      followNumber: store.followNumber,
      descriptionScore: store.descriptionScore,
      serviceScore: store.serviceScore,
      deliverScore: store.deliverScore,
    },
    unionStoreInf: union
      ? { storeId: union.storeId, storeName: union.storeName, storeLogo: union.storeLogo }
      : { storeId: 0 },
    deliverInfo: goods.isVirtualGoods === 1 ? { expressFee: freightTo(world, goods) } : null,
    defaultProduct: productRecord(world, goods, product, promotionId),
    specs: specsFor(goods, product),
  }
}

/** Whether goods match a search: each word must occur in their name, brief, shop or category. */
export function matches(world: World, goods: Goods, keyword: string) {
  const category = world.categories.find((row) => row.categoryId === goods.categoryId)!
  const text = [
    goods.goodsName,
    goods.goodsBrief,
    category.categoryName,
    storeOf(world, goods.storeId)!.storeName,
  ].join(' ')
  return keyword
    .trim()
    .split(/\s+/)
    .every((word) => text.includes(word))
}
