/*
 * Combines a shop's roll of unit members with mall accounts and their orders for display. Only the
 * mobile number links the two, and it is looked up anew on each call, so a changed number changes
 * the match. Sums stay in cents until they are written as yuan.
 */
import type { UnitMemberDetail } from '@/api/member/seller/bindMember'
import { yuan } from '../../../core'
import type { World } from '../../../world'
import type { UnitMember } from '../../shop/records'
import { refundedCents, sumOf } from './amounts'

/** Returns a unit member (单位会员) with the account and paid orders of the member who has the same mobile. */
export function unitMemberView(world: World, unit: UnitMember): UnitMemberDetail {
  const member = world.members.find(({ memberMobile }) => memberMobile === unit.mobile)
  // Without an account, `memberId` is compared with undefined, so no order matches and the totals
  // are zero.
  const orders = world.orders.filter(({ memberId, orderState }) => memberId === member?.memberId && orderState >= 20)
  const total = sumOf(orders, (order) => order.actualPayment)
  // `unitPrice` skips the division when there are no orders, as 0 / 0 would give NaN.
  return {
    ...unit,
    registerStateDes: member ? '已注册' : '未注册',
    memberAvatar: member?.memberAvatar,
    memberName: member?.memberName,
    memberNickName: member?.memberNickName,
    memberBirthday: member?.memberBirthday,
    memberEmail: member?.memberEmail,
    gender: member && ['保密', '男', '女'][member.gender],
    lastOrderTime: orders
      .map(({ createTime }) => createTime)
      .sort()
      .at(-1),
    unitPrice: yuan(orders.length && total / orders.length),
    totalPrice: yuan(total),
    totalOrderNum: orders.length,
    totalReturnPrice: yuan(orders.reduce((all, order) => all + refundedCents(world, order), 0)),
  }
}

/** Returns a shop's unit members, newest first. */
export const rollOf = (world: World, storeId: number) =>
  world.unitMembers
    .filter((unit) => unit.storeId === storeId)
    .sort((a, b) => b.createTime.localeCompare(a.createTime))
    .map((unit) => unitMemberView(world, unit))
