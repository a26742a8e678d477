/*
 * Provides two hooks that stand in for the platform's decision and for the passing of time. Each
 * first collects the records it is to change and refuses if there are none, then alters them in
 * place. The first decides on goods waiting for a seckill and tells their shops; the second sets
 * starts or ends to the present and then has the order deadlines applied.
 */
import type { Hook } from '../../../area'
import { refuse, sameId, timeText } from '../../../core'
import { moveAd } from '../../ads/lottery'
import { goodsOf } from '../../goods/find'
import { applyOrderDeadlines } from '../../order/orders'
import { tellSeller } from '../messages/tell'

export const hooks: Record<string, Hook> = {
  'seckill-audit': {
    about: 'The platform approves one goods that waits for a seckill, or all. With pass 0 it refuses',
    fields: { goodsId: '', pass: '1' },
    run({ world, data }) {
      // Without a goods id, everything that waits is decided on.
      const waiting = world.activities.filter(
        (one) => one.mark === 'waiting' && (!data.goodsId || sameId(one.goodsId, data.goodsId)),
      )
      if (!waiting.length) refuse(255, '没有待审核的商品')
      // Compared as text, so 0 and '0' both refuse. A missing value approves.
      const passes = String(data.pass) !== '0'
      for (const entry of waiting) {
        // Without a mark, an entry's phase follows from its times alone. Any mark but 'draft'
        // makes `phaseOf` count it as invalid.
        entry.mark = passes ? undefined : 'refused'
        const { storeId, goodsName } = goodsOf(world, entry.goodsId)!
        const text = `您报名“${entry.promotionName}”的“${goodsName}”${passes ? '已通过' : '未通过'}审核。`
        tellSeller(world, storeId, text, { type: 'seller_promotion_news' })
      }
    },
  },
  'activity-time': {
    about:
      'Starts or ends an activity, ad, red packet, coupon, seckill stage or pin group now (to: start or end), by its id or name',
    fields: { id: '', name: '', to: 'end' },
    run({ world, data }) {
      const now = timeText()
      const starts = data.to === 'start'
      // A sent name is required before comparing. Otherwise a missing name would match the things
      // called with an id only, as undefined equals undefined.
      const isNamed = (id: number, name?: string) => sameId(id, data.id) || (!!data.name && name === data.name)
      // Seckill goods also match by the id of their stage, so moving a stage moves its goods too.
      const plans = [...world.activities, ...world.fullDiscounts].filter(
        (one) => isNamed(one.promotionId, one.promotionName) || (one.promotionType === 104 && isNamed(one.stageId)),
      )
      const stages = world.seckills.flatMap((one) => one.stages).filter(({ stageId }) => isNamed(stageId))
      const teams = world.activities
        .flatMap((one) => (one.promotionType === 102 ? one.teams : []))
        .filter(({ spellTeamId }) => isNamed(spellTeamId))
      const coupons = world.coupons.filter((one) => isNamed(one.couponId, one.couponName))
      const ads = world.adLotteries.filter(({ id, terms }) => isNamed(id, terms.adName))
      if (![plans, stages, teams, coupons, ads].flat().length) refuse(255, '没有这个活动')

      for (const ad of ads) moveAd(ad, starts)
      // These keep their times in `startTime` and `endTime`. Ads and coupons do not go through
      // here.
      for (const one of [...plans, ...stages, ...teams])
        Object.assign(one, starts ? { startTime: now } : { endTime: now })
      // Ending a presale also opens the payment of the balance, which may have been planned for
      // later.
      for (const plan of plans) if (!starts && 'remainStartTime' in plan) plan.remainStartTime = now
      for (const coupon of coupons) {
        coupon[starts ? 'effectiveStart' : 'effectiveEnd'] = now
        // `stateOf` takes the start from the claim period if there is one, so moving the effective
        // time alone would not start the coupon.
        if (coupon.claimPeriod) coupon.claimPeriod[starts ? 0 : 1] = now
      }
      // Runs last, so that it sees the moved times.
      applyOrderDeadlines(world)
    },
  },
}
