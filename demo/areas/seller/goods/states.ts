/*
 * Moves goods between their states and decides which of them a seller may see or change. A
 * submitted goods waits in `sendToAudit` until `audit` puts it on sale or refuses it, and
 * `takeOffForViolation` withdraws it; the last two also tell the seller. `changeable` guards a
 * seller's changes by shop type, ownership and running activities.
 */
import { ids, refuse, type Call } from '../../../core'
import type { World } from '../../../world'
import { goodsIdsOf, isOver } from '../../goods/goods'
import type { Goods } from '../../goods/records'
import { shopRow, shopRows } from '../../shop/own'
import { tellSeller } from '../messages/tell'

export const STATE = { onSale: 3, refused: 4, violation: 6, deleted: 7, stored: 11, takenOff: 12, waiting: 20 }

/** Filters of the goods list, with the goods states and the name of each. */
export const GROUPS: Record<string, { states: number[]; name: string }> = {
  3: { states: [3], name: '在售' },
  2: { states: [20, 21, 4], name: '待审核' },
  4: { states: [11, 12, 15], name: '仓库中' },
  6: { states: [6], name: '违规下架' },
}

const AUDIT_MS = 5000

type Seller = Pick<Call, 'world' | 'seller'>

/** Returns the shop's goods without deleted ones. Those stay in the world for the orders that contain them. */
export const shopGoods = (call: Seller) =>
  shopRows(call, call.world.goods).filter(({ state }) => state !== STATE.deleted)

/** Returns the goods that a seller may see. A union shop (对口帮扶馆) also sees goods that other shops sell. */
export const visibleGoods = (call: Seller) =>
  call.seller().webStoreType === 3
    ? call.world.goods.filter(
        ({ state, storeId }) =>
          state === STATE.onSale || (storeId === call.seller().storeId && state !== STATE.deleted),
      )
    : shopGoods(call)

/**
 * One activity that is not over is enough to lock the goods.
 */
export const isLocked = ({ activities }: World, { goodsId }: Goods) =>
  activities.some((activity) => goodsIdsOf(activity).includes(goodsId) && !isOver(activity))

export function writingShop(call: Seller) {
  const store = call.seller()
  return store.webStoreType === 3 ? refuse(255, '联盟网店只能查看商品') : store
}

export function changeable(call: Seller, goodsId: unknown) {
  writingShop(call)
  const goods = shopRow(call, shopGoods(call), 'goodsId', goodsId)
  if (isLocked(call.world, goods)) refuse(255, `“${goods.goodsName}”参加活动期间不能进行操作`)
  return goods
}

/**
 * Checks each id before it returns the list, so a locked goods stops the batch before the caller
 * has changed any.
 */
export function marked(call: Seller & { data: { goodsIds: string } }) {
  const all = ids(call.data.goodsIds).map((id) => changeable(call, id))
  return all.length ? all : refuse(255, '请选择要操作的商品')
}

export function audit(world: World, goods: Goods, reason?: string, comment = '') {
  // A goods that already has its verdict is in state 3 or 4 and is refused here, so a second
  // verdict can't replace the first.
  if (![20, 21].includes(goods.state)) refuse(255, '这个商品不在审核中')
  // Approval also overwrites the reason and comment of an earlier refusal.
  Object.assign(goods, { state: reason ? STATE.refused : STATE.onSale, auditReason: reason, auditComment: comment })
  const outcome = reason ? `未通过审核：${reason}` : '已通过审核'
  tellSeller(world, goods.storeId, `您的商品“${goods.goodsName}”${outcome}。`, { type: 'goods_audit_news' })
}

export function sendToAudit(world: World, goods: Goods) {
  goods.state = STATE.waiting
  if (world.settings.goods_auto_audit !== '1') return
  // Checks the state again after five seconds, since the goods may have been judged or withdrawn
  // meanwhile and `audit` would then refuse inside the timer. `unref` lets the process end without
  // waiting for it.
  setTimeout(() => goods.state === STATE.waiting && audit(world, goods), AUDIT_MS).unref()
}

/**
 * Works from whatever state the goods is in, unlike `audit`.
 */
export function takeOffForViolation(world: World, goods: Goods, offlineReason: string) {
  Object.assign(goods, { state: STATE.violation, offlineReason })
  tellSeller(world, goods.storeId, `您的商品“${goods.goodsName}”已被违规下架：${offlineReason}。`, {
    type: 'goods_violation_news',
  })
}
