/*
 * Lets a shop list, shelve, recommend, delete, add and edit its goods. Single reads and the list
 * start from visibleGoods, bulk actions take their records from marked, and edits take theirs from
 * changeable. The records are changed in place, and their state decides which list group shows
 * them. Putting goods on the shelf does not set them on sale here: they are handed to sendToAudit.
 */
import type * as calls from '@/api/goods/seller/goods'
import type { Goods } from '../../../areas/goods/records'
import { blankGoods, editProducts, saveGoods } from '../../../areas/seller/goods/save'
import {
  changeable,
  GROUPS,
  marked,
  sendToAudit,
  STATE,
  visibleGoods,
  writingShop,
} from '../../../areas/seller/goods/states'
import { goodsRecord, listRow, productRows } from '../../../areas/seller/goods/views'
import { storeOf } from '../../../areas/goods/find'
import { deliveryWays } from '../../../areas/goods/goods'
import { goodsIdsUnder } from '../../../areas/shop/categories'
import { paged, refuse, sameId, say, type Answers, type Call, type Routes } from '../../../core'
import { untyped as uploads } from '../../oss/common'

/**
 * Searches the visible goods and not world.goods, so goods outside that list get the same refusal
 * as an unknown id.
 */
const seen = (call: Call) =>
  visibleGoods(call).find(({ goodsId }) => sameId(goodsId, call.data.goodsId)) ?? refuse(255, '商品不存在')

/**
 * Each filter is skipped while its field is empty. A state with no entry in GROUPS matches
 * nothing, and goods without a goodsType count as type 1. The times are compared as text, both
 * ends included, so startTime and endTime must use the format of createTime; endTime is read only
 * when startTime is set.
 */
function isWanted({ world, data, seller }: Call, goods: Goods) {
  const words = [goods.goodsName, ...goods.products.map(({ productId }) => `QY${productId}`)]
  // For store type 3 the goodsName filter also finds goods by the name of their store. The
  // assertion relies on every listed goods having a store record.
  if (seller().webStoreType === 3) words.push(storeOf(world, goods.storeId)!.storeName)
  return (
    (!data.state || GROUPS[data.state]?.states.includes(goods.state)) &&
    (!data.goodsName || words.some((text) => text.includes(data.goodsName))) &&
    (!data.StoreCategoryId || goodsIdsUnder(world, data.StoreCategoryId).includes(goods.goodsId)) &&
    (!data.goodsType || sameId(goods.goodsType ?? 1, data.goodsType)) &&
    (!data.isVirtualGoods || sameId(goods.isVirtualGoods, data.isVirtualGoods)) &&
    (!data.deliveryType || deliveryWays(goods).includes(data.deliveryType)) &&
    (!data.startTime || (data.startTime <= goods.createTime && goods.createTime <= data.endTime))
  )
}

export default {
  'GET v3/goods/seller/mobile/goods/list': (call) => {
    const found = visibleGoods(call).filter((goods) => isWanted(call, goods))
    found.sort((a, b) => b.createTime.localeCompare(a.createTime))
    const rows = found.map((goods) => listRow(call.world, goods))
    // A request without a current page gets one page of up to 10,000 rows. The filters have
    // already run on the original data, so replacing it here does not affect them.
    return paged({ ...call, data: call.data.current ? call.data : { pageSize: 10_000 } }, rows)
  },
  'POST v3/goods/seller/mobile/goods/lockup': (call) => {
    const all = marked(call)
    // The whole selection is checked before the first change, so one goods in another state
    // refuses the request and leaves the rest as they were.
    if (all.some(({ state }) => state !== STATE.onSale)) refuse(255, '只有出售中的商品可以下架')
    for (const goods of all) goods.state = STATE.takenOff
    return say('下架成功')
  },
  'POST v3/goods/seller/mobile/goods/upperShelf': (call) => {
    const all = marked(call)
    if (all.some(({ state }) => !GROUPS[4].states.includes(state))) refuse(255, '只有仓库中的商品可以上架')
    for (const goods of all) sendToAudit(call.world, goods)
    return say('已提交上架，请等待审核')
  },
  'POST v3/goods/seller/mobile/goods/isRecommend': (call) => {
    const isRecommended = call.data.isRecommend === '1'
    for (const goods of marked(call)) goods.isRecommended = isRecommended
    return say(isRecommended ? '设置推荐成功' : '取消推荐成功')
  },
  'POST v3/goods/seller/mobile/goods/deleteGoods': (call) => {
    for (const goods of marked(call)) goods.state = STATE.deleted
    return say('删除成功')
  },
  'GET v3/goods/seller/mobile/goods/listProduct': (call) => productRows(call.world, seen(call)),
  'POST v3/goods/seller/mobile/goods/editProduct': (call) => {
    editProducts(call.world, changeable(call, call.data.goodsId), call.data.productList)
    return say('修改成功')
  },
  'GET v3/goods/seller/mobile/goods/getGoodsInfo': (call) => goodsRecord(call.world, seen(call)),
  'POST v3/goods/seller/mobile/goods/add': (call) => {
    const kind = Number(call.data.isVirtualGoods)
    if (![1, 2, 3, 4, 5].includes(kind)) refuse(255, '请选择商品类型')
    const goods = blankGoods(call.world, writingShop(call).storeId, kind)
    // The new goods join world.goods after saveGoods has returned, so a refusal while saving
    // leaves no half-filled record in the list.
    saveGoods(call, goods, call.data)
    call.world.goods.push(goods)
    return say(call.data.sellNow ? '发布成功，请等待审核' : '已放入仓库')
  },
  'POST v3/goods/seller/mobile/goods/edit': (call) => {
    saveGoods(call, changeable(call, call.data.goodsId), call.data)
    return say('编辑成功')
  },
} satisfies Answers<typeof calls>

export const untyped = {
  'POST v3/goods/seller/mobile/picture/upload': (call) => {
    // The result is not used. The call comes first so that a refusal from it stops the upload.
    writingShop(call)
    return uploads['POST v3/oss/common/upload'](call)
  },
} satisfies Routes
