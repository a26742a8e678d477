/*
 * Lets a shop manage the works published under it: list, show or take down, delete, inspect and
 * audit. Single works are fetched with shopWork and batches with chosen, both by way of shopRow.
 * The batch handlers check every chosen work before changing the first, so one unsuitable work
 * refuses the whole batch. rowOf gives the list and the detail page the same base fields.
 */
import type * as calls from '@/api/video/seller/video'
import { shopRow, shopRows } from '../../../areas/shop/own'
import { authorOf } from '../../../areas/works/authors'
import { commentRow } from '../../../areas/works/comments'
import type { Work } from '../../../areas/works/records'
import { AUDIT, auditWork, boundGoods, commentsOf, removeWorks, STATE, workCard } from '../../../areas/works/works'
import { ids, paged, refuse, sameId, say, type Answers, type Call } from '../../../core'

/**
 * Both tables are indexed by the numeric state of a work, so their order must match those numbers;
 * the first entry only fills index 0.
 */
const AUDIT_NAMES = ['', '待审核', '审核不通过', '平台待审核', '平台审核通过', '平台审核不通过']
const STATE_NAMES = ['', '待审核', '上架', '审核失败', '下架']

/**
 * The id defaults to the request's videoId; chosen passes each id of its list instead.
 */
const shopWork = (call: Call, id: unknown = call.data.videoId) => shopRow(call, call.world.works, 'videoId', id)
const chosen = (call: Call) => ids(call.data.videoIdList).map((id) => shopWork(call, id))

const rowOf = ({ world }: Call, work: Work) => ({
  ...workCard(world, work),
  memberId: authorOf(world, work.authorId).memberId,
  auditState: work.auditState,
  auditStateValue: AUDIT_NAMES[work.auditState],
  stateValue: STATE_NAMES[work.state],
})

export default {
  'GET v3/video/seller/mobile/video/list': (call) => {
    const { data } = call
    // Text filters match any part of the field, while ids and states must be equal; empty filters
    // are skipped. Rows are built first because memberNickname and memberId come from the author,
    // not the work. Start and end times are compared as text, and both ends are included.
    const rows = shopRows(call, call.world.works)
      .map((work) => rowOf(call, work))
      .filter(
        (row) =>
          (['videoName', 'memberNickname'] as const).every((key) => row[key].includes(data[key] ?? '')) &&
          (['memberId', 'videoType', 'state', 'auditState'] as const).every(
            (key) => !data[key] || sameId(row[key], data[key]),
          ) &&
          row.createTime >= (data.startTime ?? '') &&
          (!data.endTime || row.createTime <= data.endTime),
      )
    return paged(call, rows)
  },
  'POST v3/video/seller/mobile/video/updateState': (call) => {
    const works = chosen(call)
    const isShow = call.data.isShow === 'true'
    // Only works that have passed their audit may change between shown and taken down.
    if (works.some(({ auditState }) => auditState !== AUDIT.passed)) refuse(255, '只有审核通过的作品才能上下架')
    // Taking down needs a reason, which is stored in both remark fields. Showing again empties
    // both, so an old reason does not linger.
    const remark = isShow ? '' : call.data.shelvesRemark || refuse(255, '请输入下架理由')
    for (const work of works)
      Object.assign(work, { state: isShow ? STATE.approved : STATE.down, remark, shelvesRemark: remark })
    return say(isShow ? '上架成功' : '下架成功')
  },
  'POST v3/video/seller/mobile/video/delMulti': (call) => {
    const works = chosen(call)
    // A work that is shown or still waiting blocks the deletion. A shown work has to be taken down
    // with updateState first.
    if (works.some(({ state }) => state === STATE.approved || state === STATE.waiting))
      refuse(255, '上架或待审核的作品不能删除')
    removeWorks(call.world, works)
    return say('删除成功')
  },
  'POST v3/video/seller/mobile/video/detail': (call) => {
    // The detail adds the content, both remarks and the first image, which serves as the cover for
    // either type of work.
    const work = shopWork(call)
    const { videoPath, videoContent, remark, shelvesRemark } = work
    return { ...rowOf(call, work), videoPath, videoContent, remark, shelvesRemark, videoThemeImage: work.images[0] }
  },
  'GET v3/video/seller/mobile/video/goodsList': (call) => ({ list: boundGoods(call.world, shopWork(call)) }),
  'GET v3/video/seller/mobile/video/comment/commentList': (call) =>
    paged(
      call,
      commentsOf(call.world, shopWork(call)).map((comment) => commentRow(call, comment)),
    ),
  'POST v3/video/seller/mobile/video/audit': (call) => {
    // The 'shop' argument marks this as the shop's audit, not the platform's. Only the text 'true'
    // passes the work, and a missing remark becomes an empty string.
    auditWork(shopWork(call), 'shop', call.data.isPass === 'true', call.data.remark ?? '')
    return say('审核成功')
  },
} satisfies Answers<typeof calls>
