import { refuse, type Call, type Fields } from '../../../core'
import type { World } from '../../../world'
import { goodsOf, productOf } from '../../goods/find'
import { defaultProduct, goodsIdsOf, takesPart } from '../../goods/goods'
import type { Goods, Product } from '../../goods/records'
import type { Activity } from '../../promotion/records'
import { shopRows } from '../../shop/own'
import { amountOf, must, wholeOf } from './plans'

/** Returns the shop's goods that can have activities: physical or virtual ones that are for sale. */
export const promotable = (call: Pick<Call, 'world' | 'seller'>) =>
  shopRows(call, call.world.goods).filter(({ state, isVirtualGoods }) => state === 3 && isVirtualGoods <= 2)

/** Returns the group price if the platform has fixed it, as it does for goods on consignment (代销). */
export const teamPriceOf = (goods: Goods, { teamProductPrice, productPrice }: Product) =>
  teamProductPrice ?? (goods.goodsType === 2 ? Number((productPrice * 0.9).toFixed(1)) : undefined)

export const goodsRow = (goods: Goods) => ({
  goodsId: goods.goodsId,
  goodsName: goods.goodsName,
  goodsImage: goods.mainImage,
  goodsPrice: defaultProduct(goods).productPrice,
  goodsStock: goods.products.reduce((sum, { productStock }) => sum + productStock, 0),
  goodsType: goods.goodsType ?? 1,
})

export const skuRow = (goods: Goods, product: Product) => ({
  productId: product.productId,
  specValues: product.specValues,
  productPrice: product.productPrice,
  teamProductPrice: teamPriceOf(goods, product),
})

/** Returns an activity's goods with the products that take part. `termsOf` adds fields such as the activity price. */
export const goodsListOf = <Terms>(world: World, activity: Activity, termsOf: (product: Product) => Terms) =>
  goodsIdsOf(activity).map((goodsId) => {
    const goods = goodsOf(world, goodsId)!
    const products = goods.products.filter((product) => takesPart(activity, product))
    return {
      ...goodsRow(goods),
      productList: products.map((product) => ({
        ...skuRow(goods, product),
        stock: product.productStock,
        ...termsOf(product),
      })),
    }
  })

/** Checks the products that a form sent. The returned `each` makes a record with one value per product. */
export function readSkus(call: Call, sent: Fields[] | undefined) {
  const own = promotable(call)
  const skus = (sent ?? []).map((entry) => {
    const found = productOf(call.world, entry.productId)
    return found && own.includes(found.goods) ? { ...found, entry } : refuse(255, '商品不存在或已下架')
  })
  must(skus.length, '请选择商品')
  const [goodsId, ...moreGoodsIds] = new Set(skus.map(({ goods }) => goods.goodsId))
  const each = <Value>(valueOf: (entry: Fields, product: Product, goods: Goods) => Value) =>
    Object.fromEntries(skus.map(({ entry, product, goods }) => [product.productId, valueOf(entry, product, goods)]))
  return {
    named: { goodsId, moreGoodsIds, saleNum: 0 },
    each,
    prices: (field: string, name: string) =>
      each((entry, { productPrice }) =>
        amountOf(entry[field], name) <= productPrice ? Number(entry[field]) : refuse(255, `${name}不能大于原价`),
      ),
    stocks: (field: string, name: string) =>
      each((entry, { productStock }) =>
        wholeOf(entry[field], 1, name) <= productStock ? Number(entry[field]) : refuse(255, `${name}不能大于商品库存`),
      ),
  }
}
