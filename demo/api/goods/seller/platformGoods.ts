/*
 * Lets a shop browse the platform's goods library and import goods from it. List and detail only
 * read the library. An import copies one library goods, keeps the chosen products, gives them new
 * ids and prices, and adds the result to world.goods under the shop's own storeId. Each imported
 * product remembers the library product it came from.
 */
import type * as calls from '@/api/goods/seller/platformGoods'
import type { Goods, Product } from '../../../areas/goods/records'
import { branchTo, sellerCategories } from '../../../areas/seller/goods/choices'
import { amount, blankGoods, freightOf, platformProductOf, stockOf } from '../../../areas/seller/goods/save'
import { sendToAudit, writingShop } from '../../../areas/seller/goods/states'
import { cents, ids, paged, refuse, sameId, say, type Answers, type Call } from '../../../core'

const libraryGoods = ({ world, data }: Call) =>
  world.platformGoods.find(({ goodsId }) => sameId(goodsId, data.platformGoodsId)) ?? refuse(255, '商品不存在')

const productRow = ({ productId, specValues, productPrice }: Product) => ({
  platformProductId: productId,
  specValues: specValues || '默认',
  productPrice,
})

export default {
  'GET v3/goods/seller/mobile/goods/platform/list': (call) => {
    const { world, data } = call
    call.seller()
    // Only a third-level category can match. If categoryId is given but leads to none, category is
    // undefined and the list is empty.
    const category = branchTo(sellerCategories(world), data.categoryId)[2]
    const found = world.platformGoods.filter(
      ({ belongStoreType, goodsName, categoryId }) =>
        sameId(belongStoreType, data.belongStoreType) &&
        goodsName.includes(data.goodsName ?? '') &&
        (!data.categoryId || categoryId === category?.categoryId),
    )
    return paged(
      call,
      found.map(({ goodsId, goodsName, mainImage, products }) => ({
        platformGoodsId: goodsId,
        goodsName,
        mainImage,
        goodsPrice: products[0].productPrice,
      })),
    )
  },
  'GET v3/goods/seller/mobile/goods/platform/detail': (call) => {
    const { goodsName, goodsPics, goodsDetails, products } = libraryGoods(call)
    const prices = products.map(({ productPrice }) => productPrice)
    // maxPrice is null when all products cost the same. Prices 10 and 15 give 10 and 15, while 10
    // and 10 give 10 and null.
    const [minPrice, most] = [Math.min(...prices), Math.max(...prices)]
    return {
      goodsName,
      goodsDetails,
      imageList: goodsPics,
      minPrice,
      maxPrice: most > minPrice ? most : null,
      productList: products.map(productRow),
    }
  },
  'POST v3/goods/seller/mobile/goods/platform/goodsImport': (call) => {
    const { world, data } = call
    const blank = blankGoods(world, writingShop(call).storeId, 1)
    // The blank goods supply the id, shop, time and starting state that later replace those of the
    // library goods.
    const { goodsId, storeId, createTime, state } = blank
    // The deep copy keeps the library apart from the import. The spreads below are shallow and
    // would otherwise share nested lists with it.
    const source = structuredClone(libraryGoods(call))
    const chosen = source.products.filter(({ productId }) =>
      ids(data.platformProductIds).some((id) => sameId(id, productId)),
    )
    if (!chosen.length) refuse(255, '请选择要导入的规格')
    // A feightType of '0' means a fixed fee typed by the seller; any other value means a freight
    // template id.
    const freight = freightOf(
      call,
      data.feightType === '0' ? { freightFee: amount(data.freightFee, '运费') } : { freightId: data.freightId },
    )
    // The price change is added in cents to avoid rounding errors. A price of 19.90 with a change
    // of 5 becomes (1990 + 500) / 100 = 24.90. An empty changeType leaves prices as they are.
    const rise = data.changeType ? cents(amount(data.changeValue, '价格变动')) : 0
    // The market price moves by the same amount as the selling price. The library's product id is
    // kept in entered, because productId gets a new value.
    const products = chosen.map((product) => ({
      ...product,
      productId: world.newId(),
      goodsId,
      productPrice: amount((cents(product.productPrice) + rise) / 100, '价格'),
      marketPrice: (cents(product.marketPrice) + rise) / 100,
      productStock: stockOf(data.productStock),
      entered: { platformProductId: product.productId },
    }))
    // Drops spec values that no chosen product uses, so the buyer is not offered a choice without
    // a product behind it.
    const specs = source.specs.map((spec) => ({
      ...spec,
      specValueList: spec.specValueList.filter(({ specValueId }) =>
        chosen.some(({ specValueIds }) => specValueIds.includes(specValueId)),
      ),
    }))
    // The order of the spreads matters: the fields after source must win, or the import would keep
    // the library's id, products and freight.
    const goods: Goods = {
      ...source,
      ...freight,
      goodsId,
      storeId,
      createTime,
      state,
      goodsType: 2,
      specs,
      products,
      defaultProductId: products[0].productId,
    }
    world.goods.push(goods)
    // The flag arrives as text. Without 'true' the goods keep the state of the blank record.
    if (data.importState === 'true') sendToAudit(world, goods)
    return say('导入成功')
  },
  'POST v3/goods/seller/mobile/goods/listPlatformProduct': ({ world, data }) =>
    ids(data.platformProductIds)
      .flatMap((id) => platformProductOf(world, id) ?? [])
      .map(productRow),
} satisfies Answers<typeof calls>
