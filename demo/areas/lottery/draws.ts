/*
 * Lets members draw in a lottery and hands out what they win. `standing` collects the member's
 * records, remaining draws and unused payments; `allowed` adds the refusals, and both
 * `drawPayment` and `doDraw` begin with it. In a lottery with a price, the payment comes first,
 * and the record written by `doDraw` marks it as used through its `paySn`.
 */
import { refuse, sameId, timeText, type Ask, type Call } from '../../core'
import type { World } from '../../world'
import { takeCoupon } from '../coupon/coupons'
import { openPayment } from '../payment/payment'
import { changePoints } from '../points/log'
import type { Draw, Prize } from './records'
import { prizeCoupon } from './seed'

export const NO_PRIZE = '谢谢参与'
/**
 * Random draws choose among this many prizes from the start of the list, or among all of them if
 * the list is shorter.
 */
const ON_THE_BOARD = 6

export const drawOf = ({ world, data }: Ask) =>
  world.draws.find(({ drawId }) => sameId(drawId, data.drawId)) ?? refuse(255, '抽奖活动不存在')

export const prizeType = ({ points }: Prize) => (points ? 1 : 2)

/** Returns the member's results in a lottery, the number of draws left, and a payment that was not used yet. */
export function standing(call: Call) {
  const { world } = call
  const member = call.member()
  const draw = drawOf(call)
  const records = world.drawRecords.filter((one) => one.drawId === draw.drawId && one.memberId === member.memberId)
  // The first ten characters are today's date. As text, the date sorts before each time of the
  // same day, so today's records count and those of yesterday do not.
  const since = draw.ruleType === 1 ? timeText().slice(0, 10) : ''
  const purpose = `draw-${draw.drawId}`
  // A payment has no mark of its own for being used. It is unused as long as none of the member's
  // records in this lottery names its `paySn`.
  const unused = world.payments.filter(
    (one) =>
      one.purpose === purpose && one.memberId === member.memberId && !records.some(({ paySn }) => paySn === one.paySn),
  )
  // With 5 draws allowed and 2 records that count, 3 remain. `Math.max` keeps the number from
  // falling below 0 if there are more records than allowed draws.
  const remainNum = Math.max(0, draw.ruleNum - records.filter(({ recordTime }) => recordTime >= since).length)
  return { member, draw, records, purpose, remainNum, paid: unused.find(({ paid }) => paid), open: unused[0] }
}

function allowed(call: Call) {
  const now = standing(call)
  if (timeText() < now.draw.startTime) refuse(255, '活动未开始')
  if (timeText() > now.draw.endTime) refuse(255, '活动已结束')
  if (!now.remainNum) refuse(255, '您的抽奖次数已用完')
  if (now.member.integral < now.draw.integralUse) refuse(255, '您的抽奖积分不足')
  return now
}

/** Returns the payment for the member's next draw. An earlier unpaid one is used again. */
export function drawPayment(call: Call) {
  const { member, draw, purpose, paid, open } = allowed(call)
  if (!draw.price) refuse(255, '该活动无需支付')
  if (paid) refuse(255, '您已支付，请直接抽奖')
  return (
    open ?? openPayment(call.world, [], { memberId: member.memberId, amount: draw.price, purpose, title: draw.name })
  )
}

function pick(draw: Draw) {
  const { next, prizes } = draw
  // The fixed result is cleared before it is used, so it holds for one draw only.
  draw.next = undefined
  // The test is for undefined because 0 is also a fixed result: no prize has this id, so `find`
  // returns nothing and the draw wins nothing.
  if (next !== undefined) return prizes.find(({ prizeId }) => prizeId === next)
  // 40% of the draws win nothing.
  return Math.random() < 0.4 ? undefined : prizes[Math.floor(Math.random() * Math.min(ON_THE_BOARD, prizes.length))]
}

function resultOf(world: World, prize?: Prize) {
  if (!prize) return { isPrize: 0, prizeName: NO_PRIZE }
  const won = { isPrize: 1, prizeId: prize.prizeId, prizeName: prize.prizeName, prizeType: prizeType(prize) }
  if (!prize.couponId) return { ...won, description: String(prize.points) }
  const { couponType, publishValue } = prizeCoupon(world, prize.couponId)
  // For coupons of type 2, the value is sent times ten, while the description keeps the plain
  // number: 8.5 becomes 85 beside the text "8.5".
  return {
    ...won,
    couponType,
    description: String(publishValue),
    publishValue: couponType === 2 ? publishValue * 10 : publishValue,
  }
}

export function doDraw(call: Call) {
  const { world, data } = call
  const { member, draw, paid } = allowed(call)
  const { memberId } = member
  // The client has to name the payment that `standing` found as paid and unused. The check stands
  // before `pick`, so a refused draw does not use up a fixed result.
  if (draw.price && (!paid || paid.paySn !== data.paySn)) refuse(588, '请先支付')
  const prize = pick(draw)
  // The cost is booked separately from the winnings, so a member who pays 20 points and wins 50
  // gets two changes, -20 and +50.
  changePoints(world, memberId, -draw.integralUse, { typeDesc: '积分抽奖', description: `参加${draw.name}` })
  if (prize?.points)
    changePoints(world, memberId, prize.points, {
      typeDesc: '抽奖中奖',
      description: `${draw.name}抽中${prize.prizeName}`,
    })
  if (prize?.couponId) takeCoupon(world, prizeCoupon(world, prize.couponId), member)
  // The new record goes to the front to keep the newest first. It also lowers the number of draws
  // left, because `standing` counts these records.
  world.drawRecords.unshift({
    recordId: world.newId(),
    drawId: draw.drawId,
    memberId,
    memberName: member.memberNickName || member.memberName,
    prize,
    paySn: paid?.paySn ?? '',
    recordTime: timeText(),
  })
  return resultOf(world, prize)
}
