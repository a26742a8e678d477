/*
 * Lets a seller manage ads and red packets, which share the same records and are told apart by
 * isAd. New terms are not put live here: save, and an update that carries a video, go to
 * fileAudit. Activities and audit records are both looked up through own, so a seller reaches only
 * rows of the own shop. Status then decides what may be changed, ended or deleted. The visitor,
 * follower and winner lists share people for filtering and paging.
 */
import type * as calls from '@/api/promotion/seller/adLottery'
import { memberOf } from '../../../areas/account/find'
import { fileAudit, marketDays, termsOf } from '../../../areas/ads/audit'
import { isAd, statusOf } from '../../../areas/ads/lottery'
import type { AdAudit, AdLottery, Join } from '../../../areas/ads/records'
import { activityRow, auditRow, followersOf, visitsOf } from '../../../areas/ads/views'
import { ids, paged, refuse, sameId, say, type Answers, type Call } from '../../../core'

/** A fair that has no market days yet. */
const PLANNED = { id: 7199, fairName: '望松' }

/**
 * Other shops' rows are dropped before any search by id, so a foreign id is refused with the same
 * message as an unknown one.
 */
const own = <Row extends AdLottery | AdAudit>(call: Call, rows: Row[]) => {
  const { storeId } = call.seller()
  return rows.filter((one) => one.storeId === storeId)
}

const activity = (call: Call, id = call.data.id) =>
  own(call, call.world.adLotteries).find((one) => sameId(one.id, id)) ?? refuse(255, '活动不存在')

/**
 * A psn in the request takes precedence: the id is then ignored, even one passed in by the caller.
 */
const audit = (call: Call, id = call.data.id) =>
  own(call, call.world.adAudits).find((one) => (call.data.psn ? one.psn === call.data.psn : sameId(one.id, id))) ??
  refuse(255, '审核记录不存在')

/**
 * Returns the stored activity itself, so callers can change it directly once its status fits.
 */
function inStatus(call: Call, status: number, text: string) {
  const ad = activity(call)
  return statusOf(ad) === status ? ad : refuse(255, text)
}

/**
 * Compares the times as text, which gives the right order only while both sides use the same
 * zero-padded form with the year first. Both ends are inclusive, and a missing or empty bound is
 * open.
 */
const isWithin = (time: string, from?: string, to?: string) => (!from || from <= time) && (!to || time <= to)
/**
 * An empty filter matches everything.
 */
const matches = (asked: unknown, value: unknown) => !asked || sameId(asked, value)

/** Returns ads if the request has a `storeId`, else red packets. No other field names the kind. */
const listed = <Row extends AdLottery | AdAudit>(call: Call, rows: Row[]) =>
  own(call, rows).filter(({ terms, createTime }) => {
    // The last two tests set a lower bound for the start and an upper bound for the end, so a row
    // stays only if its whole period lies within the asked range. The older-looking names
    // startTime and endTime count only when startTimeBegin or endTimeEnd is absent.
    const { data } = call
    return (
      isAd({ terms }) === !!data.storeId &&
      matches(data.redPacketType, terms.redPacketType) &&
      (terms.adName ?? '').includes(data.adName ?? '') &&
      isWithin(createTime, data.createTimeStart, data.createTimeEnd) &&
      isWithin(terms.startTime, data.startTimeBegin ?? data.startTime) &&
      isWithin(terms.endTime, '', data.endTimeEnd ?? data.endTime)
    )
  })

/**
 * Joins rows with their members, filters them and pages the result. The pair holds the names of
 * the request fields with the time bounds, since each list calls them differently, and times adds
 * the columns of its own.
 */
function people<Row extends Join>(
  call: Call,
  rows: Row[],
  [from, to]: string[],
  times: (row: Row) => calls.VisitorRow,
) {
  const { world, data } = call
  const shown = rows
    .filter(({ time }) => isWithin(time, data[from], data[to]))
    .flatMap((row) => {
      const { memberNickName, memberName, memberMobile } = memberOf(world, row.memberId)
      const who = { memberNickName, memberName, memberMobile }
      // The keys of who are also the names of the request's filter fields. All three must contain
      // the text sent for them, and a field not sent matches everyone. An empty array makes
      // flatMap drop the row.
      return Object.entries(who).every(([key, text]) => text.includes(data[key] ?? '')) ? { ...who, ...times(row) } : []
    })
  return paged(call, shown)
}

