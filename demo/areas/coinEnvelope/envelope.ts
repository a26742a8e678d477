/*
 * Runs the one coin activity of the fair's mini app. `runningActivity` finds it by app id, and
 * `claimCoins` grants each member one packet per activity, using `world.coinClaims` as the record
 * of who has claimed.
 */
import { DAY, refuse, sameId, timeText, type Call } from '../../core'
import { COIN, grantPacket } from '../wallet/packets'

const FAIR_APP = 'wx-gushi'
export const FAIR_LINK = `/pages/index/index?openWxId=${FAIR_APP}&id=22`

const activity = { activityId: 41, fairId: 1, title: '古市赶墟红包', tagName: '古市墟日 · 平台墟币' }

export const runningActivity = (miniAppId: unknown) => (miniAppId === FAIR_APP ? activity : undefined)

export function claimCoins({ world, data, member }: Call) {
  const { memberId } = member()
  const running = runningActivity(data.miniAppId)
  if (!running || !sameId(running.activityId, data.activityId)) refuse(255, '活动已结束')
  const { activityId, title, tagName } = running
  if (world.coinClaims.some((claim) => claim.memberId === memberId && claim.activityId === activityId))
    refuse(255, '您已领过本场墟币，下个墟日再来吧')
  world.coinClaims.push({ memberId, activityId })
  // The amount depends only on the member id: member 6 gives 6 % 4 = 2, so 3 yuan.
  const amount = [1.8, 6.6, 3, 8.8][memberId % 4]
  const validEndTime = `${timeText(Date.now() + 7 * DAY).slice(0, 10)} 23:59:59`
  grantPacket(world, { memberId, redPacketType: COIN, title, fairName: tagName, amount, validEndTime }, 7 * 24)
  return { activityId, amount, validEndTime, tagName }
}
