/*
 * Arranges the meeting of an order and records who came. arrange puts the meeting on the deal and
 * sets status 4; attend moves it to 5 after the first arrival and to 6 after the second. confirm
 * checks the chosen proof of presence and then hands over to attend.
 */
import type { Arrangement, Attendance } from '@/api/zozorazor/deals'
import { DAY, refuse, sameId, timeText, type Call } from '../../../core'
import type { World } from '../../../world'
import { dealsOf, isRefunding, peerFor, PLACE_TYPES, tellAll } from './orders'
import type { Deal } from './records'
import { nameMaskOf, notify, ownId } from './shared'

const MAX_CHANGES = 2

export function arrange(world: World, deal: Deal, arrangement: Arrangement) {
  const { meetTime, placeType, placeName } = arrangement
  const before = deal.meeting
  if (deal.orderStatus < 3 || deal.orderStatus > 5 || isRefunding(deal)) refuse(255, '订单当前状态不能安排见面')
  if (Number.isNaN(Date.parse(meetTime)) || !PLACE_TYPES[placeType] || !placeName) refuse(255, '见面时间或地点不正确')
  if (before && before.rescheduleCnt >= MAX_CHANGES) refuse(255, '最多可改期 2 次，请联系平台客服')
  // Always six digits, from 100000 to 999999. Id 1000 gives 7919000 % 900000 = 719000, so the code
  // is 819000.
  const checkinCode = String(100_000 + ((world.newId() * 7919) % 900_000))
  deal.orderStatus = 4
  // Rescheduling keeps the appointId but clears attendance and replaces the code, so an earlier
  // arrival no longer counts.
  deal.meeting = {
    arrangement,
    checkinCode,
    appointId: before?.appointId ?? world.newId(),
    rescheduleCnt: before ? before.rescheduleCnt + 1 : 0,
    attended: {},
  }
  tellAll(
    world,
    deal,
    before ? '见面已改期' : '见面已安排',
    `${meetTime.slice(0, 16)}，${placeName}。签到码 ${checkinCode}。`,
  )
  return deal
}

export const dealOfMeeting = (call: Call) =>
  dealsOf(call.world, ownId(call)).find(({ meeting }) => meeting && sameId(meeting.appointId, call.data.appointId)) ??
  refuse(255, '见面安排不存在')

export function attend(world: World, deal: Deal, memberId: number) {
  const { attended } = deal.meeting ?? refuse(255, '暂无见面安排')
  // Comes before the status check, so a repeated confirmation succeeds even after the order has
  // moved on.
  if (attended[memberId]) return deal
  if (deal.orderStatus !== 4 && deal.orderStatus !== 5) refuse(255, '订单当前状态不能确认到场')
  attended[memberId] = timeText()
  const peerId = peerFor(deal, memberId)
  if (attended[peerId]) {
    // The second arrival starts the three-day dispute period.
    Object.assign(deal, { orderStatus: 6, disputeUntil: Date.now() + 3 * DAY })
    tellAll(world, deal, '双方已确认到场', '3 天争议期结束后自动结算。')
  } else {
    deal.orderStatus = 5
    const content = `${nameMaskOf(world, memberId)}已到场，等待你的确认。`
    notify(world, [peerId], 'order', '对方已确认到场', content, `/ly/meet/confirm?orderId=${deal.orderId}`)
  }
  return deal
}

export function confirm(call: Call<Attendance>) {
  const deal = dealOfMeeting(call)
  const { confirmType, checkinCode, lng, lat } = call.data
  // Codes are checked for type 2 and coordinates for type 3; other types go straight to attend.
  if (confirmType === 2 && checkinCode !== deal.meeting!.checkinCode) refuse(255, '签到码不正确')
  if (confirmType === 3 && (lng == null || lat == null)) refuse(255, '缺少定位信息')
  return attend(call.world, deal, ownId(call))
}
