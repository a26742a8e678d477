import type { GoodsRecord, GoodsSpec, SellerProduct } from '@/api/goods/seller/goodsRecord'
import { multiplyMoney, twoDecimals } from '@/utils/money'
import type { Amount, Id } from '@/utils/types'

/** A goods as the picker returns it. */
export interface PickedGoods {
  goodsId: Id
  productId: Id
  goodsName: string
  goodsImage: string
  goodsStock: Amount
  goodsPrice: Amount
  goodsSpecList: SellerProduct[]
}

interface PacketGoods extends PickedGoods {
  specGroups: GoodsSpec[]
  /** Id of the chosen value in each group. */
  chosen: string[]
  /** Position in `goodsSpecList`, or -1 if no product has the chosen values. */
  selectedSpecIndex: number
}

export const NO_GOODS: PacketGoods = {
  goodsId: '',
  productId: '',
  goodsName: '',
  goodsImage: '',
  goodsStock: 0,
  goodsPrice: '',
  goodsSpecList: [],
  specGroups: [],
  chosen: [],
  selectedSpecIndex: 0,
}

const idsOf = (values?: { specValueId: Id }[] | null) => (values ?? []).map(({ specValueId }) => String(specValueId))
const valuesAmong = (groups: GoodsSpec[], ids: string[]) =>
  groups.map((group) => idsOf(group.specValueList).find((id) => ids.includes(id)))
const placeOf = (products: SellerProduct[], id: Id) =>
  products.findIndex(({ productId }) => String(productId) === String(id))

/** Returns the value ids of the combination with this number. The values of the last group change fastest. */
function combination(groups: GoodsSpec[], number: number) {
  const ids: string[] = []
  for (const values of groups.map((group) => idsOf(group.specValueList)).reverse()) {
    ids.unshift(values[number % values.length])
    number = Math.floor(number / values.length)
  }
  return number === 0 ? ids.join() : undefined
}

/** Maps value ids to the product's position. Products without value ids follow the order of the combinations. */
function keyMap(groups: GoodsSpec[], products: SellerProduct[]) {
  const places = new Map<string, number>()
  products.forEach((product, at) => {
    const values = valuesAmong(groups, idsOf(product.specInfoList))
    if (values.every(Boolean)) places.set(values.join(), at)
  })
  if (places.size === products.length) return places
  products.forEach((_, at) => {
    const key = combination(groups, at)
    if (key && !places.has(key)) places.set(key, at)
  })
  return places
}

export const pickedGoods = (picked: PickedGoods): PacketGoods => ({
  ...NO_GOODS,
  ...picked,
  goodsPrice: twoDecimals(picked.goodsPrice),
  selectedSpecIndex: Math.max(0, placeOf(picked.goodsSpecList, picked.productId)),
})

/** Selects the product at this position. Ignores its sale prices, because the total uses the normal price. */
function atProduct(goods: PacketGoods, at: number): PacketGoods {
  const { productPrice: price, productStock } = goods.goodsSpecList[at] ?? {}
  const goodsStock = productStock ?? goods.goodsStock
  return {
    ...goods,
    selectedSpecIndex: at,
    goodsStock,
    goodsPrice: price == null ? goods.goodsPrice : twoDecimals(price),
  }
}

/** Adds the loaded details and selects the `wanted` values, or else those of `productId` if `keepsProduct` is set. */
export function withDetails(goods: PacketGoods, record: GoodsRecord, wanted = '', keepsProduct = false): PacketGoods {
  const products = record.productList ?? []
  const specGroups = record.specInfoList ?? []
  const places = keyMap(specGroups, products)
  const kept = keepsProduct && [...places].find(([, at]) => at === placeOf(products, goods.productId))?.[0]
  const chosen = valuesAmong(specGroups, (wanted || kept || '').split(',')).map(
    (id, at) => id ?? idsOf(specGroups[at].specValueList)[0],
  )
  const at = (specGroups.length && places.get(chosen.join())) || 0
  const [image] = record.imageList ?? []
  const goodsImage = image?.imageUrl || image?.image || goods.goodsImage
  const whole = { ...goods, goodsName: record.goodsName ?? '', goodsImage, goodsSpecList: products, specGroups, chosen }
  return atProduct(whole, at)
}

export function withValue(goods: PacketGoods, group: number, valueId: string) {
  const chosen = goods.chosen.map((id, at) => (at === group ? valueId : id))
  return atProduct({ ...goods, chosen }, keyMap(goods.specGroups, goods.goodsSpecList).get(chosen.join()) ?? -1)
}

export const productOf = (goods: PacketGoods): SellerProduct | undefined => goods.goodsSpecList[goods.selectedSpecIndex]

export function calcProductTotalAmount(goods: PacketGoods, quantity: string) {
  const unit = productOf(goods)?.productPrice ?? goods.goodsPrice
  return Number(unit) > 0 && Number(quantity) > 0 ? multiplyMoney(unit, Number(quantity)) : ''
}

export const getSpecGroupPrefix = (at: number) => `规格${'一二三四五六七八九十'[at] ?? at + 1}`
