/*
 * Serves a member's notices and the member's choice of notice templates to receive. The count,
 * list and read calls all start from `own`, so they reach only the caller's notices. Reading sets
 * `msgState` on the stored notice, which lowers the next unread count. The settings store only the
 * muted templates, in `world.mutedNotices`.
 */
import type * as calls from '@/api/msg/front/msg'
import { isMuted, TEMPLATES, TYPES } from '../../../areas/notice/templates'
import { ids, paged, refuse, sameId, say, whole, type Answers, type Call } from '../../../core'

/**
 * Returns a new array that holds the stored notice objects themselves, so a change to one of them
 * changes `world`.
 */
function own({ world, member }: Pick<Call, 'world' | 'member'>) {
  const { memberId } = member()
  return world.notices.filter((notice) => notice.memberId === memberId)
}

export default {
  'GET v3/msg/front/msg/msgListNum': (call) => {
    const unread = own(call).filter((notice) => !notice.msgState)
    // Maps over the types and not over the notices, so a type without unread notices still gets a
    // row with `msgNum` 0.
    return TYPES.map((type) => ({
      ...type,
      msgNum: unread.filter(({ tplTypeCode }) => tplTypeCode === type.tplTypeCode).length,
    }))
  },
  'GET v3/msg/front/msg/msgList': (call) =>
    paged(
      call,
      own(call).filter(({ tplTypeCode }) => tplTypeCode === call.data.tplType),
    ),
  'POST v3/msg/front/msg/read': (call) => {
    const read = ids(call.data.receiveIds)
    for (const notice of own(call)) if (read.some((id) => sameId(id, notice.receiveId))) notice.msgState = 1
  },
  'GET v3/msg/front/msg/setting/list': (call) => {
    const { memberId } = call.member()
    const groups = TYPES.map(({ tplTypeCode, msgName }) => ({
      tplName: msgName,
      memberTplList: TEMPLATES.filter((template) => template.tplTypeCode === tplTypeCode).map(
        ({ tplName, tplCode }) => ({
          tplName,
          tplCode,
          isReceive: isMuted(call.world, memberId, tplCode) ? 0 : 1,
        }),
      ),
    }))
    return whole(call, groups)
  },
  'POST v3/msg/front/msg/setting/isReceive': ({ world, member, data: { tplCode, isReceive } }) => {
    const { memberId } = member()
    if (!TEMPLATES.some((template) => template.tplCode === tplCode)) refuse(255, '消息模板不存在')
    // Drops the old entry first, so muting twice leaves one entry. Every value other than '0'
    // unmutes.
    world.mutedNotices = world.mutedNotices.filter((one) => one.memberId !== memberId || one.tplCode !== tplCode)
    if (isReceive === '0') world.mutedNotices.push({ memberId, tplCode })
    return say('设置成功')
  },
} satisfies Answers<typeof calls>
