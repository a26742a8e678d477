/*
 * Wires the seller's goods into the demonstration: the library and shop goods that it starts with,
 * switchable states that change the running world, hooks that play the platform's part, and the
 * queries or stored data that pages open with. States and hooks alter the world's records in
 * place. Both hooks find their goods through `named`, then leave the new state and the message to
 * the seller to `audit` and `takeOffForViolation`.
 */
import { defineArea, type Opening } from '../../../area'
import { refuse, type Call } from '../../../core'
import type { World } from '../../../world'
import { goodsOf, storeOf } from '../../goods/find'
import { SHOP } from '../home/seed'
import { makePlatformGoods, makeShopGoods, thousandProducts } from './seed'
import { audit, takeOffForViolation } from './states'
import { goodsRecord } from './views'

/**
 * Both ids follow from positions in `OWN`, which counts up from 2101: the basket is its first
 * entry, the campsite its twelfth (2101 + 11). Moving entries there breaks these two.
 */
const BASKET = 2101
const CAMPSITE = 2112

/** Returns the goods that a hook names, or the newest one of the demonstration shop. */
const named = ({ world, data }: Call) =>
  (data.goodsId ? goodsOf(world, data.goodsId) : world.goods.filter(({ storeId }) => storeId === SHOP).at(-1)) ??
  refuse(255, '没有这个商品')

const ofType = (webStoreType: number) => (world: World) => void Object.assign(storeOf(world, SHOP)!, { webStoreType })
const seller = (query?: string): Opening => ({ side: 'seller', query })

/**
 * Puts the goods' current specifications and products under `specGroupList`, in the shape that
 * `goodsRecord` makes, and passes no query.
 */
const editorOf = (goodsId: number): Opening => ({
  side: 'seller',
  stored(world) {
    const { specInfoList, productList } = goodsRecord(world, goodsOf(world, goodsId)!)
    return { specGroupList: { specInfoList, productList } }
  },
})

export default defineArea({
  records: { specLibrary: () => [], platformGoods: makePlatformGoods },
  adds: { goods: makeShopGoods },
  settings: { goods_auto_audit: '1' },
  states: {
    'manual-goods-audit': {
      about: 'Published goods wait until /demo/goods-audit approves them',
      // `sendToAudit` reads this setting when a goods is submitted, so an approval timer that
      // already runs still goes off.
      run: ({ settings }) => void (settings.goods_auto_audit = '0'),
    },
    'thousand-products': {
      about: 'The demonstration shop’s basket has 1,000 products',
      // Replaces only `specs` and `products`; the goods keeps its id, name and pictures.
      run: (world) => void Object.assign(goodsOf(world, BASKET)!, thousandProducts(world, BASKET)),
    },
    'own-shop-type-2': {
      about:
        'The demonstration member’s shop is a village shop (乡村网店, type 2), which imports goods from another library',
      run: ofType(2),
    },
    'own-shop-type-3': {
      about: 'The demonstration member’s shop is a union shop (对口帮扶馆, type 3), which can only view goods',
      run: ofType(3),
    },
  },
  hooks: {
    'goods-audit': {
      about: 'The platform approves a goods. With a reason it refuses. Without a goodsId, the newest goods is meant',
      fields: { goodsId: '', reason: '', comment: '' },
      run(call) {
        const goods = named(call)
        // An empty reason, the default of this hook, counts as approval in `audit`.
        audit(call.world, goods, call.data.reason, call.data.comment)
        return goods
      },
    },
    'goods-violation': {
      about: 'The platform withdraws a goods from sale because it breaks the rules',
      fields: { goodsId: String(BASKET), reason: '图片与实物不符' },
      run: (call) => takeOffForViolation(call.world, named(call), call.data.reason || '违反平台规则'),
    },
  },
  openings: {
    '/seller_goods/goodsList': seller(),
    '/seller_goods/index/add': seller(),
    '/seller_goods/index/edit': seller(`goodsId=${BASKET}&goodsType=1`),
    '/seller_goods/index/show': seller(`goodsId=${BASKET}`),
    '/seller_goods/index/add_spec': editorOf(BASKET),
    '/seller_goods/index/add_offline_good_spec': editorOf(CAMPSITE),
    '/seller_goods/search': seller(),
    '/seller_goods/search_result': seller('goodsType=1'),
    '/seller_goods/product_search': seller(),
    '/seller_goods/detail': seller('platformGoodsId=3102'),
  },
})
