import type { StoreDetail } from '@/api/seller/front/store'
import type { BoundStore } from '@/api/video/front/store'
import type { Address } from '@/platform/page'
import type { Id } from '@/utils/types'

export interface BindMode {
  button: string
  does: 'apply' | 'unbind' | 'cancel' | 'again'
  /** Notice on the page. Only the modes that need an SMS code have one. */
  tip?: string
}

/** Modes of the binding page by its query's `type`. With any other `type` the page has no button. */
export const BIND_MODES: Record<string, BindMode | undefined> = {
  bind: {
    button: '一键申请',
    does: 'apply',
    tip: '温馨提示：当前页面是绑定网店并审核通过后将可以选择网店的商品进行发布短视频以及图文，请谨慎操作！',
  },
  success: {
    button: '一键解绑',
    does: 'unbind',
    tip: '温馨提示：解除网店绑定后将无法在选择网店的商品进行发布 短视频以及图文，请谨慎操作！',
  },
  waiting: { button: '取消申请', does: 'cancel' },
  fail: { button: '重新申请', does: 'again' },
  cancel: { button: '重新申请', does: 'again' },
}

export const STATE = { applied: 1, refused: 2, bound: 3, unbound: 4, withdrawn: 5 }

/** For each binding state: its name, the action in the list of bindings, and the page mode that the action opens. */
const STATES: Record<string, { text: string; action?: string; type?: string } | undefined> = {
  1: { text: '申请中', action: '取消申请', type: 'waiting' },
  2: { text: '拒绝', action: '重新申请', type: 'fail' },
  3: { text: '已绑定', action: '解绑', type: 'success' },
  4: { text: '已解绑' },
  5: { text: '已撤消' },
}

export const bindState = (state?: Id | null) => STATES[String(state)] ?? { text: '绑定网店' }

export const BINDINGS = '/standard/store/bindStoreList'
export const FROM_SHOP = 1
const FROM_LIST = 2

export const bindPage = (storeId: Id, storeName: string, type: string, fromPage?: number): Address => ({
  path: '/standard/store/bindStore',
  query: { storeId, type, storeName: encodeURIComponent(storeName), fromPage },
})

export const pageOfBinding = (row: BoundStore) =>
  bindPage(row.storeId, row.storeName, bindState(row.bindState).type ?? '', FROM_LIST)

/** Returns the binding button for the top of a shop's home. */
export function bindButton(vid: Id, shop?: StoreDetail): { text: string; to: Address } {
  const state = Number(shop?.videoBindState)
  if (state === STATE.bound) return { text: '已绑定', to: BINDINGS }
  const type = state === STATE.withdrawn ? 'cancel' : (bindState(state).type ?? 'bind')
  return {
    text: state === STATE.applied ? '申请中' : '绑定网店',
    to: bindPage(vid, shop?.storeName ?? '', type, FROM_SHOP),
  }
}
