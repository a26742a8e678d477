/*
 * Serves a shop's switches for push and for each message template. `TEMPLATES` gives the groups
 * and names, while `world.shopSwitches` holds the values by shop. All calls go through
 * `switchesOf`, so the list shows what the last change stored.
 */
import type * as calls from '@/api/msg/seller/setting'
import { refuse, say, type Answers, type Call } from '../../../core'

const PUSH = 'app_push_setting'
const TEMPLATES: Record<calls.MessageGroup, Record<string, string>> = {
  shop: { store_audit: '网店信息审核通知', store_expire: '网店到期提醒', store_follow: '新增关注提醒' },
  order: { new_order: '新订单提醒', order_refund: '退款退货申请提醒', order_comment: '买家评价提醒' },
  goods: { goods_audit: '商品审核通知', goods_violation: '商品违规下架通知', goods_stock: '库存预警' },
  bill: { bill_made: '结算账单生成通知', bill_paid: '货款到账通知' },
  promotion: { promotion_open: '平台活动报名提醒', promotion_audit: '活动商品审核通知' },
}

type Caller = Pick<Call, 'world' | 'seller'>
/**
 * Creates the shop's record on first use, even for a read, with `store_follow` switched off.
 */
const switchesOf = ({ world, seller }: Caller) => (world.shopSwitches[seller().storeId] ??= { store_follow: 0 })
/**
 * A code without a stored value counts as on; a stored 0 stays 0 because `??` replaces only null
 * and undefined.
 */
const isReceive = (call: Caller, tplCode: string) => switchesOf(call)[tplCode] ?? 1

export default {
  'GET v3/msg/seller/mobile/msg/setting/getAppPushSetting': (call) => ({ isReceive: isReceive(call, PUSH) }),
  'GET v3/msg/seller/mobile/msg/setting/list': (call) =>
    Object.fromEntries(
      Object.entries(TEMPLATES).map(([group, names]) => [
        group,
        Object.entries(names).map(([tplCode, tplName]) => ({ tplCode, tplName, isReceive: isReceive(call, tplCode) })),
      ]),
    ),
  'POST v3/msg/seller/mobile/msg/setting/isReceive': (call) => {
    const { tplCode } = call.data
    // Keeps unknown codes out of the shop's record, which accepts any string as a key.
    if (![PUSH, ...Object.values(TEMPLATES).flatMap(Object.keys)].includes(tplCode)) refuse(255, '消息模板不存在')
    switchesOf(call)[tplCode] = call.data.isReceive === '1' ? 1 : 0
    return say('设置成功')
  },
} satisfies Answers<typeof calls>
