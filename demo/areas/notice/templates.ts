/*
 * Holds the notice categories, the list of notices that a member can mute, and the test whether
 * one member has muted one template. Category codes are typed by the notice records, so a code
 * that those records don't know fails to compile. Mutes are kept in `world.mutedNotices` as pairs
 * of member and template code.
 */
import type { World } from '../../world'
import type { Notice } from './records'

type Type = Notice['tplTypeCode']

export const TYPES: { tplTypeCode: Type; msgName: string }[] = [
  { tplTypeCode: 'system_news', msgName: '系统消息' },
  { tplTypeCode: 'order_news', msgName: '订单消息' },
  { tplTypeCode: 'assets_news', msgName: '资产消息' },
  { tplTypeCode: 'appointment_news', msgName: '预约提醒' },
  { tplTypeCode: 'after_sale_news', msgName: '售后消息' },
]

/**
 * The typed parameter keeps `tplTypeCode` within the union; in a bare array of literals it would
 * widen to `string`.
 */
const template = (tplTypeCode: Type, tplCode: string, tplName: string) => ({ tplTypeCode, tplCode, tplName })

/** Notices that a member can switch off. A notice belongs to the template with the same `tplName`. */
export const TEMPLATES = [
  template('order_news', 'payment_success_reminder', '付款成功提醒'),
  template('order_news', 'goods_delivery_reminder', '商品出库提醒'),
  template('assets_news', 'balance_change_reminder', '余额变动提醒'),
  template('assets_news', 'integral_change_reminder', '积分变动提醒'),
  template('assets_news', 'coupon_expire_reminder', '墟券到期提醒'),
  template('after_sale_news', 'refund_reminder', '退款提醒'),
  template('after_sale_news', 'return_reminder', '退货提醒'),
  template('appointment_news', 'seckill_start_reminder', '秒杀开始提醒'),
  template('system_news', 'bind_store_reminder', '绑定网店通知'),
  template('system_news', 'video_audit_reminder', '作品审核通知'),
]

export const isMuted = (world: World, memberId: number, tplCode?: string) =>
  world.mutedNotices.some((one) => one.memberId === memberId && one.tplCode === tplCode)
