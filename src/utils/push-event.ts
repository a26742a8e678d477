import { router, type Address } from '@/platform/page'
import { clientId, onPushMessage, speak, type PushMessage } from '@/platform/push'
import { storage } from '@/platform/storage'
import { loading } from '@/platform/ui'
import { useStore } from '@/store'
import { request } from './request'
import type { Id } from './types'

type MessageRecord = Record<string, Id | undefined>

export const SELLER = 3
export const MEMBER = 1

const SELLER_HOME = '/seller_pages/index/index'
const refund = ({ afsSn }: MessageRecord): Address => ({ path: '/seller_order/refundDetail', query: { afsSn } })
const goodsList = '/seller_goods/goodsList'

const targets: Record<string, Address | ((record: MessageRecord) => Address)> = {
  seller_refund_news: refund,
  seller_return_news: refund,
  seller_after_sale_news: refund,
  goods_violation_news: { path: goodsList, query: { index: 3 } },
  goods_audit_news: { path: goodsList, query: { index: 1 } },
  goods_news: goodsList,
  promotion_goods_aduit_reminder: goodsList,
  seller_order_news: ({ orderSn }) => ({ path: '/seller_order/detail', query: { orderSn } }),
  seller_promotion_news: '/seller_activity/index',
  seller_member_focus_news: SELLER_HOME,
  seller_index_news: SELLER_HOME,
  aptitude_news: SELLER_HOME,
  seller_system_news: '/seller_shops/info/index',
  bill_news: ({ billId, billSn }) => ({ path: '/seller_account/index/bill_detail', query: { id: billId, billSn } }),
  order_news: ({ orderSn }) => ({ path: '/expackage/order/detail', query: { orderSn } }),
  refund_news: { path: '/expackage/order/returnAndRefundList', query: { state: 0 } },
  return_news: { path: '/expackage/order/returnAndRefundList', query: { state: 1 } },
  balance_change: '/expackage/balance/list',
}

const register = (path: string, userId: Id | undefined, userType: number) =>
  clientId()
    .then((id) => request({ method: 'POST', url: path, data: { clientId: id, userId, userType } }))
    .catch(() => {})

/** Tells the backend where to push messages for a member or a shop. */
export const saveClient = (userId: Id | undefined, userType = SELLER) =>
  void register(
    userType === MEMBER ? 'v3/msg/front/AppClientLog/saveClient' : 'v3/msg/seller/mobile/client/saveClient',
    userId,
    userType,
  )

export const delClient = (userId: Id | undefined, userType = SELLER) =>
  void register('v3/msg/seller/mobile/client/delClient', userId, userType)

/** Opens the page that a message is about, in place of the current one, and marks the message read. */
export function msgEvent(
  record: MessageRecord,
  receiveIds: Id | undefined,
  _unused?: unknown,
  done: () => void = () => {},
) {
  const target = targets[record.type ?? ''] ?? '/seller_pages/index/msg_list'
  request({ method: 'POST', url: 'v3/msg/seller/mobile/msg/read', data: { receiveIds } }).then(
    (answer) => answer?.code === 200 && done(),
    () => {},
  )
  router.redirect(typeof target === 'function' ? target(record) : target)
}

let switchSide: () => Promise<void>

async function onSellerSide(act: () => void) {
  if (storage.get('isMemberType') === 'storeMember') return act()
  const done = loading('正在切换中')
  await switchSide().finally(done)
  act()
}

function onMemberSide(act: () => void) {
  if (storage.get('isMemberType') === 'storeMember') {
    saveClient(storage.get('USER_INFO')?.memberId, MEMBER)
    useStore().setUserType('member')
    router.relaunch('/pages/index/index')
  }
  act()
}

async function receive({ data }: { data: PushMessage }) {
  if (!storage.get('USER_ACCESS_TOKEN')) return console.log('登录已失效，不做任何处理')
  const { event, type, data: record = {} } = data.payload ?? {}
  console.log('push message:', type, record.type)
  if (event !== 'page') return
  const open = () => msgEvent(record, record.receiveId)
  if (type === 'sellerMsg' && record.type === 'seller_collection_voice') return speak(data.content ?? '')
  if (type === 'sellerMsg') return onSellerSide(open)
  if (type === 'memberMsg') return onMemberSide(open)
  if (type === 'chat_msg') {
    return onSellerSide(
      () => void router.redirect({ path: '/seller_im/chatDetail', query: { memberId: record.memberId } }),
    )
  }
}

/** `toSellerSide` throws when the member has no shop. A message that cannot be opened now is dropped. */
export function pushFn(toSellerSide: () => Promise<void>) {
  switchSide = toSellerSide
  onPushMessage((message) => void receive(message).catch(() => {}))
}
