/*
 * Lets a seller list, file, edit, switch and delete headlines. `ownHeadline` finds the row for
 * each request about one headline, and the audit state then decides what is allowed: switching
 * needs a passed one, editing a pending one, and filing again a refused one.
 */
import type * as calls from '@/api/system/seller/headlines'
import { AUDIT, TAGS } from '../../../areas/headlines/headlines'
import { enteredOf, fileHeadline, ownHeadline, ownHeadlines, sellerRow } from '../../../areas/headlines/seller'
import { paged, refuse, say, whole, type Answers } from '../../../core'

const FILED = '提交成功，请等待审核'

export default {
  'GET v3/system/seller/mobile/headlines/list': (call) => {
    const { data } = call
    // List type 2 includes headlines in any audit state, other types only those that passed. The
    // text "0" counts as a filter, so state 0 can be searched. Headlines of the same time are
    // ordered by the higher id first.
    const rows = ownHeadlines(call)
      .filter((row) => Number(data.listType) === 2 || row.auditState === AUDIT.passed)
      .filter((row) =>
        (['tagId', 'state', 'auditState'] as const).every((key) => !data[key] || Number(data[key]) === row[key]),
      )
      .filter(({ title }) => title.includes(data.title ?? ''))
      .filter(({ createTime }) => createTime >= (data.startTime ?? '') && (!data.endTime || createTime <= data.endTime))
      .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id)
    return paged(
      call,
      rows.map((row) => sellerRow(call, row)),
    )
  },
  'GET v3/system/seller/mobile/headlines/headlinesTagList': (call) => whole(call, TAGS),
  'GET v3/system/seller/mobile/headlines/detail': (call) => sellerRow(call, ownHeadline(call)),
  'GET v3/system/seller/mobile/headlines/changeState': (call) => {
    const row = ownHeadline(call)
    // Checked before the state changes, so a headline that has not passed cannot be switched on.
    if (row.auditState !== AUDIT.passed) refuse(255, '头条尚未通过审核')
    row.state = Number(call.data.state) ? 1 : 0
    return say(row.state ? '启用成功' : '禁用成功')
  },
  'GET v3/system/seller/mobile/headlines/deleteHeadlines': (call) => {
    const row = ownHeadline(call)
    call.world.headlines = call.world.headlines.filter((one) => one !== row)
    return say('删除成功')
  },
  'POST v3/system/seller/mobile/headlines/addHeadlines': (call) => {
    fileHeadline(call)
    return say(FILED)
  },
  'POST v3/system/seller/mobile/headlines/editHeadlines': (call) => {
    const row = ownHeadline(call)
    if (Number(call.data.isNewSubmit)) {
      // `childId` marks a refused headline that was already filed again, so this works once per
      // headline.
      if (row.auditState !== AUDIT.refused || row.childId) refuse(255, '该头条不能重新提交')
      // Files a new headline and links it here; the refused one stays as it was.
      row.childId = fileHeadline(call)
    } else {
      if (row.auditState !== AUDIT.pending) refuse(255, '只有待审核的头条可以编辑')
      // Changes the stored row itself, so the headline keeps its id.
      Object.assign(row, enteredOf(call.data))
    }
    return say(FILED)
  },
} satisfies Answers<typeof calls>
