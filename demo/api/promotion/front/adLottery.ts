/*
 * Serves the ad lottery pages: finding and listing activities, the detail, joining, the winners,
 * the member's own records and the video visits. `row` builds the fields that the list, detail and
 * record pages share, while each page passes a status from its own function. Guests can open the
 * list and the detail; joining and the own records call `member()`. A visit begins with
 * `browse/start`, whose token the heartbeat and end calls send back.
 */
import type * as calls from '@/api/promotion/front/adLottery'
import { memberOf } from '../../../areas/account/find'
import {
  couponOf,
  detailStatus,
  hasJoined,
  isAd,
  join,
  listStatus,
  lotteryOf,
  recordStatus,
  statusOf,
  winOf,
} from '../../../areas/ads/lottery'
import type { AdLottery, Join } from '../../../areas/ads/records'
import { prizeRow } from '../../../areas/ads/views'
import { storeOf } from '../../../areas/goods/find'
import { paged, sameId, say, timeText, whole, type Answers, type Call } from '../../../core'
import type { World } from '../../../world'

/**
 * Takes `frontStatus` from the caller because the same ad can have a different status in the list,
 * the detail and the member's records. Missing `watchSecondsRequired` becomes 0 and a missing name
 * becomes '', which lets the list search by name without a check.
 */
function row(ad: AdLottery, frontStatus: number) {
  const { coverImage, startTime, endTime, watchSecondsRequired = 0, lotteryRequiredPeople } = ad.terms
  const needs = {
    watchSecondsRequired: Number(watchSecondsRequired),
    lotteryRequiredPeople: Number(lotteryRequiredPeople),
  }
  return { id: ad.id, adName: ad.terms.adName ?? '', coverImage, startTime, endTime, ...needs, frontStatus }
}

/**
 * Serves both the joins and the winners. The default covers an ad whose `winners` is undefined,
 * which gives an empty list.
 */
const faces = (world: World, joins: Join[] = []) =>
  joins
    .map(({ memberId }) => memberOf(world, memberId))
    .map(({ memberAvatar, memberNickName }) => ({ memberAvatar, memberName: memberNickName }))

function couponInfo(world: World, ad: AdLottery) {
  const coupon = couponOf(world, ad.terms.couponId)
  if (!coupon) return null
  const { goodsNames, couponContent, cycle, effectiveStart, effectiveEnd, publishNum } = prizeRow(world, coupon)
  // A coupon with a `cycle` counts its days from the day it is taken: 7 gives "领券当日起7天内可以使用".
  // Without a `cycle`, both dates must be set, and their first 10 characters are shown.
  const effectiveTimeStr = cycle
    ? `领券当日起${cycle}天内可以使用`
    : `${effectiveStart!.slice(0, 10)} ~ ${effectiveEnd!.slice(0, 10)}`
  return {
    useTypeStr: goodsNames,
    effectiveTimeStr,
    couponContentStr: `${coupon.publishValue}元券，${couponContent}`,
    publishNum,
  }
}

/**
 * Handles both heartbeat and end, which just move `lastTime` forward. An unknown token is ignored
 * without an error, as happens with the token of a guest, whose visit is not stored.
 */
function stillThere({ world, data }: Call) {
  const visit = world.adVisits.find(({ sessionToken }) => sessionToken === data.sessionToken)
  if (visit) visit.lastTime = timeText()
}

export default {
  // Also returns an activity after its draw, until its last day, so that visitors can see the result.
  'GET v3/promotion/front/adLottery/getCurrentActivityId': ({ world, data }) =>
    world.adLotteries.find((ad) => sameId(ad.storeId, data.storeId) && !isAd(ad) && statusOf(ad) === 2)?.id ?? null,
  'GET v3/promotion/front/adLottery/list': (call) => {
    const { world, data } = call
    const rows = world.adLotteries
      .filter((ad) => !ad.isInvalid && (!data.storeId || sameId(ad.storeId, data.storeId)))
      .map((ad) => row(ad, listStatus(ad, call.guest())))
      .filter(({ adName }) => adName.includes(data.adName ?? ''))
    // Orders the rows by status 2, 3, 1, 4 before paging and keeps the stored order within a
    // status. A row with another status is left out.
    return paged(
      call,
      [2, 3, 1, 4].flatMap((status) => rows.filter(({ frontStatus }) => frontStatus === status)),
    )
  },
  'GET v3/promotion/front/adLottery/detail': ({ world, data, guest }) => {
    const ad = lotteryOf(world, data.id)
    const member = guest()
    const { storeId, storeName, storeLogo } = storeOf(world, ad.storeId)!
    const { videoUrl, description, fairId } = ad.terms
    // `followNum` counts the joins of this ad, not the followers of the shop. `joinList` shows at
    // most the last ten joins.
    return {
      ...row(ad, detailStatus(ad, member)),
      ...{ storeId, storeName, storeLogo, videoUrl, description, fairId },
      followNum: ad.joins.length,
      isFllowStore: Number(!!member?.followStoreIds.includes(storeId)),
      isJoin: Number(hasJoined(ad, member)),
      isWin: Number(!!winOf(ad, member)),
      joinList: faces(world, ad.joins.slice(-10)),
      adSetting: JSON.parse(world.settings.ad_setting),
      couponInfo: couponInfo(world, ad),
    }
  },
  'GET v3/promotion/front/adLottery/involved': ({ world, data, member }) => {
    join(world, lotteryOf(world, data.adLotteryId), member())
    return say('参与成功')
  },
  'GET v3/promotion/front/adLottery/winningList': (call) =>
    whole(call, faces(call.world, lotteryOf(call.world, call.data.adLotteryId).winners)),
  'GET v3/promotion/front/adLottery/checkClaimStatus': ({ world, data, guest }) => {
    const ad = lotteryOf(world, data.adLotteryId)
    // Without a win, `totalAmount` is undefined.
    return { redPacketType: ad.terms.redPacketType, totalAmount: winOf(ad, guest())?.amount }
  },
  'GET v3/promotion/front/adLottery/userParticipateList': (call) => {
    const { world, data } = call
    const member = call.member()
    const rows = world.adLotteries.filter((ad) => hasJoined(ad, member)).map((ad) => row(ad, recordStatus(ad, member)))
    return {
      list: whole(
        call,
        rows.filter(({ frontStatus }) => !data.status || sameId(frontStatus, data.status)),
      ),
    }
  },
  'POST v3/promotion/front/adLottery/browse/start': ({ world, data, guest }) => {
    const adLotteryId = lotteryOf(world, data.adLotteryId).id
    const memberId = guest()?.memberId
    const sessionToken = world.newSn()
    // A guest also gets a token, so the app can go on in the same way, but only a member's visit
    // is stored. `unshift` puts the newest visit first.
    if (memberId)
      world.adVisits.unshift({ sessionToken, adLotteryId, memberId, time: timeText(), lastTime: timeText() })
    return { sessionToken }
  },
  'POST v3/promotion/front/adLottery/browse/heartbeat': stillThere,
  'POST v3/promotion/front/adLottery/browse/end': stillThere,
} satisfies Answers<typeof calls>
