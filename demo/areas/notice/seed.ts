/*
 * Makes the notices that the `OWNER` member starts with, one per table row, dated by their age in
 * hours. The rows must run from newest to oldest, because they are not sorted and `world.notices`
 * is kept newest first.
 */
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { LONG_SHIPPED } from '../points/seed'
import type { Link, Notice } from './records'

const READ_AFTER_HOURS = 72

/** A string as `link` is stored unchanged: the last row has broken JSON on purpose. */
type Row = [hoursAgo: number, type: Notice['tplTypeCode'], title: string, text: string, link: Link | string]

export function makeNotices({ goods: [goods] }: World): Notice[] {
  // The goods must be in the world before this runs: the first one fills the flash-sale notice,
  // and an empty list would throw here.
  const { goodsId, defaultProductId: productId, goodsName } = goods
  // prettier-ignore
  const rows: Row[] = [
    // This text contains "\n" as two characters, on purpose: the app must remove them.
    [2, 'system_news', '赶集日预告', '本周六是古市镇赶集日，三十多家网店同步上新。\\n欢迎来逛！', { type: 'platform_news' }],
    [3, 'assets_news', '墟券到期提醒', '您有一张墟券即将到期，记得在到期前使用。', { type: 'coupon_news' }],
    [5, 'appointment_news', '秒杀开始提醒', `您预约的“${goodsName}”即将开抢。`, { type: 'appointment_news', productId, goodsId }],
    [9, 'after_sale_news', '退款提醒', '您的退款申请有了新进展，请查看。', { type: 'refund_news' }],
    [26, 'assets_news', '积分变动提醒', '签到获得的积分已到账。', { type: 'integral_change' }],
    [30, 'system_news', '绑定网店通知', '您已绑定网店，店里上新时会第一时间告诉您。', { type: 'bind_store' }],
    [80, 'after_sale_news', '退货提醒', '网店已同意退货，请尽快寄回商品。', { type: 'return_news' }],
    [96, 'assets_news', '余额变动提醒', '您的账户余额有变动，请查看明细。', { type: 'balance_change' }],
    [120, 'system_news', '作品审核通知', '您的作品《晒秋》已通过审核。', { type: 'video_audit' }],
    [200, 'order_news', '商品出库提醒', '您用积分兑换的商品已发货，请留意查收。', { type: 'order_new', orderType: 'integral_order', orderSn: LONG_SHIPPED }],
    [260, 'system_news', '系统维护通知', '平台将于周三凌晨维护。\n期间下单可能稍有延迟，敬请谅解。', '{"type":'],
  ]
  // Notices older than 72 hours count as read, so the first six (2 to 30 hours) are unread and the
  // last five (80 to 260 hours) are read. A string link skips `JSON.stringify`, which would
  // otherwise turn the broken text into valid JSON.
  return rows.map(([hoursAgo, tplTypeCode, tplName, msgContent, link], at) => ({
    receiveId: 701 + at,
    memberId: OWNER,
    tplTypeCode,
    tplName,
    msgContent,
    msgSendTime: timeText(Date.now() - hoursAgo * HOUR),
    msgState: hoursAgo > READ_AFTER_HOURS ? 1 : 0,
    msgLinkInfo: typeof link === 'string' ? link : JSON.stringify(link),
  }))
}
