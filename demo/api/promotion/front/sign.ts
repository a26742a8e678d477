/*
 * Runs the daily sign-in: the detail shows the calendar and rules, and doSign records today and
 * pays out points and coupons. Both start from standing, so they agree on whether today is still
 * due. The signed days are kept per member in world.signActivity.
 */
import type * as calls from '@/api/promotion/front/sign'
import { takeCoupon } from '../../../areas/coupon/coupons'
import { PRIZE_COUPONS, prizeCoupon } from '../../../areas/lottery/seed'
import { changePoints } from '../../../areas/points/log'
import { dayFromToday } from '../../../areas/signIn/activity'
import { appLink } from '../../../codes'
import { refuse, sameId, say, type Answers, type Call } from '../../../core'

function standing({ world, member }: Call) {
  const { memberId } = member()
  const activity = world.signActivity.isOpen ? world.signActivity : refuse(255, '签到活动已关闭')
  // The new array is stored in the activity, not just returned, so the push in doSign lasts beyond
  // the request.
  const signed = (activity.signed[memberId] ??= [])
  const today = dayFromToday(0)
  // Due means that today is one of the activity's days and is not signed yet. The reminder in the
  // detail and the check in doSign both rely on it.
  const isDue = activity.days.includes(today) && !signed.includes(today)
  return { activity, signed, today, isDue, coupon: prizeCoupon(world, PRIZE_COUPONS.small) }
}

export default {
  'GET v3/promotion/front/sign/activity/detail': (call) => {
    const { activity, signed, today, isDue, coupon } = standing(call)
    const { signActivityId, days, integralPerSign, continueNum, bonusIntegral } = activity
    return {
      ...{ signActivityId, integralPerSign, continueNum, bonusIntegral },
      startTime: `${days[0]} 00:00:00`,
      endTime: `${days.at(-1)} 23:59:59`,
      isSign: signed.includes(today) ? 2 : 1,
      bonusVoucher: coupon.couponId,
      bonusVoucherName: coupon.couponName,
      bonusRules: `1.每天签到一次，可得${integralPerSign}积分；\n2.连续签到${continueNum}天，另得${bonusIntegral}积分和一张墟券；\n3.中断后重新计算天数，不能补签。`,
      memberSignInfoList: days.map((date) => ({ date, signRecordState: signed.includes(date) ? 2 : 1 })),
      share: {
        shareTitle: '每日签到领积分',
        shareDesc: '连续签到，还有墟券相送',
        shareImgUrl: appLink(call, '/img/icon/coin.svg'),
      },
      isRemind: isDue ? Number(call.world.settings.sign_remind) : 0,
      notice: { imgPath: '/img/poster/basket-mint.svg?text=今天签到了吗&small=签到领积分，积分换好礼' },
    }
  },
  'POST v3/promotion/front/sign/activity/doSign': (call) => {
    const { activity, signed, today, isDue, coupon } = standing(call)
    const { integralPerSign, continueNum, bonusIntegral } = activity
    if (!isDue || !sameId(activity.signActivityId, call.data.signActivityId)) refuse(255, '今天不能再签到了')
    const earn = (points: number, description: string) =>
      changePoints(call.world, call.member().memberId, points, { typeDesc: '每日签到', description })
    // Must come before the count below, which starts at today and would otherwise stop at 0.
    signed.push(today)
    earn(integralPerSign, '签到送积分')
    let inRow = 0
    // Walks back from today and stops at the first day not signed, so a gap restarts the count.
    while (signed.includes(dayFromToday(-inRow))) inRow++
    // The bonus comes at every multiple of continueNum. If that is 7, day 6 leaves a remainder and
    // ends here, while days 7 and 14 go on to the extra points and the coupon.
    if (inRow % continueNum) return say(`签到成功，积分+${integralPerSign}`)
    earn(bonusIntegral, `连续签到${continueNum}天，额外奖励`)
    takeCoupon(call.world, coupon, call.member())
    return say(`签到成功，积分+${integralPerSign + bonusIntegral}，墟券已到账`)
  },
} satisfies Answers<typeof calls>