export default {
  'GET v3/promotion/seller/mobile/adLottery/activityList': (call) => {
    // status goes before statusIn, and without either all of 1 to 4 are wanted. The values must
    // become numbers because includes compares strictly with the result of statusOf.
    const wanted = ids(call.data.status ?? call.data.statusIn ?? '1,2,3,4').map(Number)
    const found = listed(call, call.world.adLotteries).filter((ad) => wanted.includes(statusOf(ad)))
    return paged(
      call,
      found.map((ad) => activityRow(call.world, ad)),
    )
  },
  'GET v3/promotion/seller/mobile/adLottery/list': (call) => {
    const found = listed(call, call.world.adAudits).filter(({ auditStatus }) =>
      matches(call.data.auditStatus, auditStatus),
    )
    return paged(
      call,
      found.map((one) => auditRow(call.world, one)),
    )
  },
  'GET v3/promotion/seller/mobile/adLottery/getDetail': (call) => activityRow(call.world, activity(call)),
  'GET v3/promotion/seller/mobile/adLottery/getAudit': (call) => auditRow(call.world, audit(call)),
  'POST v3/promotion/seller/mobile/adLottery/save': (call) => {
    const { storeId } = call.seller()
    fileAudit(call.world, storeId, termsOf(call.world, storeId, call.data))
    return say('保存成功')
  },
  'POST v3/promotion/seller/mobile/adLottery/update': (call) => {
    const { world, data } = call
    if (data.psn || data.auditId) {
      const record = audit(call, data.auditId)
      // An ad can be changed in audit status 1, 3 or 4, a red packet only in 3 or 4.
      if (!(isAd(record) ? [1, 3, 4] : [3, 4]).includes(record.auditStatus)) refuse(255, '当前审核状态不能修改')
      const terms = termsOf(world, record.storeId, data, record.terms)
      // The changed record goes back to status 1 and loses its former audit time and remarks. The
      // terms are built first, so if termsOf throws, the record stays as it was.
      Object.assign(record, { terms, auditStatus: 1, auditTime: '', remarks: '', opinion: '' })
      return say('保存成功')
    }
    // Without a psn or auditId the request is about an activity. With a video, the new terms are
    // filed for audit together with the activity's id, and ad.terms is not touched here.
    const ad = inStatus(call, 1, '只有未开始的活动可以修改')
    // Changing only the sort order needs no audit.
    if (!data.videoUrl)
      ad.terms.sortOrder = /^\d+$/.test(String(data.sortOrder)) ? Number(data.sortOrder) : refuse(255, '排序必须为整数')
    else fileAudit(world, ad.storeId, termsOf(world, ad.storeId, data, ad.terms), ad.id)
    return say('保存成功')
  },
  'GET v3/promotion/seller/mobile/adLottery/invalid': (call) => {
    inStatus(call, 1, '只有未开始的活动可以失效').isInvalid = true
  },
  'GET v3/promotion/seller/mobile/adLottery/delete': (call) => {
    const ad = inStatus(call, 4, '只有已失效的活动可以删除')
    // The activity is removed by identity, and the list is replaced rather than changed in place.
    call.world.adLotteries = call.world.adLotteries.filter((one) => one !== ad)
  },
  'GET v3/promotion/seller/mobile/adLotteryAudit/delete': (call) => {
    const record = audit(call)
    // Ads are refused here whatever their status.
    if (record.auditStatus !== 3 || isAd(record)) refuse(255, '只有审核不通过的红包活动可以删除')
    call.world.adAudits = call.world.adAudits.filter((one) => one !== record)
  },
  'GET v3/promotion/seller/mobile/adLottery/browseRecord/list': (call) =>
    people(
      call,
      visitsOf(call.world, activity(call, call.data.adLotteryId)),
      ['startTimeAfter', 'startTimeBefore'],
      ({ time, lastTime }) => {
        // A visit of 95 seconds reads 1分35秒, and one of 40 seconds reads 40秒 without the minutes.
        const seconds = (Date.parse(lastTime) - Date.parse(time)) / 1000
        return {
          startTime: time,
          endTime: lastTime,
          durationText: `${seconds < 60 ? '' : `${Math.floor(seconds / 60)}分`}${seconds % 60}秒`,
        }
      },
    ),
  'GET v3/promotion/seller/mobile/adLottery/winningRecord/list': (call) =>
    people(
      call,
      followersOf(call.world, activity(call, call.data.adLotteryId)),
      ['subscribeTimeAfter', 'subscribeTimeBefore'],
      ({ time }) => ({ subscribeTime: time }),
    ),
  'GET v3/promotion/seller/mobile/adWinningRecord/list': (call) =>
    people(call, activity(call, call.data.adLotteryId).winners ?? [], ['winTimeBegin', 'winTimeEnd'], ({ time }) => ({
      winTimeStr: time,
    })),
  'GET v3/promotion/seller/mobile/promotion/fair/list': (call) =>
    paged(
      call,
      [...call.world.fairs, PLANNED].map(({ id, fairName }) => ({ id, fairName })),
    ),
  'GET v3/promotion/seller/mobile/promotion/fair/availableDates': ({ world, data }) =>
    ids(data.fairDates).flatMap((month) => marketDays(world, data.id, month)),
} satisfies Answers<typeof calls>
